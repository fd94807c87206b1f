/*
 * Names LODManager in the engine's field macro, with no fields listed.
 */
#include "app/device/LODManager.h"

namespace game
{
ENGINE_FIELDS(LODManager)
}
