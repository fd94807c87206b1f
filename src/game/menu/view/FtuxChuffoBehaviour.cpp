#include "game/menu/view/FtuxChuffoBehaviour.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/VOController.h"
#include "game/trains/looks/TrainVFXController.h"

namespace game
{
ENGINE_FIELDS(FtuxChuffoBehaviour, m_ChuffoObject, m_TrainVFXController, m_TransitionWaypoints, m_TransitionSequenceDuration,
              m_EnterGridParticleEffect)

void FtuxChuffoBehaviour::OnStart()
{
    if (GenericFunctions::IsTutorialOver())
        m_ChuffoObject->SetActive(false);
}

void FtuxChuffoBehaviour::StartTransitionSequence()
{
    std::vector<Vector3> way;
    for (const Ref<SceneObject>& waypoint : m_TransitionWaypoints)
        way.push_back(waypoint->Position());
    m_ChuffoObject->SetPosition(way.front());
    m_ChuffoObject->SetAngles(m_TransitionWaypoints.front()->Angles());
    m_AnimationTweener.Kill();
    m_AnimationTweener = MoveAlong(m_ChuffoObject, way, m_TransitionSequenceDuration, ePath::CURVED, LOOK_AHEAD)
                             .Ease(eEase::IN_QUAD)
                             .OnComplete(this, &FtuxChuffoBehaviour::OnTransitionSequenceEnded);
    if (m_TrainVFXController)
        m_TrainVFXController->ActivateVFX(eTrainVFXType::BOOST);
    m_WaitTimer.m_IsHandlingPauseManager = true;
    m_WaitTimer.m_OnDone = [] { VOController::PlayVoiceOver("WELCOME_FTUX_C"); };
    m_WaitTimer.Start(TRAINSITION_VO_DELAY);
}

void FtuxChuffoBehaviour::OnTransitionSequenceEnded()
{
    m_ChuffoObject->SetActive(false);
    m_EnterGridParticleEffect->Owner()->SetPosition(m_TransitionWaypoints.back()->Position());
    m_EnterGridParticleEffect->Play();
}
}
