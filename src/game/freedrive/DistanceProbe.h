#pragma once

#include "game/freedrive/Probe.h"

namespace game
{
// Finds the point so far ahead of a vehicle, along the way that it is going to take.
class DistanceProbe : public Probe
{
    ENGINE_CLASS(DistanceProbe, Probe)

public:
    void SetTargetDistance(float distance) { m_TargetDistance = distance; }
    bool UpdateProbe(float seconds) override;

private:
    // Longer steps would pass over short paths.
    static constexpr float SEARCH_MIN_DISTANCE_TRIGGER = 2;

    float m_TargetDistance = 0;
};
}
