#pragma once

#include "settings/gates/AgeGateKeypad.h"
#include "settings/gates/IAgeGateViewUI.h"

namespace engine
{
class AudioClip;
class Image;
}

namespace game
{
class ExitGateTitleText;

// What belongs to an app that the way leads to. Both may be none; the mask cuts the picture to its shape.
struct sAppPicture
{
    Held<Texture> m_Picture, m_Mask;
};
// As a request for a gate names them.
sAppPicture AppPicture(const Parameters& challengeParameters);

// The card of a gate. Each kind of question shows its own keys on it; the rest of the card follows.
class AgeGateViewUI : public Component, public IAgeGateViewUI
{
    ENGINE_CLASS(AgeGateViewUI, Component)

public:
    enum class eKeys
    {
        DIGITS,
        SHAPES,
        SHIRTS,
    };

    void SetShowChallengeMessage(bool isShown) override;
    void SetShowCloseButton(bool isShown) override;
    void SetShowLeavingAppDisclaimer(bool isShown) override;
    void SetShowTitle(bool isShown) override;
    void SetFullScreenCloseButtonEnabled(bool isEnabled) override;

    // Everything else is as its template has it then.
    void ShowKeys(eKeys keys);
    void MakeCardLow();
    // None leaves its place to the texts.
    void ShowAppImage(const sAppPicture& app);
    void SetShowExitGateESRBLogo(bool isShown);
    // The card shakes its head.
    void DoFailFeedback();

    Ref<AgeGateKeypad> Keypad() const { return m_Keypad; }
    Ref<ExitGateTitleText> ExitGateTitle() const { return m_ExitGateTitleText; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnCloseButtonReleased(Ref<IPUIButton>) { CloseButtonAction.Raise(); }
    void UpdateNotes();

    Ref<AgeGateKeypad> m_Keypad;
    // The ways back: a key, all around the card, and what stands in place of the key when the way leads out of the game.
    Ref<PUIButton> m_CloseButton, m_FullScreenCloseButton, m_ExitGateBackButton;
    // Its parent is shown or hidden.
    Ref<PUIText> m_LeavingAppDisclaimerText;
    Ref<SceneObject> m_ChallengeMessage, m_TitleText;
    // Of the digits alone.
    Ref<SceneObject> m_ChallengePromptText, m_UserInputField, m_InputLayout;
    Ref<SceneObject> m_KeypadNumbers, m_KeypadShapes, m_KeypadTShirt;
    Ref<ExitGateTitleText> m_ExitGateTitleText;
    Ref<Image> m_AppImage;
    Ref<SceneObject> m_ExitGateESRBLogo;
    Ref<RectTransform> m_Background;
    Ref<AudioClip> m_ExitGateFailSFX;

    eKeys m_Keys = eKeys::DIGITS;
    bool m_ShowCloseButton = true, m_ShowChallengeMessage = true, m_ShowLeavingAppDisclaimer = true;
    Vector2 m_AnchorMin, m_AnchorMax;
};
}
