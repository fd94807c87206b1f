#pragma once

#include "core/time/IPausable.h"
#include "core/time/PausableComponent.h"
#include "game/trains/looks/TrainAnimationData.h"

namespace game
{
// Plays the movements of one car, one at a time.
class TrainAnimationController : public Component, public IPausable
{
    ENGINE_CLASS(TrainAnimationController, Component)

public:
    using Modifier = TrainAnimationData::TrainAnimationDataModifier;

    // The one that plays already goes on.
    void PlayAnimation(eTrainAnimationId id, const Modifier& modifier = {});
    // With the reset all parts go back to where they rest.
    void StopAnimation(bool reset);
    void PauseAnimation();
    void ResumeAnimation();
    // Also one that is over, until the next begins.
    bool IsPlaying() const { return m_IsPlaying; }
    // None when the car has no such movement.
    Ref<TrainAnimationData> GetAnimationData(eTrainAnimationId id) const;

    void OnPause() override { PauseAnimation(); }
    void OnResume() override { ResumeAnimation(); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    using AnimationAnchor = TrainAnimationData::AnimationAnchor;

    Ref<SceneObject> PartOf(AnimationAnchor anchor) const;
    void Play(const TrainAnimationData& data, const Modifier& modifier);
    void PlaySound(eTrainAnimationId id);
    void Rest();

    Ref<SceneObject> m_TrainAnchor, m_TrainBottomAnchor, m_BodyOnlyAnchor;
    std::vector<Ref<TrainAnimationData>> m_AnimationDatas;

    std::vector<TrainAnimationData::TrainAnchorState> m_RestingStates;
    // Of place, turn and size.
    std::array<Tween, 3> m_Tweens;
    bool m_IsPlaying = false;
    eTrainAnimationId m_CurrentAnimationId = eTrainAnimationId::NONE;
    std::unique_ptr<PausableComponent> m_Pausable;
};
}
