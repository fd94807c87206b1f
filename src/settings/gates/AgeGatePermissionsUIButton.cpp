/*
 * Puts the question for a permission before what a button does. Both callbacks pass through
 * AskFor, which hands the action of the chosen one to PermissionsAgeGateBuilder.
 */
#include "settings/gates/AgeGatePermissionsUIButton.h"

#include "settings/gates/PermissionsAgeGateBuilder.h"

namespace game
{
ENGINE_FIELDS(AgeGatePermissionsUIButton, m_PermissionType, m_MethodToActivateAgeGate, m_ActiveForGoogle)

void AgeGatePermissionsUIButton::OnButtonFire() { AskFor(eCallback::ON_BUTTON_FIRE, &AgeGatePermissionsUIButton::Fire); }
void AgeGatePermissionsUIButton::OnButtonUp() { AskFor(eCallback::ON_BUTTON_UP, &AgeGatePermissionsUIButton::Release); }

void AgeGatePermissionsUIButton::AskFor(eCallback step, void (AgeGatePermissionsUIButton::*go)())
{
    // With the gate switched off, or at the other callback, the button acts at once.
    if (!m_ActiveForGoogle || step != m_MethodToActivateAgeGate)
        return (this->*go)();
    PermissionsAgeGateBuilder(Bind(this, go), {}, m_PermissionType).TryGetPermissions();
}
}
