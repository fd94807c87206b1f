/*
 * Holds only the engine's field macro for DayAndNight, with no fields listed.
 */
#include "game/stunts/rides/DayAndNight.h"

namespace game
{
ENGINE_FIELDS(DayAndNight)
}
