/*
 * Invokes the engine's field macro for SaveManagerInitializer, with no fields listed.
 */
#include "persistence/saving/SaveManagerInitializer.h"

#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(SaveManagerInitializer)
}
