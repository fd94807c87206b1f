/*
 * Keeps the key alive with two loops, a tablet that sweeps over it and a chest that glows and
 * wobbles, and with a voice that calls now and then. A timer starts a sweep, and the end of the
 * sweep starts the timer again. The chest comes and leaves in routines that share one handle, so a
 * new one replaces the one before. Init has to run first, since it records the places and sizes
 * the animations return to.
 */
#include "game/scene/room/controls/ARInvitation.h"

#include "audio/PlaySound.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/Surroundings.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(ARInvitation, m_ARActivationUIPanel, m_ARActivationButton, m_ARActivationButtonAnchorIPad, m_ARActivationButtonAnchorIPhone,
              m_ARTabletSprite, m_TrainSpriteAnchor, m_WorldSpaceMaskAnchor, m_TreasureIconPanel, m_TreasureIconTransform,
              m_TreasureIconGlowHint)

namespace
{
// The tablet's way over the key, and how large it is when it appears and vanishes.
constexpr Vector3 AR_BUTTON_TABLET_LEFT_LOCAL_POSITION{-20, 17, -3}, AR_BUTTON_TABLET_CENTER_LOCAL_POSITION{0, 5, -3},
    AR_BUTTON_TABLET_RIGHT_LOCAL_POSITION{20, 17, -3};
constexpr float AR_BUTTON_TABLET_MOVE_DURATION = 1, AR_BUTTON_TABLET_MOVE_WAIT_TIME = 0.25f;
constexpr Vector3 AR_BUTTON_TABLET_SPRITE_MAX_SCALE{1.5f, 1.5f, 1}, AR_WORLD_SPACE_MASK_MAX_SCALE{1.5f, 1.5f, 1};
// How much of its picture the glass takes.
constexpr Vector3 AR_BUTTON_WORLD_MASK_IPAD_SCALE{0.35f, 0.3f, 1}, AR_BUTTON_WORLD_MASK_IPHONE_SCALE{0.4f, 0.3f, 1};
// Seconds until it sweeps again.
constexpr float AR_BUTTON_ANIM_TIMER_FIRST_WAIT_TIME = 1, AR_BUTTON_ANIM_TIMER_WAIT_TIME = 15,
                AR_BUTTON_ANIM_TIMER_CHEST_SPAWN_WAIT_TIME = 3.5f;
constexpr Vector3 BIG_HINT_MAX_SIZE{16, 16, 1};
constexpr float BIG_HINT_DURATION = 1.5f, TREASURE_PAUSE = 60;
// After the voice that calls the child to the treasure.
constexpr float CALL_PAUSE = 20;

Tween FadeTo(Ref<PemboSprite> sprite, float alpha, float seconds)
{
    return Animate(sprite, [sprite] { return sprite->Alpha(); }, [sprite](float value) { sprite->SetAlpha(value); }, alpha, seconds);
}
}

void ARInvitation::Init()
{
    m_OriginalChestIconLocalPosition = m_TreasureIconTransform->LocalPosition();
    // Goes before the sizes are read, because it sets the glass to its size at rest for this
    // screen. ResetTablet has to stay last: it enlarges tablet and glass, and read after it, the
    // large sizes would be taken for those at rest.
    PlaceOnScreen(Global::Device::BuilderTrayLayoutMode() == eBuilderTrayLayoutMode::IPHONE_MODE);
    m_ARWorldSpaceMaskInitialScale = m_WorldSpaceMaskAnchor->LocalScale();
    m_ARTabletSpriteInitialScale = m_ARTabletSprite->Owner()->LocalScale();
    m_ARButtonIdleAnimTimer.m_IsHandlingPauseManager = m_CallToActionTimer.m_IsHandlingPauseManager = true;
    m_ARButtonIdleAnimTimer.m_OnDone = [this] { PlayIdleAnimation(); };
    m_TreasureIconGlowHint->SetActive(false);
    ResetTablet();
}

void ARInvitation::PlaceOnScreen(bool isPhone)
{
    m_WorldSpaceMaskAnchor->SetLocalScale(isPhone ? AR_BUTTON_WORLD_MASK_IPHONE_SCALE : AR_BUTTON_WORLD_MASK_IPAD_SCALE);
    const Ref<SceneObject> panel = m_ARActivationUIPanel->Owner();
    panel->AttachKeepingLocal(isPhone ? m_ARActivationButtonAnchorIPhone : m_ARActivationButtonAnchorIPad);
    panel->SetLocalScale({1, 1, 1});
}

