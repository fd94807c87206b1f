#pragma once

#include "settings/gates/AgeGate.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// The settings' key in the menu. A grown-up has to pass a gate first, unless the settings say otherwise.
class InfoMenuButton : public UIButton
{
    ENGINE_CLASS(InfoMenuButton, UIButton)

public:
    void OnButtonFire() override;

    // It rests while the panel with other apps lies open.
    void OnMoreAppsTapped() { m_IsMoreAppsNotOpened = false; }
    void OnMoreAppsClosed() { m_IsMoreAppsNotOpened = true; }

private:
    void ShowAgeGate();
    void GoOn();

    std::string m_ActionKey;
    AgeGate::eChallengeType m_AgeGateChallengeType = AgeGate::eChallengeType::DEFAULT;
    bool m_ShowLeavingAgeGate = true;
    bool m_IsMoreAppsNotOpened = true;
};
}
