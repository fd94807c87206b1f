#include "game/trains/camera/InterCameraTransitionBehaviour.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(InterCameraTransitionBehaviour, m_TranslationDuration, m_RotationDuration, m_TranslationEaseType, m_RotationEaseType)

void InterCameraTransitionBehaviour::StartTransitionSequence(Ref<Camera> transitionCamera, Ref<Camera> targetCamera)
{
    m_Flight.Kill();
    m_TransitionCamera = transitionCamera;
    const Ref<SceneObject> flying = transitionCamera->Owner(), target = targetCamera->Owner();
    flying->SetLocalScale({1, 1, 1});
    const float widening = std::min(m_TranslationDuration, m_RotationDuration) / 2;
    m_Flight = Sequence()
                   .Append(MoveTo(flying, target->Position(), m_TranslationDuration).Ease(m_TranslationEaseType))
                   .Join(TurnTo(flying, target->LocalAngles(), m_RotationDuration).Ease(m_RotationEaseType))
                   .Join(FieldOfViewTo(transitionCamera, targetCamera->FieldOfView(), widening).Ease(eEase::LINEAR))
                   .OnComplete(this, &InterCameraTransitionBehaviour::OnTransitionComplete);
}

void InterCameraTransitionBehaviour::OnTransitionComplete()
{
    // Whoever is told may start the next flight.
    m_TransitionCamera = nullptr;
    if (const auto tell = std::exchange(m_OnTransitionEnded, {}))
        tell();
}
}
