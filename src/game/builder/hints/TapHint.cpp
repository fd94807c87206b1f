/*
 * Runs a tap mark through a chain of steps: it grows, idles with an optional clip, shrinks, and
 * then reports the end of the behaviour. Tween callbacks and the idle timer, which OnFrame must
 * keep updating, hand control from one step to the next. Stopping or ending cuts the chain at
 * once.
 */
#include "game/builder/hints/TapHint.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(TapHint, m_HintObject, m_ShowDuration, m_HideDuration, m_IdleDuration, m_Animation)

Ref<TapHint> TapHint::MakeFor(Ref<SceneObject> panel)
{
    const Ref<TapHint> original = Load<TapHint>(TAP_HINT_PATH);
    const Ref<TapHint> made = original ? Instantiate(original, panel) : nullptr;
    if (made)
        ResetLocalValues(made->Owner());
    return made;
}

void TapHint::OnCreate()
{
    if (m_HintObject)
        m_HintObject->SetActive(false);
    Super::OnCreate();
}

void TapHint::OnFrame()
{
    Super::OnFrame();
    m_IdleTimer.Update();
}

void TapHint::InitializeHint()
{
    Super::InitializeHint();
    m_InitialHintScale = m_HintObject->LocalScale();
    m_IdleTimer.SetStartTime(m_IdleDuration);
    m_IdleTimer.m_OnDone = [this] { HideHintObject(); };
}

void TapHint::StartHint()
{
    // A restart drops the running tween and idle time, whose callbacks would otherwise go on with
    // the earlier run.
    Tweens::Kill(m_HintObject);
    m_IdleTimer.Reset();
    Super::StartHint();
}

void TapHint::StartHint(Vector3 position)
{
    m_HintPosition = position;
    StartHint();
}

void TapHint::StartHintBehaviour()
{
    Super::StartHintBehaviour();
    if (m_HintPosition)
        m_HintObject->SetPosition(*m_HintPosition);
    // The scale is set before the object is shown, so that it doesn't appear for a moment at its
    // old size.
    m_HintObject->SetLocalScale({});
    m_HintObject->SetActive(true);
    ScaleTo(m_HintObject, m_InitialHintScale, m_ShowDuration).Ease(eEase::OUT_BOUNCE).OnComplete(this, &TapHint::DoHintIdle);
}

void TapHint::DoHintIdle()
{
    if (m_Animation)
        m_Animation->Play();
    m_IdleTimer.Start();
}

void TapHint::HideHintObject()
{
    ScaleTo(m_HintObject, 0, m_HideDuration).Ease(eEase::LINEAR).OnComplete(this, &TapHint::OnHintBehaviourEnded);
}

void TapHint::PutAway()
{
    m_HintObject->SetActive(false);
    Tweens::Kill(m_HintObject);
    // A killed tween leaves the scale wherever it was, so the size is put back by hand.
    m_HintObject->SetLocalScale(m_InitialHintScale);
    m_IdleTimer.Reset();
}

void TapHint::StopHint()
{
    PutAway();
    Super::StopHint();
}

void TapHint::EndHint()
{
    PutAway();
    Super::EndHint();
}
}
