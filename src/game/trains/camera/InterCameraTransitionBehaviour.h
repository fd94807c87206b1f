#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/tween/Sequence.h"

namespace game
{
// Flies a camera from where it is to what another one sees.
class InterCameraTransitionBehaviour : public Component
{
    ENGINE_CLASS(InterCameraTransitionBehaviour, Component)

public:
    // Around the engine, where it would stand in the way.
    void StartTransitionSequence(Ref<Camera> transitionCamera, Ref<Camera> targetCamera, Ref<SceneObject> engine = {});
    bool IsTransitionActive() const { return bool(m_TransitionCamera); }
    // Once, at the end of a flight. Set it for each.
    std::function<void()> m_OnTransitionEnded;

protected:
    void OnDestroy() override { m_Flight.Kill(); }

private:
    void OnTransitionComplete();

    // Of the way and of the turn, in seconds.
    float m_TranslationDuration = 1, m_RotationDuration = 1;
    eEase m_TranslationEaseType = eEase::IN_OUT_CUBIC, m_RotationEaseType = eEase::IN_OUT_CUBIC;

    Ref<Camera> m_TransitionCamera;
    Tween m_Flight;
};
}
