#pragma once

#include "modules/ModuleInitializer.h"
#include "persistence/saving/SaveManagerSettings.h"

namespace game
{
class SaveManager;

// What was saved is known from then on.
class SaveManagerInitializer : public ManagerInitializer<SaveManagerSettings, SaveManager>
{
    ENGINE_CLASS(SaveManagerInitializer, ManagerInitializer<SaveManagerSettings, SaveManager>)
};
}
