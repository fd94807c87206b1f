/*
 * Shows and hides the parts of a gate's card. ShowKeys sets the card up for one kind of question
 * and resets what an earlier one changed, so MakeCardLow, ShowAppImage and the logo have to come
 * after it. What a request wants shown is kept in flags, because the kind of keys also decides
 * whether there is room. The buttons for going back all raise the same CloseButtonAction.
 */
#include "settings/gates/AgeGateViewUI.h"

#include "audio/PlaySound.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Image.h"
#include "engine/tween/Motions.h"
#include "settings/gates/ExitGateTitleText.h"
#include "ui/toolkit/CanvasElementEvents.h"

namespace game
{
ENGINE_FIELDS(AgeGateViewUI, m_Keypad, m_CloseButton, m_FullScreenCloseButton, m_ExitGateBackButton, m_LeavingAppDisclaimerText,
              m_ChallengeMessage, m_TitleText, m_ChallengePromptText, m_UserInputField, m_InputLayout, m_KeypadNumbers, m_KeypadShapes,
              m_KeypadTShirt, m_ExitGateTitleText, m_AppImage, m_ExitGateESRBLogo, m_Background, m_ExitGateFailSFX)

namespace
{
// Of the height of the screen.
constexpr float LOW_BOTTOM = 0.16f, LOW_TOP = 0.84f;

// A card may lack a part; it is then passed over.
void SetActive(Ref<SceneObject> part, bool isActive)
{
    if (part)
        part->SetActive(isActive);
}
// For a component, the whole scene object that it sits on is switched.
template <class T>
void SetActive(Ref<T> part, bool isActive)
{
    if (part)
        part->Owner()->SetActive(isActive);
}
}

sAppPicture AppPicture(const Parameters& challengeParameters)
{
    return {challengeParameters.Get("IMAGE_SHAPE_GATE", Ref<Texture>()), challengeParameters.Get("MASK_SHAPE_GATE", Ref<Texture>())};
}

void AgeGateViewUI::OnCreate()
{
    // Taken before MakeCardLow can move them; ShowKeys puts the card back to these.
    if (m_Background)
    {
        m_AnchorMin = m_Background->AnchorMin();
        m_AnchorMax = m_Background->AnchorMax();
    }
}

void AgeGateViewUI::OnEnable()
{
    // AddOnce here and Remove in OnDisable keep it to one call for each tap, however often the
    // card is switched on and off.
    for (const Ref<PUIButton>& button : {m_CloseButton, m_ExitGateBackButton, m_FullScreenCloseButton})
        if (button)
            button->Released.AddOnce(this, &AgeGateViewUI::OnCloseButtonReleased);
}

void AgeGateViewUI::OnDisable()
{
    for (const Ref<PUIButton>& button : {m_CloseButton, m_ExitGateBackButton, m_FullScreenCloseButton})
        if (button)
            button->Released.Remove(this, &AgeGateViewUI::OnCloseButtonReleased);
}

// What a request asks for

void AgeGateViewUI::SetShowChallengeMessage(bool isShown)
{
    m_ShowChallengeMessage = isShown;
    UpdateNotes();
}

void AgeGateViewUI::SetShowTitle(bool isShown) { SetActive(m_TitleText, isShown); }

// The wish is stored as well as carried out, since ShowKeys works out this button anew for each
// kind of keys.
void AgeGateViewUI::SetShowCloseButton(bool isShown) { SetActive(m_CloseButton, m_ShowCloseButton = isShown); }

void AgeGateViewUI::SetShowLeavingAppDisclaimer(bool isShown)
{
    m_ShowLeavingAppDisclaimer = isShown;
    UpdateNotes();
}

// There is room for one of them, and for none below the shirts. Where the way leads is the more important.
void AgeGateViewUI::UpdateNotes()
{
    const bool hasRoom = m_Keys != eKeys::SHIRTS;
    if (m_LeavingAppDisclaimerText)
        SetActive(m_LeavingAppDisclaimerText->Owner()->Parent(), m_ShowLeavingAppDisclaimer && hasRoom);
    // With both wishes true, as they are at first, the digits show the disclaimer and hide this
    // message. It appears once the disclaimer is not wanted.
    SetActive(m_ChallengeMessage, m_ShowChallengeMessage && !m_ShowLeavingAppDisclaimer && hasRoom);
}

void AgeGateViewUI::SetFullScreenCloseButtonEnabled(bool isEnabled)
{
    if (m_FullScreenCloseButton)
        m_FullScreenCloseButton->SetEnabled(isEnabled);
}

// What a question asks for

void AgeGateViewUI::ShowKeys(eKeys keys)
{
    for (const Ref<SceneObject>& part : {m_ChallengePromptText, m_UserInputField, m_InputLayout, m_KeypadNumbers})
        SetActive(part, keys == eKeys::DIGITS);
    SetActive(m_KeypadShapes, keys == eKeys::SHAPES);
    SetActive(m_KeypadTShirt, keys == eKeys::SHIRTS);
    // With the shirts, the other back button stands in for this one, even if the request wants a
    // close button.
    SetActive(m_CloseButton, m_ShowCloseButton && keys != eKeys::SHIRTS);
    SetActive(m_ExitGateBackButton, keys == eKeys::SHIRTS);
    SetActive(m_ExitGateTitleText, false);
    SetActive(m_AppImage, false);
    SetActive(m_ExitGateESRBLogo, false);
    // UpdateNotes reads m_Keys, so it must be set first.
    m_Keys = keys;
    UpdateNotes();
    if (m_Background)
        m_Background->SetAnchors(m_AnchorMin, m_AnchorMax);
    // Arrow keys find new ways.
    if (const Ref<CanvasElementEvents> events = Get<CanvasElementEvents>())
        events->ForceRebuild();
}

void AgeGateViewUI::MakeCardLow()
{
    // Only the height changes: the card spans 0.84 - 0.16 = 0.68 of it, while left and right stay
    // as they were.
    if (m_Background)
        m_Background->SetAnchors({m_AnchorMin.x, LOW_BOTTOM}, {m_AnchorMax.x, LOW_TOP});
}

void AgeGateViewUI::ShowAppImage(const sAppPicture& app)
{
    // Without a picture the image stays hidden, as ShowKeys left it.
    if (!m_AppImage || !app.m_Picture)
        return;
    m_AppImage->SetSprite({.m_Texture = app.m_Picture});
    // Without a mask the image keeps the material it has.
    if (app.m_Mask)
    {
        const Held<Material> masked = Material::Make("Unlit/Masked");
        masked->SetTexture("_SrcTex", app.m_Mask);
        m_AppImage->SetMaterial(masked);
    }
    // Shown last, when picture and mask are both in place.
    SetActive(m_AppImage, true);
}

void AgeGateViewUI::SetShowExitGateESRBLogo(bool isShown) { SetActive(m_ExitGateESRBLogo, isShown); }

void AgeGateViewUI::DoFailFeedback()
{
    PunchMove(Owner(), {30, 0, 0}, 0.7f, 10, 0.3f);
    PlaySound(m_ExitGateFailSFX);
}
}
