#pragma once

#include "engine/animation/ClipPlayer.h"
#include "game/builder/hints/HandPathHint.h"

namespace game
{
// A hand that moves its finger at the beginning and the end of its way, with an arrow that points where it goes.
class AnimatedHandPathHint : public HandPathHint
{
    ENGINE_CLASS(AnimatedHandPathHint, HandPathHint)

public:
    using HandPathHint::StartHint;
    void StartHint() override;
    // Swipes, for the events of a scene.
    void StartLeftHint() { StartHint("LeftSwipePath"); }
    void StartRightHint() { StartHint("RightSwipePath"); }
    void StopHint() override;
    // Of the whole way.
    void SetHintPosition(Vector3 position) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void ShowHintObject() override;
    void MoveHintOnPath() override;

private:
    void OnUpdateHint(float ratio);
    void PlayEndAnimation();
    // In seconds; 1 without such a clip.
    float ClipDuration(const std::string& clip) const;
    void PlayClip(const std::string& clip);
    // Arrow and trail.
    void FadeMarks(float alpha, float seconds);
    void KillTweens();

    Ref<ClipPlayer> m_Animation;
    std::string m_StartAnimationName, m_EndAnimationName;
    float m_AnimationSpeed = 1;
    Ref<Renderer> m_ArrowTip;

    Tween m_Travel, m_ArrowFade, m_TrailFade;
    Timer m_EndAnimationTimer;
    // As they were set: a stop switches both off.
    bool m_InfinitLoopSetting = false, m_LoopSetting = false;
};
}
