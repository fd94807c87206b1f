#pragma once

#include "game/trains/zones/TrackEvent.h"

namespace game
{
// Makes a train slower or faster from here on, such as on the way up a skyscraper.
class SpeedTrackEvent : public TrackEvent
{
    ENGINE_CLASS(SpeedTrackEvent, TrackEvent)

public:
    float TargetSpeedFactor() const { return m_TargetSpeedFactor; }
    // In so many seconds.
    float SmoothTime() const { return m_SmoothTime; }

private:
    float m_TargetSpeedFactor = 1;
    float m_SmoothTime = 0.3f;
};
}