void ARInvitation::OnFrame()
{
    // Both timers are moved on from here, so neither the sweeps nor the voice go on unless this
    // component gets its frames.
    m_ARButtonIdleAnimTimer.Update();
    m_CallToActionTimer.Update();
}

void ARInvitation::OnDestroy()
{
    m_ARButtonTabletMovingSequence.Kill();
    m_TreasureIconTweenSequence.Kill();
}

// The key

void ARInvitation::Show()
{
    // A key that is already shown keeps its sweep and its timer; going on would throw the tablet
    // back to its start.
    if (IsShown())
        return;
    m_ARActivationUIPanel->Show();
    ResetTablet();
    StartIdleTimer(AR_BUTTON_ANIM_TIMER_FIRST_WAIT_TIME);
    // The chest may have been stopped while the key was away, so its loop begins afresh.
    if (m_IsTreasureShown)
        AnimateTreasure();
}

void ARInvitation::Hide()
{
    m_ARActivationUIPanel->Hide();
    StopIdleAnimation();
}

bool ARInvitation::IsShown() const { return !m_ARActivationUIPanel->IsHidden(); }
bool ARInvitation::IsSeen() const { return IsShown() && IsGameSceneOpen(); }
float ARInvitation::AnimationDuration() const { return IsShown() ? m_ARActivationUIPanel->m_AnimationDuration : 0; }

// The tablet

void ARInvitation::ResetTablet()
{
    // This is how a sweep begins and ends: on the left, half as large again and fully transparent.
    m_ARTabletSprite->Owner()->SetLocalPosition(AR_BUTTON_TABLET_LEFT_LOCAL_POSITION);
    m_ARTabletSprite->Owner()->SetLocalScale(AR_BUTTON_TABLET_SPRITE_MAX_SCALE);
    m_ARTabletSprite->SetAlpha(0);
    m_WorldSpaceMaskAnchor->SetLocalScale(AR_WORLD_SPACE_MASK_MAX_SCALE);
}

void ARInvitation::StopIdleAnimation()
{
    // The sweep is killed before the reset, or it would go on writing over the values just set.
    // The timer is stopped as well, so whoever wants another sweep has to start it again.
    m_ARButtonTabletMovingSequence.Kill();
    ResetTablet();
    m_ARButtonIdleAnimTimer.Stop();
}

void ARInvitation::AddTabletScale(const Sequence& sequence, bool isAtRest) const
{
    constexpr float SECONDS = AR_BUTTON_TABLET_MOVE_DURATION;
    // Append opens a new step and the two joined tweens run beside it, so fading and both scalings
    // take the same second.
    sequence.Append(FadeTo(m_ARTabletSprite, isAtRest ? 1 : 0, SECONDS))
        .Join(ScaleTo(m_ARTabletSprite->Owner(), isAtRest ? m_ARTabletSpriteInitialScale : AR_BUTTON_TABLET_SPRITE_MAX_SCALE, SECONDS))
        .Join(ScaleTo(m_WorldSpaceMaskAnchor, isAtRest ? m_ARWorldSpaceMaskInitialScale : AR_WORLD_SPACE_MASK_MAX_SCALE, SECONDS));
}

// Plays one sweep: one second to appear, four moves of one second (centre, right, centre, left), a
// rest of 0.25 and one second to vanish, 6.25 seconds together. With the 15 seconds of the timer
// after it, sweeps begin about 21.25 seconds apart.
void ARInvitation::PlayIdleAnimation()
{
    StopIdleAnimation();
    const Sequence sweep;
    AddTabletScale(sweep, true);
    for (const Vector3 place : {AR_BUTTON_TABLET_CENTER_LOCAL_POSITION, AR_BUTTON_TABLET_RIGHT_LOCAL_POSITION,
                                AR_BUTTON_TABLET_CENTER_LOCAL_POSITION, AR_BUTTON_TABLET_LEFT_LOCAL_POSITION})
        sweep.Append(MoveLocalTo(m_ARTabletSprite->Owner(), place, AR_BUTTON_TABLET_MOVE_DURATION).Ease(eEase::LINEAR));
    sweep.Interval(AR_BUTTON_TABLET_MOVE_WAIT_TIME);
    AddTabletScale(sweep, false);
    m_ARButtonTabletMovingSequence = sweep.OnComplete([this] { StartIdleTimer(AR_BUTTON_ANIM_TIMER_WAIT_TIME); });
}

// The treasure

void ARInvitation::ShowTreasure()
{
    // The flag's old value tells whether anything changes, so asking twice neither restarts the
    // routine nor repeats the sound.
    if (std::exchange(m_IsTreasureShown, true))
        return;
    m_TreasureRoutine.Stop();
    m_TreasureRoutine = StartStoppableRoutine(this, TreasureComes());
    PlaySound("QVBX_AR_ButtonChestIN");
}

