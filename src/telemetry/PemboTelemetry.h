#pragma once

#include "engine/base/Object.h"
#include "telemetry/TelemetryContext.h"

#include <functional>
#include <memory>

namespace game
{
class PemboTelemetryWrapperConfiguration;

// The one place to which the game reports what happens. It hands everything on to the telemetry services; as the game is packaged,
// none of them keeps anything or lets it leave the device.
class PemboTelemetry
{
public:
    // Each name in it has been reported at least once on this device.
    static constexpr const char* ALL_EVENTS_FILE_NAME = "TelemetryEvents.json";
    static constexpr const char* DEBUG_KEY = "DEBUG";
    static constexpr const char* TYPE_KEY = "TYPE";
    // In place of a missing part of a name.
    static constexpr const char* UNKNOWN = "UNKNOWN";
    // In place of who is playing. A service puts there the name by which it knows him: the saved id opens his account.
    static constexpr const char* PLAYER = "{player}";

    // Events may come before, and are kept for the services that begin with it. Later calls do nothing.
    static void Initialize();
    static engine::Ref<PemboTelemetryWrapperConfiguration> Configuration();

    // Told of each event after it was reported, and how: "LogEvent", "StartTimedEvent" or "EndTimedEvent". Some bring an advertisement.
    static std::function<void(const std::string& eventName, const std::string& how)>& Listener();

    static void LogEvent(const std::string& eventName, const TelemetryParameters& parameters = {});
    static void LogEvent(const TelemetryEvent& event) { LogEvent(event.EventName(), event.GetParameters()); }
    // Something that developers should know of.
    static void LogDebug(const std::string& typeName, TelemetryParameters parameters = {});
    // For what lasts a while, such as a screen.
    static void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {});
    static void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {});

    // Contexts lie on a stack; the latest is the current one. None without any.
    static void StartContext(std::shared_ptr<TelemetryContext> context);
    static std::shared_ptr<TelemetryContext> CurrentContext();
    // Logs what the current context has collected, in order.
    static void EndContext();
    static void ClearContext();
    // "MainMenu.Settings.", the oldest first.
    static std::string GetFullContext();

    static std::string GetTelemetryEventsFilePath();
    static int GetTotalEventCounts();
    // Nobody gathers those of one run alone.
    static int GetTotalEventCurrentSession() { return 0; }

    // What is known of the player as a whole, by name. A function is asked each time that it is sent.
    static void SetUserProperty(const std::string& key, std::function<std::string()> value);
    static void SetUserProperty(const std::string& key, const std::string& value);
    static void SetUserProperties(const TelemetryParameters& properties);
    static void AddUserProperty(const std::string& key, const TelemetryParameters& parameters);
    static void AppendUserProperty(const std::string& key, const TelemetryParameters& parameters);
    static void UpdateUserProperties();
};
}
