#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Tween.h"

namespace game
{
class TrainVFXController;

// Before the tutorial, Chuffo rides into the layout and calls the child to follow.
class FtuxChuffoBehaviour : public Component
{
    ENGINE_CLASS(FtuxChuffoBehaviour, Component)

public:
    void StartTransitionSequence();

protected:
    void OnStart() override;
    void OnFrame() override { m_WaitTimer.Update(); }
    void OnDestroy() override { m_AnimationTweener.Kill(); }

private:
    static constexpr float TRAINSITION_VO_DELAY = 1;
    // As a part of the whole way.
    static constexpr float LOOK_AHEAD = 0.05f;

    void OnTransitionSequenceEnded();

    Ref<SceneObject> m_ChuffoObject;
    Ref<TrainVFXController> m_TrainVFXController;
    std::vector<Ref<SceneObject>> m_TransitionWaypoints;
    float m_TransitionSequenceDuration = 5;
    Ref<ParticleSystem> m_EnterGridParticleEffect;

    Timer m_WaitTimer;
    Tween m_AnimationTweener;
};
}
