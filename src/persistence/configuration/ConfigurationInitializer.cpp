/*
 * Holds the ENGINE_FIELDS entries for the settings and initializer of this module.
 */
#include "persistence/configuration/ConfigurationInitializer.h"

#include "persistence/configuration/ConfigurationManager.h"

namespace game
{
ENGINE_FIELDS(ConfigurationSettings)
ENGINE_FIELDS(ConfigurationInitializer)
}
