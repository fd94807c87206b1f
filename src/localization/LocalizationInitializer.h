#pragma once

#include "localization/LocalizationSettings.h"
#include "modules/ModuleInitializer.h"

namespace game
{
// Finds the player's language. From then on all texts are in it.
class LocalizationInitializer : public ModuleInitializerWith<LocalizationSettings>
{
    ENGINE_CLASS(LocalizationInitializer, ModuleInitializerWith<LocalizationSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
