#pragma once

#include "app/modules/ModuleInitializer.h"
#include "persistence/saving/SaveManagerSettings.h"

namespace game
{
// What was saved is known from then on.
class SaveManagerInitializer : public ModuleInitializerWith<SaveManagerSettings>
{
    ENGINE_CLASS(SaveManagerInitializer, ModuleInitializerWith<SaveManagerSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
