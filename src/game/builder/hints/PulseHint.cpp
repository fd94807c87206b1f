/*
 * Scales its owner up, down and back to the size it had when the hint was initialized, or plays a
 * clip in place of that. Both ways end in OnHintBehaviourEnded: the sequence through its
 * completion, the clip through a timer that OnFrame must keep updating.
 */
#include "game/builder/hints/PulseHint.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(PulseHint, m_OverrideWithAnimation, m_PulseAnimation, m_PulseAnimationName, m_PulseUpFactor, m_PulseDownFactor,
              m_PulseUpDuration, m_PulseDownDuration, m_InitialScaleDuration, m_EaseType)

void PulseHint::OnCreate()
{
    m_AnimationTimer.m_IsHandlingPauseManager = true;
    m_AnimationTimer.m_OnDone = [this] { OnHintBehaviourEnded(); };
    Super::OnCreate();
}

void PulseHint::OnFrame()
{
    Super::OnFrame();
    m_AnimationTimer.Update();
}

void PulseHint::InitializeHint()
{
    Super::InitializeHint();
    m_InitialScale = Owner()->LocalScale();
}

void PulseHint::StartHint()
{
    m_Pulse.Kill();
    Super::StartHint();
}

void PulseHint::StartHintBehaviour()
{
    Super::StartHintBehaviour();
    if (m_OverrideWithAnimation)
        return PlayAnimation();
    m_Pulse = Sequence();
    // The targets are multiples of the initial scale, so repeats don't drift. From scale 1 the
    // defaults go to 1.05, 0.95 and 1 in 1 + 2 + 1 = 4 seconds.
    m_Pulse.Append(ScaleTo(Owner(), m_InitialScale * m_PulseUpFactor, m_PulseUpDuration).Ease(m_EaseType))
        .Append(ScaleTo(Owner(), m_InitialScale * m_PulseDownFactor, m_PulseDownDuration).Ease(m_EaseType))
        .Append(ScaleTo(Owner(), m_InitialScale, m_InitialScaleDuration).Ease(m_EaseType))
        .OnComplete(this, &PulseHint::OnHintBehaviourEnded);
}

void PulseHint::PlayAnimation()
{
    m_PulseAnimation->Play(m_PulseAnimationName);
    m_AnimationTimer.Start(m_PulseAnimation->Length(m_PulseAnimationName));
}

void PulseHint::Rest()
{
    // The pulse is killed first, or it would go on changing the scale set next.
    m_Pulse.Kill();
    Owner()->SetLocalScale(m_InitialScale);
    if (m_OverrideWithAnimation)
    {
        m_PulseAnimation->Stop();
        m_AnimationTimer.Stop();
    }
}

void PulseHint::StopHint()
{
    Rest();
    Super::StopHint();
}

void PulseHint::EndHint()
{
    Rest();
    Super::EndHint();
}
}
