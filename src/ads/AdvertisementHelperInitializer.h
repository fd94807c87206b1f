#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class AdvertisementHelperSettings : public ModuleSettings
{
    ENGINE_CLASS(AdvertisementHelperSettings, ModuleSettings)
};

// When news of the maker's other games may be shown.
class AdvertisementHelperInitializer : public ModuleInitializerWith<AdvertisementHelperSettings>
{
    ENGINE_CLASS(AdvertisementHelperInitializer, ModuleInitializerWith<AdvertisementHelperSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
