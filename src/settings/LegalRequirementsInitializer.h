#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
// The legal notice, and when it is due.
class LegalRequirementsInitializer : public ModuleInitializerWith<ModuleSettings>
{
    ENGINE_CLASS(LegalRequirementsInitializer, ModuleInitializerWith<ModuleSettings>)

protected:
    void InitializeModule() override { OnSuccess(); }
    bool IsModuleInitialized() const override { return true; }
};
}
