/*
 * Adds a jump size to a zone; noticing cars is left to TrackEvent.
 */
#include "game/trains/zones/JumpTrackEvent.h"

namespace game
{
ENGINE_FIELDS(JumpTrackEvent, m_JumpType)
}
