#include "game/track/events/TrackAttachedEventComponent.h"

#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedEventComponent)
}
