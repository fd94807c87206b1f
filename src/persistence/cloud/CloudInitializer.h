#pragma once

#include "modules/ModuleInitializer.h"
#include "persistence/cloud/CloudSettings.h"

namespace game
{
// From then on the accounts service hears of what is saved.
class CloudInitializer : public ModuleInitializerWith<CloudSettings>
{
    ENGINE_CLASS(CloudInitializer, ModuleInitializerWith<CloudSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
