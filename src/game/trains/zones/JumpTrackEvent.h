#pragma once

#include "game/trains/driving/JumpData.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
// A zone that belongs to jumps of one size.
class JumpTrackEvent : public TrackEvent
{
    ENGINE_CLASS(JumpTrackEvent, TrackEvent)

public:
    eJumpType JumpType() const { return m_JumpType; }

private:
    eJumpType m_JumpType = eJumpType::SMALL;
};
}
