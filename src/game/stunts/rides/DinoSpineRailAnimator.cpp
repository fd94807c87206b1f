/*
 * Turns each spine to the angles of the anchor with the same index, and keeps one state for the
 * whole movement. Open and Close choose the anchors, TurnSpines drops the running tweens and
 * starts new ones, and the end of the first tween sets the final state.
 */
#include "game/stunts/rides/DinoSpineRailAnimator.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(DinoSpineRailAnimator, m_Spines, m_SpineCloseAnchors, m_SpineOpenAnchors)

namespace
{
constexpr float SECONDS = 0.5f;
}

void DinoSpineRailAnimator::Open()
{
    // A call while they are opening or open changes nothing, so the next car doesn't start the
    // movement again.
    if (m_CurrentAnimState == eDinoSpineAnimStates::CLOSED || m_CurrentAnimState == eDinoSpineAnimStates::CLOSING)
        TurnSpines(m_SpineOpenAnchors, eDinoSpineAnimStates::OPENING, eDinoSpineAnimStates::OPENED);
}

void DinoSpineRailAnimator::Close()
{
    if (m_CurrentAnimState == eDinoSpineAnimStates::OPENED || m_CurrentAnimState == eDinoSpineAnimStates::OPENING)
        TurnSpines(m_SpineCloseAnchors, eDinoSpineAnimStates::CLOSING, eDinoSpineAnimStates::CLOSED);
}

void DinoSpineRailAnimator::TurnSpines(const std::vector<Ref<SceneObject>>& anchors, eDinoSpineAnimStates during,
                                       eDinoSpineAnimStates after)
{
    KillAllTweeners();
    m_CurrentAnimState = during;
    // The shorter list sets the limit: five spines with four anchors would turn four.
    for (std::size_t i = 0; i < std::min(m_Spines.size(), anchors.size()); ++i)
        m_SpineTweeners.push_back(TurnTo(m_Spines[i], anchors[i]->LocalAngles(), SECONDS, eTurn::AS_GIVEN).Ease(eEase::IN_OUT_QUAD));
    // All of them take equally long, so the end of the first one stands for the rest.
    if (!m_SpineTweeners.empty())
        m_SpineTweeners.front().OnComplete([self = Ref(this), after] { self->m_CurrentAnimState = after; });
}

void DinoSpineRailAnimator::KillAllTweeners()
{
    for (const Tween& tween : std::exchange(m_SpineTweeners, {}))
        tween.Kill();
}
}
