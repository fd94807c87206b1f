#pragma once

#include "game/track/events/TrackAttachedEvent.h"

namespace game
{
enum class eTrackAlternatorMode
{
    // After the last one none is left.
    NONE,
    LOOP,
    REPEAT_LAST,
};

// Each time that a vehicle passes it, the next of several markers is switched on in place of the last.
class TrackAttachedEventAlternator : public TrackAttachedEvent
{
    ENGINE_CLASS(TrackAttachedEventAlternator, TrackAttachedEvent)

public:
    void Trigger(Ref<VehicleBase> vehicle, bool triggerComponents) override;

private:
    std::vector<Ref<TrackAttachedEvent>> m_TrackAttachedEvents;
    eTrackAlternatorMode m_AlternatorMode = eTrackAlternatorMode::LOOP;

    std::size_t m_CurrentIndex = 0;
};
}
