#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class RateThisAppManager;

class RateThisAppSettings : public ModuleSettings
{
    ENGINE_CLASS(RateThisAppSettings, ModuleSettings)
};

// From then on the loops of the game are counted.
class RateThisAppInitializer : public ManagerInitializer<RateThisAppSettings, RateThisAppManager>
{
    ENGINE_CLASS(RateThisAppInitializer, ManagerInitializer<RateThisAppSettings, RateThisAppManager>)
};
}
