#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class PemboNetworkCrossPromotionSettings : public ModuleSettings
{
    ENGINE_CLASS(PemboNetworkCrossPromotionSettings, ModuleSettings)
};

// The catalogue of the maker's other games, then all that shows them.
class PemboNetworkCrossPromotionInitializer : public ModuleInitializerWith<PemboNetworkCrossPromotionSettings>
{
    ENGINE_CLASS(PemboNetworkCrossPromotionInitializer, ModuleInitializerWith<PemboNetworkCrossPromotionSettings>)

protected:
    void InitializeModule() override { OnSuccess(); }
    bool IsModuleInitialized() const override { return true; }
};
}
