#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class PemboNetworkSettings : public SettingsOfApp<PemboNetworkSettings>
{
    ENGINE_CLASS(PemboNetworkSettings, SettingsOfApp<PemboNetworkSettings>)

public:
    // This game among its sisters.
    const std::string& ProjectID() const { return m_ProjectID; }
    // Of the store with the maker's games, without a slash at its end. Empty as long as there is none.
    const std::string& StoreURL() const { return m_StoreURL; }

private:
    std::string m_ProjectID;
    std::string m_StoreURL;
};

// The player as the maker's games know it together.
class PemboNetworkInitializer : public ModuleInitializerWith<PemboNetworkSettings>
{
    ENGINE_CLASS(PemboNetworkInitializer, ModuleInitializerWith<PemboNetworkSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
