/*
 * Keeps older calls working by passing each one straight on to the static methods of
 * PemboTelemetry. It holds no telemetry state of its own, so both names can be mixed: a context
 * started through one can be ended through the other. Some methods are static, the others need the
 * singleton instance. Initialize, Configuration, Listener and the adding or appending of user
 * properties are declared only in PemboTelemetry.
 */
#pragma once

#include "core/singletons/SingletonComponent.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
// The old name of PemboTelemetry, for code that still uses it. The lists of wanted events always count.
class PemboTelemetryWrapper : public SingletonComponent<PemboTelemetryWrapper>
{
    ENGINE_CLASS(PemboTelemetryWrapper, SingletonComponent<PemboTelemetryWrapper>)

public:
    // ignoreWhitelist is accepted so that old calls compile, but has no effect; the same holds for
    // the other methods that take it.
    static void LogEvent(const std::string& eventName, const TelemetryParameters& parameters = {},
                         [[maybe_unused]] bool ignoreWhitelist = false)
    {
        PemboTelemetry::LogEvent(eventName, parameters);
    }
    // Not static, unlike the overload above, so it needs an instance.
    void LogEvent(const TelemetryEvent& event, [[maybe_unused]] bool ignoreWhitelist = false) { PemboTelemetry::LogEvent(event); }
    static void LogDebug(const std::string& typeName, const TelemetryParameters& parameters = {})
    {
        PemboTelemetry::LogDebug(typeName, parameters);
    }
    static void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {},
                                [[maybe_unused]] bool ignoreWhitelist = false)
    {
        PemboTelemetry::StartTimedEvent(eventName, parameters);
    }
    static void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {},
                              [[maybe_unused]] bool ignoreWhitelist = false)
    {
        PemboTelemetry::EndTimedEvent(eventName, parameters);
    }

    void StartContext(std::shared_ptr<TelemetryContext> context) { PemboTelemetry::StartContext(std::move(context)); }
    void EndContext() { PemboTelemetry::EndContext(); }
    void ClearContext() { PemboTelemetry::ClearContext(); }
    // Null when no context has been started.
    std::shared_ptr<TelemetryContext> GetCurrentContext() const { return PemboTelemetry::CurrentContext(); }
    std::string GetFullContext() const { return PemboTelemetry::GetFullContext(); }

    static std::string GetTelemetryEventsFilePath() { return PemboTelemetry::GetTelemetryEventsFilePath(); }
    static int GetTotalEventCounts() { return PemboTelemetry::GetTotalEventCounts(); }
    // Gives 0, as PemboTelemetry doesn't count by session.
    static int GetTotalEventCurrentSession() { return PemboTelemetry::GetTotalEventCurrentSession(); }

    void SetUserProperty(const std::string& key, std::function<std::string()> value)
    {
        PemboTelemetry::SetUserProperty(key, std::move(value));
    }
    void SetUserProperty(const std::string& key, const std::string& value) { PemboTelemetry::SetUserProperty(key, value); }
    void SetUserProperties(const TelemetryParameters& properties) { PemboTelemetry::SetUserProperties(properties); }
    void UpdateUserProperties() { PemboTelemetry::UpdateUserProperties(); }
};
}
