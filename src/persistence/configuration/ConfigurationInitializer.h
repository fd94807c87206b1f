/*
 * Ties ConfigurationManager to the module system: the settings add nothing to ModuleSettings, and
 * the initializer leaves the work to ManagerInitializer, which gets both types.
 */
#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class ConfigurationManager;

class ConfigurationSettings : public ModuleSettings
{
    ENGINE_CLASS(ConfigurationSettings, ModuleSettings)
};

// The configuration manager is there from then on.
class ConfigurationInitializer : public ManagerInitializer<ConfigurationSettings, ConfigurationManager>
{
    ENGINE_CLASS(ConfigurationInitializer, ManagerInitializer<ConfigurationSettings, ConfigurationManager>)
};
}
