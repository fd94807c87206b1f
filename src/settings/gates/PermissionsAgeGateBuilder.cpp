/*
 * Decides from the device's permission status whether to show a gate, say that access is
 * forbidden, or go straight on. The two callbacks given at construction are handed to the gate,
 * which calls one of them later.
 */
#include "settings/gates/PermissionsAgeGateBuilder.h"

#include "settings/gates/AgeGateBuilder.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
namespace
{
const char* NoteFor(Permissions::eMediaType permission)
{
    // Any other kind of media gets an empty note.
    return permission == Permissions::eMediaType::CAMERA  ? "CAMERA_RESTRICTION_TEXT"
           : permission == Permissions::eMediaType::PHOTO ? "PHOTOS_RESTRICTION_TEXT_ANDROID"
                                                          : "";
}

void SayThatItIsForbidden()
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = "PERMISSION_DENIED_POPUP_TITLE";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.Confirmed().Add(flow, [flow] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); });
    dialog.ShowDialog();
}
}

void PermissionsAgeGateBuilder::TryGetPermissions() const
{
    switch (Permissions::GetDeviceStatus(m_Permission))
    {
    case Permissions::eStatusType::UNKNOWN:
        return ShowAgeGate();
    case Permissions::eStatusType::RESTRICTED:
        return SayThatItIsForbidden();
    default:
        // Each status apart from unknown and restricted ends here, without a gate.
        if (m_OnAgeGateSuccess)
            m_OnAgeGateSuccess();
    }
}

void PermissionsAgeGateBuilder::ShowAgeGate() const
{
    AgeGateBuilder gate;
    gate.m_NoteMessage = NoteFor(m_Permission);
    // Only callbacks that are set are added, since calling an empty std::function throws.
    if (m_OnAgeGateSuccess)
        gate.Succeeded().Add(FlowManager::Instance(), m_OnAgeGateSuccess);
    if (m_OnAgeGateFailure)
        gate.Failed().Add(FlowManager::Instance(), m_OnAgeGateFailure);
    gate.ShowAgeGate();
}
}