void ARInvitation::HideTreasure()
{
    if (!std::exchange(m_IsTreasureShown, false))
        return;
    // The chest may still be on its way in. Left running, that routine would switch the train off
    // and start the voice after the chest was told to leave.
    m_TreasureRoutine.Stop();
    m_TreasureRoutine = StartStoppableRoutine(this, TreasureLeaves());
    PlaySound("QVBX_AR_ButtonChestOUT");
}

// The train makes room for it.
Routine ARInvitation::TreasureComes()
{
    const float seconds = m_TreasureIconPanel->m_AnimationDuration;
    StopIdleAnimation();
    m_TreasureIconPanel->Show();
    ScaleTo(m_TrainSpriteAnchor, 0, seconds / 2).Delay(0.25f);
    // With a panel animation of 1 second the train has shrunk after 0.25 + 0.5 = 0.75 seconds and
    // the wait ends at 1.15, so the train is gone from sight before it is switched off.
    co_yield Seconds(seconds * 1.15f);
    AnimateTreasure();
    m_TrainSpriteAnchor->SetActive(false);
    CallToAction();
    StartIdleTimer(AR_BUTTON_ANIM_TIMER_CHEST_SPAWN_WAIT_TIME);
}

Routine ARInvitation::TreasureLeaves()
{
    // The call timer goes first; otherwise the voice could still call to a treasure that is
    // leaving.
    m_CallToActionTimer.Stop();
    StopIdleAnimation();
    // Active again but still small from the arrival; it grows back once the chest's panel is told
    // to hide.
    m_TrainSpriteAnchor->SetActive(true);
    co_yield Seconds(0.5f);
    StopTreasure();
    m_TreasureIconPanel->Hide();
    ScaleTo(m_TrainSpriteAnchor, 1, m_TreasureIconPanel->m_AnimationDuration);
    StartIdleTimer(AR_BUTTON_ANIM_TIMER_WAIT_TIME);
}

void ARInvitation::StopTreasure()
{
    // A wobble cut short leaves the chest tilted or out of size. So its local values are reset,
    // and the place recorded in Init is written after that.
    m_TreasureIconTweenSequence.Kill();
    ResetLocalValues(m_TreasureIconTransform);
    m_TreasureIconTransform->SetLocalPosition(m_OriginalChestIconLocalPosition);
    m_TreasureIconGlowHint->SetActive(false);
}

// Plays one round and calls itself again at its end. When the treasure or the key isn't shown, the
// round is just the pause of 60 seconds, after which it looks again.
void ARInvitation::AnimateTreasure()
{
    StopTreasure();
    const Sequence sequence;
    if (m_IsTreasureShown && IsShown())
    {
        m_TreasureIconGlowHint->SetActive(true);
        // The round before shrank the glow to 0, so it needs its full size again. It stands for
        // 0.75 seconds and shrinks for 1.5, and the chest wobbles after 2.25.
        m_TreasureIconGlowHint->SetLocalScale(BIG_HINT_MAX_SIZE);
        sequence.Interval(BIG_HINT_DURATION / 2)
            .Append(ScaleTo(m_TreasureIconGlowHint, 0, BIG_HINT_DURATION))
            .Append(PunchTurn(m_TreasureIconTransform, {0, 0, 15}, 1, 3, 1))
            .Join(PunchScale(m_TreasureIconTransform, {0.35f, 0.35f, 0}, 1, 2, 0.15f));
    }
    m_TreasureIconTweenSequence = sequence.Interval(TREASURE_PAUSE).OnComplete(this, &ARInvitation::AnimateTreasure);
}

void ARInvitation::StartCallTimer(float seconds, void (ARInvitation::*next)())
{
    // One timer serves both calls, so what comes next is set anew before each start.
    m_CallToActionTimer.m_OnDone = Bind(this, next);
    m_CallToActionTimer.Start(seconds);
}

void ARInvitation::CallToAction()
{
    if (IsSeen())
        StartCallTimer(VOController::PlayTreasureHuntCallToActionVO() * 1.15f + CALL_PAUSE, &ARInvitation::CallToTap);
    else
        StartCallTimer(CALL_PAUSE, &ARInvitation::CallToAction);
}

void ARInvitation::CallToTap()
{
    if (IsSeen())
        VOController::PlayVoiceOver("AR_CALL_TO_TAP");
    // Goes back to the first call whether or not this one was spoken; an unseen key skips it for
    // this round.
    StartCallTimer(CALL_PAUSE, &ARInvitation::CallToAction);
}
}
