/*
 * Turns a booster's looks half around when they don't point the way the train runs.
 */
#include "game/trains/looks/DirectedVisuals.h"

namespace game
{
ENGINE_FIELDS(DirectedVisuals, m_VisualContainer, m_DirectionTransform)

void DirectedVisuals::UpdateDirection(Ref<SceneObject> train)
{
    // At 45 degrees the cosine is about 0.707 and nothing turns; at 46 it is about 0.695 and the
    // looks turn.
    if (Vector3::Dot(m_DirectionTransform->Forward(), train->Forward()) < DEVIATION_THRESHOLD)
        RotateVisuals180();
}

void DirectedVisuals::RotateVisuals180()
{
    const auto turn = [](Ref<SceneObject> object) { object->TurnAround(object->Position(), {0, 1, 0}, 180); };
    turn(m_VisualContainer);
    // A direction object below the container has already turned with it; a second turn would
    // cancel the first.
    if (m_DirectionTransform != m_VisualContainer && !m_DirectionTransform->IsBelow(m_VisualContainer))
        turn(m_DirectionTransform);
}
}
