#pragma once

#include "settings/gates/IAgeGateViewUI.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// What else stands around the older gates: the ways back, and where the way leads.
class LegacyAgeGateViewUI : public Component, public IAgeGateViewUI
{
    ENGINE_CLASS(LegacyAgeGateViewUI, Component)

public:
    // Each may be none.
    void SetParts(Ref<UIButton> close, Ref<UIButton> fullScreenClose, Ref<SceneObject> leavingNote);

    void SetShowChallengeMessage(bool) override {}
    void SetShowTitle(bool) override {}
    void SetShowCloseButton(bool isShown) override;
    void SetShowLeavingAppDisclaimer(bool isShown) override;
    void SetFullScreenCloseButtonEnabled(bool isEnabled) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnCloseButtonReleased() { CloseButtonAction.Raise(); }

    Ref<UIButton> m_CloseButton, m_FullScreenCloseButton;
    Ref<SceneObject> m_LeavingAppDisclaimerText;
};
}
