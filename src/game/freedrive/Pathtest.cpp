/*
 * Moves an object in an endless loop along a curve through the places of the path points,
 * beginning at the first one.
 */
#include "game/freedrive/Pathtest.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(Pathtest, m_PathPoints, m_Driver)

void Pathtest::OnStart()
{
    constexpr float SECONDS = 8, LOOK_AHEAD = 0.02f;
    std::vector<Vector3> places;
    for (const Ref<SceneObject>& point : m_PathPoints)
        places.push_back(point->Position());
    // There must be at least one point, since the first is read and removed without a check.
    m_Driver->SetPosition(places.front());
    // The driver stands here already, so the first place is not one to travel to.
    places.erase(places.begin());
    MoveAlong(m_Driver, places, SECONDS, ePath::CURVED, LOOK_AHEAD).Ease(eEase::LINEAR).Loops(-1);
}
}
