/*
 * Joins the two close buttons of an older gate into one close event, and shows, hides or enables
 * the parts around the question. It listens to the buttons while the component is enabled. A part
 * that is null is skipped.
 */
#include "settings/gates/legacy/LegacyAgeGateViewUI.h"

namespace game
{
ENGINE_FIELDS(LegacyAgeGateViewUI)

void LegacyAgeGateViewUI::SetParts(Ref<UIButton> close, Ref<UIButton> fullScreenClose, Ref<SceneObject> leavingNote)
{
    // Lets go of the old buttons while the fields still hold them; after the assignments they
    // could no longer be reached from here.
    OnDisable();
    m_CloseButton = close;
    m_FullScreenCloseButton = fullScreenClose;
    m_LeavingAppDisclaimerText = leavingNote;
    // On a disabled component the new buttons are only stored; OnEnable subscribes to them later.
    if (IsActiveAndEnabled())
        OnEnable();
}

void LegacyAgeGateViewUI::OnEnable()
{
    for (const Ref<UIButton>& button : {m_CloseButton, m_FullScreenCloseButton})
        if (button)
            button->ButtonFiredResponse.AddOnce(this, &LegacyAgeGateViewUI::OnCloseButtonReleased);
}

void LegacyAgeGateViewUI::OnDisable()
{
    for (const Ref<UIButton>& button : {m_CloseButton, m_FullScreenCloseButton})
        if (button)
            button->ButtonFiredResponse.Remove(this, &LegacyAgeGateViewUI::OnCloseButtonReleased);
}

void LegacyAgeGateViewUI::SetShowCloseButton(bool isShown)
{
    if (m_CloseButton)
        m_CloseButton->Owner()->SetActive(isShown);
}

void LegacyAgeGateViewUI::SetShowLeavingAppDisclaimer(bool isShown)
{
    if (m_LeavingAppDisclaimerText)
        m_LeavingAppDisclaimerText->SetActive(isShown);
}

void LegacyAgeGateViewUI::SetFullScreenCloseButtonEnabled(bool isEnabled)
{
    if (m_FullScreenCloseButton)
        m_FullScreenCloseButton->SetEnabled(isEnabled);
}
}
