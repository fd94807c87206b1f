/*
 * Turns presses of the return button, or direct calls of BackButtonPressed, into one notification
 * for observers, after checking that nothing forbids leaving. During the tutorial a timer also
 * makes the button wiggle until a press is accepted. Initialize must run first, as it registers
 * for the button and makes the tap hint.
 */
#include "game/scene/hud/ReturnPanel.h"

#include "core/notifications/Notification.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/blueprints/BluePrintCompletionCheckMark.h"
#include "game/builder/hints/TapHint.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/tables/RunData.h"
#include "game/grid/pieces/Surroundings.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(ReturnPanel, m_Panel, m_Button, m_BluePrintCompletionCheckMark)

void ReturnPanel::Initialize()
{
    m_TapHint = TapHint::MakeFor(Owner());
    m_Button->RegisterObserver(this);
    Open();
    UpdateSprite();
    // A timer left from an earlier call must not go on wiggling once the tutorial is over.
    m_WiggleHintTimer.Stop();
    m_WiggleHintTimer.m_OnDone = {};
    // Later the child knows the way.
    if (GenericFunctions::IsTutorialOver())
        return;
    m_WiggleHintTimer.m_IsHandlingPauseManager = true;
    m_WiggleHintTimer.m_OnDone = [this] { OnWiggleTimerDone(); };
    m_WiggleHintTimer.Start(WIGGLE_HINT_WAIT_TIME);
}

void ReturnPanel::OnDestroy()
{
    m_WiggleSequence.Kill();
    Super::OnDestroy();
}

void ReturnPanel::Open() { m_Panel->Show(); }
void ReturnPanel::Close() { m_Panel->Hide(); }
float ReturnPanel::AnimationDuration() const { return m_Panel->IsHidden() ? 0 : m_Panel->m_AnimationDuration; }

void ReturnPanel::UpdateSprite()
{
    // Whoever drives has seen the glow.
    if (m_BluePrintCompletionCheckMark && PlayState::Now().m_Mode == eGameMode::NAVIGATION_MODE)
        m_BluePrintCompletionCheckMark->StopFX();
    m_Button->RefreshVisualStartState();
}

void ReturnPanel::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    if (m_Button->IsFired(subject, arguments))
        BackButtonPressed();
}

void ReturnPanel::BackButtonPressed()
{
    // Cancelling comes before the checks, because it can change what they find, such as whether a
    // piece is still dragged.
    TouchManager::CancelAllTouches();
    // What was in the hand may have completed a blueprint, which is celebrated now.
    if (!TouchManager::IsHandlingTouches())
        return;
    // The press is dropped, not kept for later, while the camera flies or gears are being paid
    // off.
    if (!IsPlaying() || PlayState::Now().m_IsCameraFlying || Global::GearPayoffHelper::IsPlayingGearCollectionSequence())
        return;
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    if (m_Panel->IsHidden() || ToolProvider::IsCurrentBuilderModeDraggingGridObject() || (painter && painter->IsFingerPainting()))
        return;
    NotifyObservers(sNotification(RETURN_BUTTON_PRESSED_KEY));
    // An accepted press ends the hints until Initialize sets them up again; a refused one lets
    // them go on.
    StopWiggle();
    m_WiggleHintTimer.Stop();
    m_WiggleHintTimer.m_OnDone = {};
}

// Hints

void ReturnPanel::OnWiggleTimerDone()
{
    Wiggle();
    m_WiggleHintTimer.Start(WIGGLE_HINT_WAIT_TIME);
    // With 5 seconds between wiggles, the 11th comes after 55 seconds, and then the count starts
    // anew.
    if (++m_VoHintCounter < WIGGLES_PER_VOICE)
        return;
    m_VoHintCounter = 0;
    // The timer is started during the tutorial, so the voice is heard only if the tutorial has
    // ended since.
    if (GenericFunctions::IsTutorialOver())
        VOController::PlayVoiceOver("BLUEPRINT_BOOK_UNLOCK_RANDOM");
}

void ReturnPanel::Wiggle()
{
    // The punches have to start from the rest pose, not from the middle of an earlier swing.
    StopWiggle();
    m_WiggleSequence = Sequence();
    m_WiggleSequence.Append(PunchTurn(m_Button->Owner(), {0, 0, 15}, 1, 3, 1))
        .Join(PunchScale(m_Button->Owner(), {0.35f, 0.35f, 0}, 1, 2, 0.15f));
}

void ReturnPanel::StopWiggle()
{
    m_WiggleSequence.Kill();
    // Killing the sequence can leave the button tilted or enlarged, so its pose is set back by
    // hand.
    m_Button->Owner()->SetLocalAngles({});
    m_Button->Owner()->SetLocalScale({1, 1, 1});
}

void ReturnPanel::PlayTapHint()
{
    constexpr Vector3 HINT_OFFSET{0, 0, -15};
    // The place is taken at the time of the call; the hint isn't moved along with the button here.
    m_TapHint->Owner()->SetPosition(m_Button->Owner()->Position() + HINT_OFFSET);
    m_TapHint->StartHint();
}

void ReturnPanel::StopTapHint() { m_TapHint->StopHint(); }
}
