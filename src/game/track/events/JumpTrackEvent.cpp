/*
 * Registers the jump type as a field of JumpTrackEvent.
 */
#include "game/track/events/JumpTrackEvent.h"

namespace game
{
ENGINE_FIELDS(JumpTrackEvent, m_JumpType)
}
