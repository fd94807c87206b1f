#include "platform/NativeListener.h"

#include "app/dialogs/DialogBuilder.h"
#include "app/flow/FlowManager.h"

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
