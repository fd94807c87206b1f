/*
 * Decides on opening whether parents see a message box, an age gate, both or neither, and then
 * sends the next screen's flow action. The configured action sets the order: a box may be followed
 * by the gate, or the gate by a box. Each question ends in a closing callback, which picks the
 * following step and hands it to GoOn, and GoOn runs it when the flow is idle. Every path that
 * stays in the game ends in LeadOn.
 */
#include "ads/AdvertisementWarningView.h"

#include "persistence/saving/SaveManager.h"
#include "settings/gates/AgeGateBuilder.h"
#include "settings/gates/PlayerAge.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(AdvertisementWarningView, m_NextSceneActionKey, m_SceneLoadingMode, m_DialogMessageKey)

namespace
{
PerRun<Event<>> s_OnDidPassAdWarningView;
}

Event<>& AdvertisementWarningView::OnDidPassAdWarningView() { return *s_OnDidPassAdWarningView; }

void AdvertisementWarningView::OnViewOpened()
{
    View::OnViewOpened();
    // The same view can be opened again; without the reset LeadOn would do nothing the second
    // time.
    m_HasLedOn = false;
    const eWarningViewAction action = AdvertisementHelper::GetWarningViewAction();
    // The warning question stands first, so it is asked even when the action is NONE; during a
    // display, asking counts as an attempt.
    if (!AdvertisementHelper::ShouldShowAdvertisementWarning() || action == eWarningViewAction::NONE)
        return LeadOn();
    if (action == eWarningViewAction::MESSAGE_BOX || action == eWarningViewAction::MESSAGE_BOX_AGE_GATE)
        return ShowAdvertisementMessageBox(action);
    // Here the action doesn't begin with a box. With the gate on for the country and the age
    // unknown, the gate comes first; with a known age below adulthood, only the box is shown.
    if (AdvertisementHelper::IsAdvertisementMixedAudienceGateEnabledByCountry() && !PlayerAge::IsKnown())
        return ShowAdvertisementAgeGate();
    if (AdvertisementHelper::IsUnderage())
        return ShowPlainMessageBox();
    LeadOn();
}

void AdvertisementWarningView::ShowAdvertisementMessageBox(eWarningViewAction viewAction)
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = m_DialogMessageKey;
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.m_TextSizeOverride = 32;
    // Confirming only sends CLOSE. The next step hangs on the closing of the box.
    dialog.Confirmed().Add(this, [] { FlowManager::Instance()->TriggerAction("CLOSE"); });
    dialog.Closed().Add(this,
                        [this, viewAction]
                        {
                            // The action comes from the caller, not from the configuration:
                            // ShowPlainMessageBox passes MESSAGE_BOX, so a box shown after the
                            // gate leads on and can't open the gate again.
                            const bool isAsking = viewAction == eWarningViewAction::MESSAGE_BOX_AGE_GATE && !PlayerAge::IsKnown();
                            Start(GoOn(isAsking ? &AdvertisementWarningView::ShowAdvertisementAgeGate : &AdvertisementWarningView::LeadOn));
                        });
    dialog.ShowDialog();
}

void AdvertisementWarningView::ShowAdvertisementAgeGate()
{
    const eWarningViewAction action = AdvertisementHelper::GetWarningViewAction();
    const bool hasMessage = NameOf(action).find("MESSAGE_BOX") != std::string_view::npos;
    AgeGateBuilder gate;
    gate.m_ChallengeType = AdvertisementHelper::GetChallengeType();
    gate.m_FlowAction = AdvertisementHelper::GetFlowAction();
    gate.m_FullScreenCloseButtonEnabled = AdvertisementHelper::FullScreenCloseButtonEnabled();
    gate.m_MaxAttempts = 1;
    gate.m_SaveBirthYear = true;
    gate.m_ShowResultMessage = false;
    gate.m_ShowLeavingAgeGate = false;
    // The title is left out only for the AGE challenge when the action's name contains
    // MESSAGE_BOX, as AGE_GATE_MESSAGE_BOX does.
    gate.m_ShowTitle = !(gate.m_ChallengeType == AgeGate::eChallengeType::AGE && hasMessage);
    gate.Closed().Add(this, &AdvertisementWarningView::OnAgeGateClosed);
    gate.ShowAgeGate();
}

void AdvertisementWarningView::OnAgeGateClosed(AgeGate::eResult result)
{
    const bool isPassed = result == AgeGate::eResult::SUCCESS;
    // A cancelled gate leaves the stored answer as it was; success stores true, any other result
    // false.
    if (result != AgeGate::eResult::CANCELLED)
        SaveManager::Instance()->Save(AdvertisementHelper::PASSED_AGEGATE_KEY, isPassed);
    // Cancelling isn't passing either, so it quits the game too where the configuration asks for
    // that.
    if (!isPassed && AdvertisementHelper::ShouldExitOnAgeGateFailure())
        return World::Current().Quit();
    const bool isAdult = PlayerAge::IsKnown() && !AdvertisementHelper::IsUnderage();
    // With AGE_GATE_MESSAGE_BOX, a passed gate and a player still under age, the box follows. An
    // adult goes straight on, and so does anyone after a failed gate.
    const bool isTold = isPassed && AdvertisementHelper::ShouldShowMessageBoxAfterAgeGate() && !isAdult;
    Start(GoOn(isTold ? &AdvertisementWarningView::ShowPlainMessageBox : &AdvertisementWarningView::LeadOn));
}

// The card that has just been answered is still on its way out.
Routine AdvertisementWarningView::GoOn(void (AdvertisementWarningView::*step)())
{
    co_yield Until([] { return !FlowManager::Instance()->IsBusy(); });
    (this->*step)();
}

void AdvertisementWarningView::LeadOn()
{
    if (!std::exchange(m_HasLedOn, true))
        TriggerNextSceneFlowAction();
}

void AdvertisementWarningView::TriggerNextSceneFlowAction()
{
    // Listeners hear of it before the flow is asked for the next screen.
    OnDidPassAdWarningView().Raise();
    FlowManager::Instance()->TriggerAction(m_NextSceneActionKey, {}, {}, m_SceneLoadingMode);
}
}
