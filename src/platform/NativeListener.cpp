#include "platform/NativeListener.h"

#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(NativeListener)

void NativeListener::BuildDialogBox(const std::string& confirmationButtonText, const std::string& message)
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_ConfirmButtonText = confirmationButtonText;
    dialog.m_MessageText = message;
    dialog.CloseOnConfirm();
    dialog.ShowDialog();
}

void NativeListener::TriggerFlowAction(const std::string& action, const Parameters& parameters)
{
    FlowManager::Instance()->TriggerAction(action, parameters);
}
}
