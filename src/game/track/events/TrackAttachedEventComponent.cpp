/*
 * Registers the component type, which has no fields of its own.
 */
#include "game/track/events/TrackAttachedEventComponent.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedEventComponent)
}
