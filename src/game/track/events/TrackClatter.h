#pragma once

#include "game/track/events/TrackAttachedEventComponent.h"

namespace game
{
// Wheels are heard where they pass the marker.
class TrackClatter : public TrackAttachedEventComponent
{
    ENGINE_CLASS(TrackClatter, TrackAttachedEventComponent)

public:
    void Trigger(Ref<VehicleBase> vehicle) override;

private:
    std::string m_Sound;
};
}
