#pragma once

#include "game/trains/driving/JumpData.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
// A zone in the way of those that jump, such as a wall above the track. Whoever asks is told the smallest jump that gets there.
class JumpTrackEvent : public TrackEvent
{
    ENGINE_CLASS(JumpTrackEvent, TrackEvent)

public:
    eJumpType JumpType() const { return m_JumpType; }

private:
    eJumpType m_JumpType = eJumpType::SMALL;
};
}
