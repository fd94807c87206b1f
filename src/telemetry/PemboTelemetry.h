#pragma once

#include "telemetry/TelemetryContext.h"

#include <memory>

namespace game
{
// Takes the events that the game reports, for the services that study how it is played.
class ITelemetryService
{
public:
    virtual ~ITelemetryService() = default;
    virtual void LogEvent(const std::string& eventName, const TelemetryParameters& parameters) = 0;
    virtual void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters) = 0;
    virtual void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters) = 0;
    virtual void SetUserProperties(const TelemetryParameters& properties) = 0;
};

// The one place to which the game reports what happens. Without a service nothing leaves the device.
class PemboTelemetry
{
public:
    static void AddService(std::shared_ptr<ITelemetryService> service);

    static void LogEvent(const std::string& eventName, const TelemetryParameters& parameters = {});
    static void LogEvent(const TelemetryEvent& event) { LogEvent(event.EventName(), event.GetParameters()); }
    // Contexts lie on a stack; the latest is the current one.
    static void StartContext(std::shared_ptr<TelemetryContext> context);
    static std::shared_ptr<TelemetryContext> CurrentContext();
    // Logs what the current context has collected, in order.
    static void EndContext();
    static void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {});
    static void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {});
    // What is known of the player as a whole, by name.
    static void SetUserProperties(const TelemetryParameters& properties);
};
}
