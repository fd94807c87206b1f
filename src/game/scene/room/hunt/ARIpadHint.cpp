/*
 * Plays a chain in which each step starts the next: the map slides in, the tablet follows, then a
 * timer fills the ring in each frame. The full ring raises m_OnProgressionDone, which leads to
 * MoveOut, and the end of that to Done. Cancel jumps straight to Done from anywhere. Initialize
 * must run before PlayHint, since it ties these steps together.
 */
#include "game/scene/room/hunt/ARIpadHint.h"

#include "core/extensions/DelegateExtensions.h"
#include "engine/tween/Motions.h"
#include "game/scene/room/hunt/ARTreasureHuntProgressionUI.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(ARIpadHint, m_AnimationAnchor, m_StartAnchor, m_ShowAnchor, m_EndAnchor, m_MapAnchor, m_MapStartAnchor, m_MapEndAnchor,
              m_ProgressionHint, m_CancelButton, m_ButtonCollider)

namespace
{
constexpr float MAP_SECONDS = 0.5f, TABLET_SECONDS = 1;
// How high the tablet swings on its way.
constexpr float TABLET_RISE = 60;
}

void ARIpadHint::Initialize(std::function<void()> onHintDone)
{
    m_OnHintDone = std::move(onHintDone);
    // Before Init, which chooses the ring's size by it. Without the animation the ring doesn't
    // listen to the hunt either; the timer below fills it.
    m_ProgressionHint->SetDoScaleAnim(false);
    m_ProgressionHint->Init();
    m_ProgressionHint->m_OnProgressionDone.AddOnce(this, &ARIpadHint::MoveOut);
    m_ProgressionTimer.m_IsHandlingPauseManager = true;
    m_ProgressionTimer.m_OnUpdate = [this] { OnProgressionTimerUpdate(); };
    m_ProgressionTimer.m_OnDone = [this] { OnProgressionTimerDone(); };
    m_CancelButton->ButtonFiredResponse.AddOnce(this, &ARIpadHint::Cancel);
    Hide();
}

void ARIpadHint::OnDestroy()
{
    m_CurrentAnimation.Kill();
    m_CurrentMapAnimation.Kill();
}

void ARIpadHint::SetButtonActive(bool isActive)
{
    m_CancelButton->Owner()->SetActive(isActive);
    m_ButtonCollider->SetEnabled(isActive);
}

void ARIpadHint::PlayHint()
{
    SetButtonActive(true);
    MoveMapIn();
}

void ARIpadHint::MoveMapIn()
{
    m_MapAnchor->SetPosition(m_MapStartAnchor->Position());
    m_MapAnchor->SetActive(true);
    m_CurrentMapAnimation = MoveTo(m_MapAnchor, m_MapEndAnchor->Position(), MAP_SECONDS).OnComplete(this, &ARIpadHint::MoveTabletIn);
}

void ARIpadHint::MoveTabletIn()
{
    m_ProgressionHint->Activate();
    const Vector3 start = m_StartAnchor->Position(), end = m_ShowAnchor->Position();
    m_AnimationAnchor->SetPosition(start);
    m_AnimationAnchor->SetActive(true);
    // From (0, 0) to (200, 0) the way point lies at (100, 60).
    m_CurrentAnimation = MoveAlong(m_AnimationAnchor, {(start + end) / 2 + Vector3{0, TABLET_RISE, 0}, end}, TABLET_SECONDS)
                             .Ease(eEase::IN_OUT_SINE)
                             .OnComplete([this] { m_ProgressionTimer.Start(); });
}

void ARIpadHint::OnProgressionTimerUpdate()
{
    if (!m_ProgressionHint->IsFull())
        m_ProgressionHint->OnTargetOverTreasureArea();
}

void ARIpadHint::OnProgressionTimerDone()
{
    // One round fills about a quarter of the ring, so it takes some four of them.
    if (!m_ProgressionHint->IsFull())
        m_ProgressionTimer.Start();
}

void ARIpadHint::MoveOut()
{
    m_ProgressionTimer.Stop();
    m_CurrentMapAnimation = MoveTo(m_MapAnchor, m_MapStartAnchor->Position(), MAP_SECONDS).Ease(eEase::IN_OUT_SINE);
    // The tablet waits until the map is out, so Done comes after a whole second.
    m_CurrentAnimation = MoveTo(m_AnimationAnchor, m_EndAnchor->Position(), MAP_SECONDS)
                             .Delay(MAP_SECONDS)
                             .Ease(eEase::IN_OUT_SINE)
                             .OnComplete(this, &ARIpadHint::Done);
}

void ARIpadHint::Hide()
{
    // When skipped, the map may still be sliding in, and its end would bring the tablet back.
    m_CurrentAnimation.Kill();
    m_CurrentMapAnimation.Kill();
    m_ProgressionTimer.Stop();
    // The sound that it makes while it fills goes with it.
    m_ProgressionHint->Deactivate();
    SetButtonActive(false);
    m_AnimationAnchor->SetActive(false);
    m_MapAnchor->SetActive(false);
}

void ARIpadHint::Done()
{
    // Hidden first, as the listener may play the hint again and Hide would stop it.
    Hide();
    SafeInvoke(m_OnHintDone);
}
}
