#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class ActiveItemManager;
class PackDefinition;

class PackDefinitionSettings : public ModuleSettings
{
    ENGINE_CLASS(PackDefinitionSettings, ModuleSettings)
};

// The packs and the items that are switched off are known from then on.
class PackDefinitionInitializer : public ManagerInitializer<PackDefinitionSettings, ActiveItemManager, PackDefinition>
{
    ENGINE_CLASS(PackDefinitionInitializer, ManagerInitializer<PackDefinitionSettings, ActiveItemManager, PackDefinition>)
};
}
