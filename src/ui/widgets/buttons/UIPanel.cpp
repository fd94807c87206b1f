/*
 * Slides its object between the displayed place and that place plus m_HiddenPositionDiff. Show and
 * Hide set m_IsHidden and then call Animate, which breaks off a running slide and starts a new
 * one, or jumps when the duration is not above 0. They call Initialize first, so the displayed
 * place is known even before OnStart.
 */
#include "ui/widgets/buttons/UIPanel.h"

#include "audio/PlaySound.h"
#include "engine/audio/AudioClip.h"

namespace game
{
ENGINE_FIELDS(UIPanel, m_HiddenPositionDiff, m_AnimationDuration, m_IsLocal, m_HideOnStart, m_HiddenAtStart, m_SFXShow, m_SFXHide,
              m_EaseType)

void UIPanel::OnStart()
{
    Super::OnStart();
    Initialize();
}

void UIPanel::Initialize()
{
    // The flag is set before the rest runs, because the Hide below calls Initialize again.
    if (std::exchange(m_IsInitialized, true))
        return;
    m_DisplayedPosition = m_IsLocal ? Owner()->LocalPosition() : Owner()->Position();
    if (m_HiddenAtStart)
    {
        // The object stands where it hides, so the displayed place is found backwards: hidden at x
        // -300 with a difference of -300, it is shown at 0.
        m_DisplayedPosition -= m_HiddenPositionDiff;
        m_IsHidden = true;
    }
    else if (m_HideOnStart)
        Hide(0, false, true, false);
}

void UIPanel::Show(bool playSFX, bool canPause, bool useUnscaledTime)
{
    Initialize();
    if (playSFX)
        PlaySound(m_SFXShow);
    m_IsHidden = false;
    Animate(m_DisplayedPosition, m_AnimationDuration, canPause, useUnscaledTime);
}

void UIPanel::Hide(bool playSFX, bool canPause, bool useUnscaledTime)
{
    Initialize();
    Hide(m_AnimationDuration, playSFX, canPause, useUnscaledTime);
}

void UIPanel::Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime)
{
    Initialize();
    if (playSFX)
        PlaySound(m_SFXHide);
    m_IsHidden = true;
    Animate(m_DisplayedPosition + m_HiddenPositionDiff, duration, canPause, useUnscaledTime);
}

void UIPanel::HideImmediate(bool stopAnimation)
{
    Initialize();
    if (stopAnimation)
        StopAnimation();
    Place(m_DisplayedPosition + m_HiddenPositionDiff);
    m_IsHidden = true;
}

void UIPanel::Toggle(bool display)
{
    Initialize();
    if (display)
        Show();
    else
        Hide();
}

void UIPanel::Animate(Vector3 position, float duration, bool canPause, bool useUnscaledTime)
{
    // A listener may place the panel at once, which leaves no running animation; then only the
    // changed flag shows that it was moved.
    const bool isHidden = m_IsHidden;
    StopAnimation();
    // Whoever heard of the end of its last movement may have moved it anew, and that is the latest wish.
    if (m_CurrentAnimation || m_IsHidden != isHidden)
        return;
    if (duration <= 0)
        return Place(position);
    const Ref<SceneObject> panel = Owner();
    m_CurrentAnimation = InterpolationAnimation::InterpolateObject(
        panel, position, m_IsLocal ? panel->LocalAngles() : panel->Angles(), panel->LocalScale(), duration, m_EaseType,
        Bind(this, &UIPanel::InterpolationCompleteDelegate), canPause, useUnscaledTime);
    m_CurrentAnimation->SetLocal(m_IsLocal);
    m_CurrentAnimation->StartAnimation();
}

void UIPanel::Place(Vector3 position)
{
    if (m_IsLocal)
        Owner()->SetLocalPosition(position);
    else
        Owner()->SetPosition(position);
}

void UIPanel::StopAnimation()
{
    // Emptied first, so that a listener that moves the panel anew does not stop the same animation
    // twice.
    if (const auto animation = std::exchange(m_CurrentAnimation, nullptr))
        animation->StopAnimation(true);
}

void UIPanel::InterpolationCompleteDelegate(Ref<SceneObject>)
{
    m_CurrentAnimation = nullptr;
    PanelAnimationComplete.Raise(m_IsHidden);
}
}
