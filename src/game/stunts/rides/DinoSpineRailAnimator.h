/*
 * Declares a component that swings spines between two poses and remembers how far that has come.
 * Open and Close act only from the opposite half of the states, so repeated calls do no harm to a
 * movement under way.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// Five spines that lean aside for trains.
class DinoSpineRailAnimator : public Component
{
    ENGINE_CLASS(DinoSpineRailAnimator, Component)

public:
    enum class eDinoSpineAnimStates
    {
        CLOSED,
        CLOSING,
        OPENING,
        OPENED,
    };

    void Open();
    void Close();
    void KillAllTweeners();
    eDinoSpineAnimStates CurrentAnimState() const { return m_CurrentAnimState; }

protected:
    void OnDestroy() override { KillAllTweeners(); }

private:
    void TurnSpines(const std::vector<Ref<SceneObject>>& anchors, eDinoSpineAnimStates during, eDinoSpineAnimStates after);

    // Spines turn as their anchors do.
    std::vector<Ref<SceneObject>> m_Spines, m_SpineCloseAnchors, m_SpineOpenAnchors;
    // Those of the latest turn. The first carries the callback that sets the final state.
    std::vector<Tween> m_SpineTweeners;
    eDinoSpineAnimStates m_CurrentAnimState = eDinoSpineAnimStates::CLOSED;
};
}
