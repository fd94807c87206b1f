/*
 * Runs one callback at once when the network is reachable, or else shows a dialog and returns
 * false before the other callback is due.
 */
#include "ui/dialogs/NetworkReachabilityDialog.h"

#include "engine/net/Network.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
bool NetworkReachabilityDialog::IsNetworkReachable() { return Network::IsReachable(); }

bool NetworkReachabilityDialog::EvaluateConnectivity(const Callback& onNetworkReachable, const Callback& onNetworkUnreachable)
{
    if (!IsNetworkReachable())
    {
        ShowNetworkUnreachable(onNetworkUnreachable);
        return false;
    }
    if (onNetworkReachable)
        onNetworkReachable();
    return true;
}

void NetworkReachabilityDialog::ShowNetworkUnreachable(const Callback& onClosed)
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_TitleText = "NO_INTERNET2_POPUP_MSG";
    dialog.m_MessageText = "NO_INTERNET2_POPUP_MSG_2";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    // Needed because the confirm button by itself only calls its handlers and would leave the
    // dialog open.
    dialog.CloseOnConfirm();
    // The handler keeps a copy of the callback, since the caller's may be gone by the time the
    // dialog closes.
    if (onClosed)
        dialog.Closed().Add(FlowManager::Instance(), [onClosed] { onClosed(); });
    dialog.ShowDialog();
}
}
