#pragma once

#include "modules/ModuleInitializer.h"
#include "settings/notices/LegalPopupConfiguration.h"

namespace game
{
// The notice for parents is known from then on.
class LegalRequirementsInitializer : public ModuleInitializerWith<ModuleSettings>
{
    ENGINE_CLASS(LegalRequirementsInitializer, ModuleInitializerWith<ModuleSettings>)

public:
    // None before.
    static Ref<LegalPopupConfiguration> Configuration();

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override { return true; }
};
}
