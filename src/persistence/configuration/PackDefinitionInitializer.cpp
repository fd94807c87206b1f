/*
 * Expands the engine's field macro for two classes that declare no fields themselves.
 */
#include "persistence/configuration/PackDefinitionInitializer.h"

#include "persistence/configuration/ActiveItemManager.h"
#include "persistence/configuration/PackDefinition.h"

namespace game
{
ENGINE_FIELDS(PackDefinitionSettings)
ENGINE_FIELDS(PackDefinitionInitializer)
}
