#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class RateThisAppSettings : public ModuleSettings
{
    ENGINE_CLASS(RateThisAppSettings, ModuleSettings)
};

// Asks parents now and then how they like the game.
class RateThisAppInitializer : public ModuleInitializerWith<RateThisAppSettings>
{
    ENGINE_CLASS(RateThisAppInitializer, ModuleInitializerWith<RateThisAppSettings>)

protected:
    void InitializeModule() override { OnSuccess(); }
    bool IsModuleInitialized() const override { return true; }
};
}
