#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
// Offers the hub to those who show advertisements.
class PemboNetworkHubInitializer : public ModuleInitializerWith<ModuleSettings>
{
    ENGINE_CLASS(PemboNetworkHubInitializer, ModuleInitializerWith<ModuleSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
