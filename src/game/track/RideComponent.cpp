/*
 * Lists no fields for the engine; the defaults answer no until a subclass overrides them.
 */
#include "game/track/RideComponent.h"

namespace game
{
ENGINE_FIELDS(RideComponent)
}
