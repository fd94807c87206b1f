#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Where the maker's own network can be recognised. It begins with the settings; a server may change them later.
class NetworkConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(NetworkConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "LocalNetwork"; }
    bool IsCacheEnabled() const override { return false; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // Asked in this order.
    const std::vector<std::string>& HostUrls() const { return m_HostUrls; }
    const std::string& PublicKey() const { return m_PublicKey; }

protected:
    void OnCreate() override;

private:
    bool m_Enabled = true;
    std::vector<std::string> m_HostUrls;
    std::string m_PublicKey;
};
}
