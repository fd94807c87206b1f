#pragma once

#include "telemetry/collector/ProductAnalyticsConfiguration.h"
#include "telemetry/services/TelemetryService.h"

namespace game
{
// Takes events, and what is known of the player, to the owner's collector. It begins switched off.
class ProductAnalyticsTelemetryService : public TelemetryService
{
public:
    static constexpr const char* SERVICE_NAME = ProductAnalyticsConfiguration::KEY;

    std::string Name() const override { return SERVICE_NAME; }
    void Initialize(const std::string& saveManagerKey) override;
    bool CanLogEvent(const std::string& eventName) const override;
    void LogEvent(const std::string& eventName, const TelemetryParameters& parameters) override;
    // The collector doesn't measure time.
    void StartTimedEvent(const std::string&, const TelemetryParameters&) override {}
    void EndTimedEvent(const std::string&, const TelemetryParameters&) override {}

    void SetUserProperty(const std::string& key, const std::string& value) override;
    // Others keep what they have been told.
    void RemoveUserProperty(const std::string& key) override { m_UserProperties.erase(key); }
    void UpdateUserProperties() override;
    void AddUserProperty(const std::string& key, const TelemetryParameters& parameters) override;
    void AppendUserProperty(const std::string& key, const TelemetryParameters& parameters) override;

private:
    TelemetryParameters m_UserProperties;
};
}
