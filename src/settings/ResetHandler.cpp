#include "settings/ResetHandler.h"

#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
void ResetHandler::ShowConfirmationPrompt() const { Ask("RESET_ALL_CONFIRM_MSG", &ResetHandler::AskAgain); }

void ResetHandler::AskAgain() const { Ask("RESET_ALL_LAST_MSG", &ResetHandler::InvokeActions); }

void ResetHandler::Ask(const char* messageKey, void (ResetHandler::*next)() const) const
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = messageKey;
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.m_CancelButtonText = "CANCEL_BUTTON_MSG";
    dialog.Cancelled().Add(flow, [flow] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); });
    // The next one comes when this one has gone.
    const auto goOn = [self = shared_from_this(), next] { ((*self).*next)(); };
    dialog.Confirmed().Add(flow, [flow, goOn] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE, {}, goOn); });
    dialog.ShowDialog();
}
}
