/*
 * Asks the player to confirm a reset and runs the handler's actions only after a yes; cancelling
 * just closes the dialog.
 */
#include "settings/ResetHandler.h"

#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
void ResetHandler::ShowConfirmationPrompt() const
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = "RESET_ALL_CONFIRM_MSG";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.m_CancelButtonText = "CANCEL_BUTTON_MSG";
    dialog.Cancelled().Add(flow, [flow] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); });
    // It begins when the card has gone.
    const auto reset = [self = shared_from_this()] { self->InvokeActions(); };
    // Through reset the dialog shares ownership of the handler, which must therefore already
    // belong to a shared_ptr.
    dialog.Confirmed().Add(flow, [flow, reset] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE, {}, reset); });
    dialog.ShowDialog();
}
}
