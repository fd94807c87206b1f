#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Whether, and where, the game reports by which campaign it was installed.
class InstallAttributionConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(InstallAttributionConfiguration, FilterableConfiguration)

public:
    static constexpr const char* KEY = "InstallAttribution";

    std::string Key() const override { return KEY; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // That of the settings, unless the document has another.
    const std::string& ApiKey() const { return m_ApiKey; }
    const std::string& AppID() const { return m_AppID; }
    bool DebugLogging() const { return m_DebugLogging; }
    // The server can't know the player again.
    bool AnonymizeUser() const { return m_AnonymizeUser; }
    const std::string& ServerUrl() const { return m_ServerUrl; }

private:
    bool m_Enabled = false, m_DebugLogging = false, m_AnonymizeUser = true;
    std::string m_ApiKey, m_AppID, m_ServerUrl;
};
}
