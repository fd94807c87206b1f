#pragma once

#include "app/modules/ModuleInitializer.h"

namespace game
{
class ConfigurationSettings : public ModuleSettings
{
    ENGINE_CLASS(ConfigurationSettings, ModuleSettings)
};

// The configuration manager is there from then on.
class ConfigurationInitializer : public ModuleInitializerWith<ConfigurationSettings>
{
    ENGINE_CLASS(ConfigurationInitializer, ModuleInitializerWith<ConfigurationSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
