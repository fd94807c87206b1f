/*
 * Declares a component that delays a camera flight with a timer, advanced in OnFrame, and holds
 * the flight's tween until it is destroyed.
 */
#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/tween/Tween.h"

namespace game
{
// The way back from the game scene: a camera flies from the layout to where the main menu looks from.
class MainMenuIntroBehaviour : public Component
{
    ENGINE_CLASS(MainMenuIntroBehaviour, Component)

public:
    static constexpr float INTRO_DURATION = 3;

    void StartIntroSequence(Ref<Camera> introCamera, Ref<Camera> referenceCamera);
    // Without the delay before it: by default the flight takes 3 s, but ends 3.75 s after
    // StartIntroSequence.
    float SequenceDuration() const { return std::max(m_TranslationDuration, m_RotationDuration); }
    // Called when move and turn are both done; cleared in OnDestroy.
    std::function<void()> m_OnSequenceEnded;

protected:
    void OnFrame() override { m_SequenceDelayOnStartTimer.Update(); }
    void OnDestroy() override;

private:
    static constexpr float INTRO_DELAY_DURATION = 0.75f;

    void Fly(Ref<Camera> introCamera, Vector3 place, Vector3 angles, float fieldOfView);

    float m_TranslationDuration = INTRO_DURATION, m_RotationDuration = INTRO_DURATION;
    eEase m_TranslationEaseType = eEase::IN_OUT_CUBIC, m_RotationEaseType = eEase::IN_OUT_CUBIC;

    Timer m_SequenceDelayOnStartTimer;
    Tween m_Flight;
};
}
