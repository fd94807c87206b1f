#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class PemboNetworkSettings : public ModuleSettings
{
    ENGINE_CLASS(PemboNetworkSettings, ModuleSettings)

public:
    // This game among its sisters.
    const std::string& ProjectID() const { return m_ProjectID; }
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
    void InitializeModule() override { OnSuccess(); }
    bool IsModuleInitialized() const override { return true; }
};
}
