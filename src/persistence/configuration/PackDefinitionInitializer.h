#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class PackDefinitionSettings : public ModuleSettings
{
    ENGINE_CLASS(PackDefinitionSettings, ModuleSettings)
};

// The packs and the items that are switched off are known from then on.
class PackDefinitionInitializer : public ModuleInitializerWith<PackDefinitionSettings>
{
    ENGINE_CLASS(PackDefinitionInitializer, ModuleInitializerWith<PackDefinitionSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
