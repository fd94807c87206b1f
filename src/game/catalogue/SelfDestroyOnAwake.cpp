/*
 * Registers no fields for a component whose creation destroys its owner.
 */
#include "game/catalogue/SelfDestroyOnAwake.h"

namespace game
{
ENGINE_FIELDS(SelfDestroyOnAwake)
}
