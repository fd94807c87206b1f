/*
 * Takes a loading screen through its three clips with a timer that runs as long as the current
 * clip. PlayAnimation starts both; when the time is up, OnAnimationTimerDone compares the clip's
 * name with the three and calls OnShown, OnHidden or OnCycle. OnShown begins the loop, and hiding
 * waits until enough loops are counted.
 */
#include "ui/loading/AnimatedLoadingScreen.h"

#include "engine/animation/ClipPlayer.h"

namespace game
{
ENGINE_FIELDS(AnimatedLoadingScreen, m_ShowAnimation, m_HideAnimation, m_LoopingAnimation, m_MinimumLoops)

void AnimatedLoadingScreen::OnCreate()
{
    Super::OnCreate();
    m_Animation = Owner()->GetBelow<ClipPlayer>(true);
    if (!m_Animation)
        LogWarning("The loading screen needs a ClipPlayer on its object or below; other animations don't count");
    m_AnimationTimer.m_IsHandlingPauseManager = true;
    m_AnimationTimer.m_OnDone = [this] { OnAnimationTimerDone(); };
}

void AnimatedLoadingScreen::OnDestroy()
{
    Super::OnDestroy();
    // The callback holds this, so it must not outlive the component.
    m_AnimationTimer.m_OnDone = {};
    m_AnimationTimer.Stop();
}

void AnimatedLoadingScreen::PlayAnimation(const std::string& animationName)
{
    m_CurrentAnimation = animationName;
    // A clip of 3 seconds at speed -2 takes 1.5 seconds; abs keeps the time positive for clips
    // that play backwards.
    if (m_Animation && m_Animation->Play(animationName))
        return m_AnimationTimer.Start(m_Animation->Length(animationName) / std::abs(m_Animation->Speed(animationName)));
    LogWarning("The loading screen has no clip \"" + animationName + "\" and goes on without it");
    // Nothing to loop, and so nothing to wait for.
    if (animationName == m_LoopingAnimation)
        m_NumberOfLoops = m_MinimumLoops;
    else
        OnAnimationTimerDone();
}

void AnimatedLoadingScreen::OnAnimationTimerDone()
{
    if (m_CurrentAnimation == m_ShowAnimation)
        OnShown();
    else if (m_CurrentAnimation == m_HideAnimation)
        OnHidden();
    else if (m_CurrentAnimation == m_LoopingAnimation)
        OnCycle();
}

void AnimatedLoadingScreen::StartShowSequence()
{
    m_NumberOfLoops = 0;
    Super::StartShowSequence();
}

void AnimatedLoadingScreen::OnShown()
{
    Super::OnShown();
    PlayAnimation(m_LoopingAnimation);
}

void AnimatedLoadingScreen::OnCycle()
{
    ++m_NumberOfLoops;
    // Only the timer starts over; the clip isn't played again here.
    m_AnimationTimer.Restart();
}

void AnimatedLoadingScreen::StartHideSequence()
{
    // Loops are counted when they end, so an early request waits for the current one. Once the
    // minimum is reached, the last clip may cut a loop short.
    if (m_NumberOfLoops < m_MinimumLoops)
        Start(HideAfterLoops());
    else
        OnHidingSequenceStarted();
}

Routine AnimatedLoadingScreen::HideAfterLoops()
{
    while (m_NumberOfLoops < m_MinimumLoops)
        co_yield NextFrame();
    OnHidingSequenceStarted();
}
}
