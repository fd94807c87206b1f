#pragma once

#include "core/time/Timer.h"
#include "ui/loading/LoadingScreen.h"

namespace engine
{
class ClipPlayer;
}

namespace game
{
// Plays one clip while it comes, another again and again while it is there, and a last one while it goes.
class AnimatedLoadingScreen : public LoadingScreen
{
    ENGINE_CLASS(AnimatedLoadingScreen, LoadingScreen)

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override { m_AnimationTimer.Update(); }

    void StartShowSequence() override;
    void OnShowSequenceStarted() override { PlayAnimation(m_ShowAnimation); }
    void StartHideSequence() override;
    void OnHidingSequenceStarted() override { PlayAnimation(m_HideAnimation); }
    void OnShown() override;

    // One that is missing counts as over at once, or the app would wait for it for ever.
    virtual void PlayAnimation(const std::string& animationName);
    virtual void OnAnimationTimerDone();
    // The looping clip has played once more.
    virtual void OnCycle();

private:
    Routine HideAfterLoops();

    std::string m_ShowAnimation = "Start", m_HideAnimation = "End", m_LoopingAnimation = "Cycle";
    // That the looping clip plays at least.
    int m_MinimumLoops = 1;

    Ref<ClipPlayer> m_Animation;
    Timer m_AnimationTimer;
    std::string m_CurrentAnimation;
    int m_NumberOfLoops = 0;
};
}
