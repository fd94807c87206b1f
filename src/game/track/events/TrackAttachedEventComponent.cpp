#include "game/track/events/TrackAttachedEventComponent.h"

#include "game/trains/driving/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedEventComponent)
}
