/*
 * Moves a train object along waypoints with one tween and follows the ride with delayed calls on
 * one timer. The transition starts the ride and a voice line, and its completion hides the train,
 * plays an effect and waits before calling the listener. Both steps set the same m_WaitTimer, so
 * the later one replaces whatever was still pending.
 */
#include "game/menu/view/FtuxChuffoBehaviour.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/VOController.h"
#include "game/trains/looks/TrainVFXController.h"

namespace game
{
ENGINE_FIELDS(FtuxChuffoBehaviour, m_ChuffoObject, m_TrainVFXController, m_IntroWaypoints, m_TransitionWaypoints, m_IntroSequenceDuration,
              m_TransitionSequenceDuration, m_TransitionSequenceEndCallbackDelay, m_EnterGridParticleEffect)

void FtuxChuffoBehaviour::OnStart()
{
    if (GenericFunctions::IsTutorialOver())
        m_ChuffoObject->SetActive(false);
    m_WaitTimer.m_IsHandlingPauseManager = true;
}

Tween FtuxChuffoBehaviour::SetTrainOnWaypoints(const std::vector<Ref<SceneObject>>& waypoints, float duration, eEase ease)
{
    if (waypoints.empty())
        return {};
    std::vector<Vector3> way;
    for (const Ref<SceneObject>& waypoint : waypoints)
        way.push_back(waypoint->Position());
    // The ride starts from the first waypoint, wherever the previous one left the train.
    m_ChuffoObject->SetPosition(way.front());
    m_ChuffoObject->SetAngles(waypoints.front()->Angles());
    if (m_TrainVFXController)
        m_TrainVFXController->ActivateVFX(eTrainVFXType::BOOST);
    m_AnimationTweener.Kill();
    return m_AnimationTweener = MoveAlong(m_ChuffoObject, way, duration, ePath::CURVED, LOOK_AHEAD).Ease(ease);
}

void FtuxChuffoBehaviour::StartIntroSequence() { SetTrainOnWaypoints(m_IntroWaypoints, m_IntroSequenceDuration, eEase::LINEAR); }

void FtuxChuffoBehaviour::StartTransitionSequence()
{
    SetTrainOnWaypoints(m_TransitionWaypoints, m_TransitionSequenceDuration, eEase::IN_QUAD)
        .OnComplete(this, &FtuxChuffoBehaviour::OnTransitionSequenceEnded);
    // Counted from departure, not arrival: 1 s into a ride of 5 s by default. A ride shorter than
    // that would reuse the timer before the line is spoken.
    m_WaitTimer.m_OnDone = [] { VOController::PlayVoiceOver("WELCOME_FTUX_C"); };
    m_WaitTimer.Start(TRAINSITION_VO_DELAY);
}

void FtuxChuffoBehaviour::OnTransitionSequenceEnded()
{
    m_ChuffoObject->SetActive(false);
    m_EnterGridParticleEffect->Owner()->SetPosition(m_TransitionWaypoints.back()->Position());
    m_EnterGridParticleEffect->Play();
    // The listener is copied here, so it has to be set before the train arrives.
    m_WaitTimer.m_OnDone = m_OnTransitionSequenceEnded;
    m_WaitTimer.Start(m_TransitionSequenceEndCallbackDelay);
}
}
