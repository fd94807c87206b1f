/*
 * Fits install attribution into the list of telemetry services. Initialize is the one method that
 * does something: it lets the base class do its part and then loads the attribution service, which
 * decides by its own configuration whether to start. The event and property methods are empty
 * because the interface asks for them.
 */
#pragma once

#include "telemetry/collector/InstallAttributionConfiguration.h"
#include "telemetry/collector/InstallAttributionService.h"
#include "telemetry/services/TelemetryService.h"

namespace game
{
// Stands among the telemetry services so that install attribution begins with them. Events and the player are nothing to it.
class InstallAttributionTelemetryService : public TelemetryService
{
public:
    std::string Name() const override { return InstallAttributionConfiguration::KEY; }
    void Initialize(const std::string& saveManagerKey) override
    {
        // A repeated call ends here, before the base class is initialized again.
        if (IsInitialized())
            return;
        TelemetryService::Initialize(saveManagerKey);
        InstallAttributionService::Load();
    }
    // Accepts each name, though LogEvent then does nothing with it.
    bool CanLogEvent(const std::string&) const override { return true; }
    void LogEvent(const std::string&, const TelemetryParameters&) override {}
    void StartTimedEvent(const std::string&, const TelemetryParameters&) override {}
    void EndTimedEvent(const std::string&, const TelemetryParameters&) override {}
    void SetUserProperty(const std::string&, const std::string&) override {}
    void RemoveUserProperty(const std::string&) override {}
    void UpdateUserProperties() override {}
    void AddUserProperty(const std::string&, const TelemetryParameters&) override {}
    void AppendUserProperty(const std::string&, const TelemetryParameters&) override {}
};
}
