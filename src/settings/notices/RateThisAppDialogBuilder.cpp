/*
 * Asks for a rating in a dialog and carries a yes on to the store, through an age gate if the
 * builder wants one. Failing the gate only closes the question, while passing it rates the game
 * and then closes the question.
 */
#include "settings/notices/RateThisAppDialogBuilder.h"

#include "settings/gates/AgeGateBuilder.h"
#include "settings/notices/RateThisAppManager.h"
#include "settings/notices/RateThisAppPromptStars.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
namespace
{
// Only the question itself: it may have gone meanwhile.
void CloseView()
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    if (const auto node = flow->CurrentViewNode(); node && node->Key == "DIALOG_PROMPT")
        flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}

void RateApp()
{
    // The manager may be gone by the time parents answer.
    if (RateThisAppManager::IsInstanceNull())
        return;
    RateThisAppManager::Instance()->HandleRateItPressed();
    CloseView();
}
}

void RateThisAppDialogBuilder::Show() const
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_IsInternetEnabled = true;
    dialog.m_TitleText = "RATE_APP_BTN";
    dialog.m_MessageText = "RATE_THIS_APP_MSG";
    dialog.m_ConfirmButtonText = "RATE_THIS_APP_YES";
    dialog.m_FlowParameters[RateThisAppPromptStars::IS_SHOWN] = true;
    // Parents answer after Show has returned, when the builder may have ended, so the handlers
    // hold values of their own and not the builder.
    dialog.Confirmed().Add(flow, [useAgeGate = m_UseAgeGate, attempts = m_MaxAgeGateAttempts]
                           { useAgeGate ? ShowAgeGate(attempts) : RateApp(); });
    dialog.Closed().Add(flow, [closed = m_Closed] { closed.Raise(); });
    dialog.ShowDialog();
}

void RateThisAppDialogBuilder::ShowAgeGate(int attempts)
{
    AgeGateBuilder gate;
    gate.m_MaxAttempts = attempts;
    gate.Failed().Add(FlowManager::Instance(), CloseView);
    gate.Succeeded().Add(FlowManager::Instance(), RateApp);
    gate.ShowAgeGate();
}
}
