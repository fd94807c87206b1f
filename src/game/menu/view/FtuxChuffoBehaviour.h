#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace game
{
class TrainVFXController;

// Before the tutorial, Chuffo rides into the layout and calls the child to follow. The game's own start leads past the menu into the
// tutorial, so he is only seen where somebody opens the menu before.
class FtuxChuffoBehaviour : public Component
{
    ENGINE_CLASS(FtuxChuffoBehaviour, Component)

public:
    // For a menu that begins with him: he comes in, and stays.
    void StartIntroSequence();
    void StartTransitionSequence();
    // A moment after he has arrived in the layout.
    std::function<void()> m_OnTransitionSequenceEnded;

protected:
    void OnStart() override;
    void OnFrame() override { m_WaitTimer.Update(); }
    void OnDestroy() override { m_AnimationTweener.Kill(); }

private:
    static constexpr float TRAINSITION_VO_DELAY = 1;
    // As a part of the whole way.
    static constexpr float LOOK_AHEAD = 0.05f;

    Tween SetTrainOnWaypoints(const std::vector<Ref<SceneObject>>& waypoints, float duration, eEase ease);
    void OnTransitionSequenceEnded();

    Ref<SceneObject> m_ChuffoObject;
    Ref<TrainVFXController> m_TrainVFXController;
    std::vector<Ref<SceneObject>> m_IntroWaypoints, m_TransitionWaypoints;
    float m_IntroSequenceDuration = 5, m_TransitionSequenceDuration = 5;
    float m_TransitionSequenceEndCallbackDelay = 2;
    Ref<ParticleSystem> m_EnterGridParticleEffect;

    Timer m_WaitTimer;
    Tween m_AnimationTweener;
};
}
