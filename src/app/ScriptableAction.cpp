/*
 * Sets up the engine's field list of ScriptableAction, which is empty.
 */
#include "app/ScriptableAction.h"

namespace game
{
ENGINE_FIELDS(ScriptableAction)
}
