/*
 * Spins a part in equal steps, where each step goes on from the angle at which the last one ended.
 */
#include "game/trains/looks/RotatingVisualElement.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(RotatingVisualElement, m_RotationOrientationFactor, m_RotationDuration, m_RotationValue, m_VisualTransform)

void RotatingVisualElement::StartRotating(float seconds)
{
    // A spin still under way would otherwise turn the same part along with the new one.
    m_RotationTweener.Kill();
    // With steps of 2 seconds, 5 seconds give 2 steps and 1 second still gives 1.
    const int steps = seconds == 0 ? -1 : std::max(int(seconds / m_RotationDuration), 1);
    m_RotationTweener = TurnBy(m_VisualTransform, m_RotationValue * m_RotationOrientationFactor, m_RotationDuration);
    m_RotationTweener.Ease(eEase::LINEAR).Loops(steps, eLoop::INCREMENTAL);
}
}
