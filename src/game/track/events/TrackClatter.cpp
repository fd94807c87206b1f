/*
 * Plays a sound at the marker, after the base class has told its listeners.
 */
#include "game/track/events/TrackClatter.h"

#include "audio/PlaySound.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(TrackClatter, m_Sound)

void TrackClatter::Trigger(Ref<VehicleBase> vehicle)
{
    Super::Trigger(vehicle);
    PlaySoundAt(this, m_Sound);
}
}
