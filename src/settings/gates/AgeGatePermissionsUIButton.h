#pragma once

#include "platform/Permissions.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// A key that needs the camera or the photos. The first time a grown-up has to pass a gate.
class AgeGatePermissionsUIButton : public UIButton
{
    ENGINE_CLASS(AgeGatePermissionsUIButton, UIButton)

public:
    // The step of the press that has to wait for it.
    enum class eCallback
    {
        ON_BUTTON_FIRE,
        ON_BUTTON_UP,
    };

    void OnButtonFire() override;
    void OnButtonUp() override;

private:
    void AskFor(eCallback step, void (AgeGatePermissionsUIButton::*go)());
    void Fire() { Super::OnButtonFire(); }
    void Release() { Super::OnButtonUp(); }

    Permissions::eMediaType m_PermissionType = Permissions::eMediaType::CAMERA;
    eCallback m_MethodToActivateAgeGate = eCallback::ON_BUTTON_FIRE;
    // Without it the key is one like any other.
    bool m_ActiveForGoogle = false;
};
}
