/*
 * Names no fields for the engine, because WagonGiver is an interface without state.
 */
#include "game/trains/driving/WagonGiver.h"

namespace game
{
ENGINE_FIELDS(WagonGiver)
}
