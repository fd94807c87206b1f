#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class CrossPromoSettings : public ModuleSettings
{
    ENGINE_CLASS(CrossPromoSettings, ModuleSettings)
};

// The drawer with the maker's other games.
class CrossPromoInitializer : public ModuleInitializerWith<CrossPromoSettings>
{
    ENGINE_CLASS(CrossPromoInitializer, ModuleInitializerWith<CrossPromoSettings>)

protected:
    void InitializeModule() override { OnSuccess(); }
    bool IsModuleInitialized() const override { return true; }
};
}
