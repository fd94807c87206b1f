/*
 * Lists no fields for the engine; subclasses supply the whole behaviour.
 */
#include "game/stunts/trackside/WagonGiver.h"

namespace game
{
ENGINE_FIELDS(WagonGiver)
}
