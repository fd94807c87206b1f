#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Where the game reports how it is played, and what of it.
class ProductAnalyticsConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(ProductAnalyticsConfiguration, FilterableConfiguration)

public:
    static constexpr const char* KEY = "ProductAnalytics";

    std::string Key() const override { return KEY; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // The second is for the maker's own devices.
    const std::string& ApiKey() const { return m_ApiKey; }
    const std::string& InternalDevApiKey() const { return m_InternalDevApiKey; }
    bool DebugLogging() const { return m_DebugLogging; }
    bool TrackSessionEvents() const { return m_TrackSessionEvents; }
    bool TelemetryEnabled() const { return m_TelemetryEnabled; }
    // Whether the player can be known again in the next run.
    bool UseID() const { return m_UseID; }
    // Names of events. With a whitelist only those on it are reported.
    const std::vector<std::string>& TelemetryWhitelist() const { return m_TelemetryWhitelist; }
    const std::vector<std::string>& TelemetryBlacklist() const { return m_TelemetryBlacklist; }
    // What is not to be found out. What one document has changed stays so.
    const std::map<std::string, bool>& TrackingOptions() const;
    const std::string& ServerUrlOverride() const { return m_ServerUrlOverride; }

    // The server has no answer. Nobody needs to wait for it any longer.
    Event<> ServerResponseFailed;

protected:
    void OnServerResponseError(const DataServerRequest&) override { ServerResponseFailed.Raise(); }

private:
    bool m_Enabled = false, m_DebugLogging = false, m_TrackSessionEvents = false, m_TelemetryEnabled = false, m_UseID = true;
    std::string m_ApiKey, m_InternalDevApiKey, m_ServerUrlOverride;
    std::vector<std::string> m_TelemetryWhitelist, m_TelemetryBlacklist;
};
}
