/*
 * Moves at most 2 units a call, so 50 a second over 0.1 seconds gives 2, not 5.
 */
#include "game/freedrive/DistanceProbe.h"

namespace game
{
ENGINE_FIELDS(DistanceProbe)

bool DistanceProbe::UpdateProbe(float seconds)
{
    if (!MoveBy(std::clamp(m_SearchVelocity * seconds, 0.0f, SEARCH_MIN_DISTANCE_TRIGGER)))
        return false;
    if (TraveledDistance() > m_TargetDistance)
        m_OnArrived.Raise(this);
    return true;
}
}
