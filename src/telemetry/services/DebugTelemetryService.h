#pragma once

#include "telemetry/services/TelemetryService.h"
#include "telemetry/timers/TimedEventsManager.h"

namespace game
{
// For developers: writes what the game reports to files that can be read while it runs. Nothing of it leaves the device.
class DebugTelemetryService : public TelemetryService
{
public:
    static constexpr const char* NAME = "Debug";

    // A line for each event, and beside it a table of how long each screen was open.
    static std::filesystem::path EventsFile();

    std::string Name() const override { return NAME; }
    void Initialize(const std::string& saveManagerKey) override;
    bool CanLogEvent(const std::string&) const override { return true; }
    void LogEvent(const std::string& eventName, const TelemetryParameters& parameters) override;
    void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters) override;
    void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters) override;

    void SetUserProperty(const std::string& key, const std::string& value) override { m_UserProperties[key] = value; }
    void RemoveUserProperty(const std::string& key) override { m_UserProperties.erase(key); }
    // A line for what has changed.
    void UpdateUserProperties() override;
    void AddUserProperty(const std::string& key, const TelemetryParameters& parameters) override { Write("+ " + key, parameters); }
    void AppendUserProperty(const std::string& key, const TelemetryParameters& parameters) override { Write("+ " + key, parameters); }

private:
    static void Write(const std::string& what, const TelemetryParameters& parameters);

    TelemetryParameters m_UserProperties, m_WrittenProperties;
    std::unique_ptr<TimedEventsManager> m_Timers;
};
}
