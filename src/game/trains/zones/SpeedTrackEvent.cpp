/*
 * Only holds the two values for others to read.
 */
#include "game/trains/zones/SpeedTrackEvent.h"

namespace game
{
ENGINE_FIELDS(SpeedTrackEvent, m_TargetSpeedFactor, m_SmoothTime)
}
