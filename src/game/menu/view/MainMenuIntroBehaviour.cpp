/*
 * Waits a moment, then flies one camera to the place, angles and field of view of another.
 * StartIntroSequence notes the target and starts the timer, and Fly runs the tweens and reports
 * the end.
 */
#include "game/menu/view/MainMenuIntroBehaviour.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(MainMenuIntroBehaviour, m_TranslationEaseType, m_TranslationDuration, m_RotationEaseType, m_RotationDuration)

void MainMenuIntroBehaviour::StartIntroSequence(Ref<Camera> introCamera, Ref<Camera> referenceCamera)
{
    const Ref<SceneObject> reference = referenceCamera->Owner();
    introCamera->Owner()->SetLocalScale({1, 1, 1});
    m_SequenceDelayOnStartTimer.Stop();
    m_SequenceDelayOnStartTimer.m_IsHandlingPauseManager = true;
    // The target is read now, not after the delay, so later changes to the reference camera don't
    // alter the flight.
    m_SequenceDelayOnStartTimer.m_OnDone = [=, this, place = reference->Position(), angles = reference->LocalAngles(),
                                            fieldOfView = referenceCamera->FieldOfView()] { Fly(introCamera, place, angles, fieldOfView); };
    m_SequenceDelayOnStartTimer.Start(INTRO_DELAY_DURATION);
}

void MainMenuIntroBehaviour::Fly(Ref<Camera> introCamera, Vector3 place, Vector3 angles, float fieldOfView)
{
    // The camera may have gone during the delay.
    if (!introCamera)
        return;
    const Ref<SceneObject> camera = introCamera->Owner();
    m_Flight.Kill();
    FieldOfViewTo(introCamera, fieldOfView, SequenceDuration()).Ease(eEase::LINEAR);
    // Move and turn start together, so the end is reported after the longer of the two.
    m_Flight = Sequence()
                   .Append(MoveTo(camera, place, m_TranslationDuration).Ease(m_TranslationEaseType))
                   .Join(TurnTo(camera, angles, m_RotationDuration).Ease(m_RotationEaseType))
                   .OnComplete(
                       [this]
                       {
                           // Called through a copy, so the listener may replace or clear
                           // m_OnSequenceEnded while it runs.
                           if (const auto ended = m_OnSequenceEnded)
                               ended();
                       });
}

void MainMenuIntroBehaviour::OnDestroy()
{
    m_OnSequenceEnded = {};
    m_Flight.Kill();
}
}
