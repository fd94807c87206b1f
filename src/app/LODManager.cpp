/*
 * Sets up the engine's field list of LODManager, which is empty.
 */
#include "app/LODManager.h"

namespace game
{
ENGINE_FIELDS(LODManager)
}
