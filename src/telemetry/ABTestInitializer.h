#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class ABTestSettings : public ModuleSettings
{
    ENGINE_CLASS(ABTestSettings, ModuleSettings)
};

// In which experiments this player takes part. The data server is asked for nothing before that is known.
class ABTestInitializer : public ModuleInitializerWith<ABTestSettings>
{
    ENGINE_CLASS(ABTestInitializer, ModuleInitializerWith<ABTestSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
