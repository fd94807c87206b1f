#pragma once

#include "engine/canvas/RectTransform.h"
#include "ui/dialogs/PUIView.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
class PUIButton;
class PUIText;
class PUITextContent;

// The app's message box. A DialogBuilder says what is in it. Any part of its template may be missing.
class DialogPromptView : public PUIView
{
    ENGINE_CLASS(DialogPromptView, PUIView)

public:
    using Callback = std::function<void()>;

    static constexpr const char* NO_INTERNET_POPUP_MSG_KEY = "NO_INTERNET_POPUP_MSG";
    // On a tablet the texts are as large as the template has them.
    static constexpr int PHONE_TEXT_SIZE = 50;

    struct FlowParameterKeys
    {
        static constexpr const char *DYNAMIC_BUTTONS = "DYNAMIC_BUTTONS", *DYNAMIC_CONTENT = "DYNAMIC_CONTENT",
                                    *IS_BACKGROUND_BUTTON_ENABLED = "IS_BACKGROUND_BUTTON_ENABLED",
                                    *IS_OVERLAY_ENABLED = "IS_OVERLAY_ENABLED", *IS_LOCALIZED = "IS_LOCALIZED",
                                    *IS_CLOSE_BUTTON_ACTIVE = "IS_CLOSE_BUTTON_ACTIVE", *IS_INTERNET_ENABLED = "IS_INTERNET_ENABLED",
                                    *IS_CONFIRM_BUTTON_ENABLED = "IS_CONFIRM_BUTTON_ENABLED",
                                    *IS_CANCEL_BUTTON_ENABLED = "IS_CANCEL_BUTTON_ENABLED";
        static constexpr const char *CANCELLED_ACTION = "CANCELLED_ACTION", *CLOSED_ACTION = "CLOSED_ACTION",
                                    *CONFIRMED_ACTION = "CONFIRMED_ACTION", *OPENED_ACTION = "OPENED_ACTION";
        static constexpr const char *NO_BUTTON = "NO_BUTTON", *YES_BUTTON = "YES_BUTTON", *MESSAGE = "MESSAGE",
                                    *SCROLLABLE_MESSAGE = "SCROLLABLE_MESSAGE", *TITLE = "TITLE",
                                    *TEXT_SIZE_OVERRIDE = "TEXT_SIZE_OVERRIDE";
    };

    // With the two characters \n as a line break. Empty when it is absent or no text.
    static std::string ReadText(const Parameters& parameters, std::string_view key);

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;
    void OnViewOpened() override;
    void OnFocusGain() override;
    void OnViewClosed() override;

    virtual void OnCloseButtonReleased(Ref<IPUIButton> button);

private:
    void OnCancelButtonReleased(Ref<IPUIButton> button);
    void OnConfirmButtonReleased(Ref<IPUIButton> button);
    void OnReachabilityChanged(bool isReachable);

    bool Has(std::string_view key) const { return GetParameterValue<bool>(key); }
    std::string GetText(std::string_view key) const { return ReadText(LatestParameters(), key); }
    void Show(Ref<PUIText> text, const std::string& value) const;
    void ShowFitted(Ref<PUIText> text, const std::string& value) const;
    void ReadCallbacks();
    void SetUpButtons();
    void SetUp(Ref<PUIButton> button, const char* enabledKey, const char* textKey, void (DialogPromptView::*handler)(Ref<IPUIButton>));
    void AddButton(const std::string& text, const Callback& action);
    void SetUpContent();
    void Fit();
    void FitAnswers(const std::vector<Ref<PUIButton>>& buttons);
    // Of everything that is shown.
    std::string ShownTexts() const;
    Routine LinkButtons();

    Ref<PUIButton> m_BackgroundButton, m_CancelButton, m_CloseButton, m_ConfirmButton;
    Ref<PUIText> m_Message, m_Title;
    Ref<PUITextContent> m_ScrollableMessage;
    // What all lies on. It grows with its texts.
    Ref<RectTransform> m_Card;
    Ref<RectTransform> m_ButtonsContainer, m_MessageContainer, m_ScrollableMessageContainer, m_TitleContainer;
    Ref<SceneObject> m_Overlay;
    // When it is uncovered although the player has come from elsewhere, nobody waits for its answer any more.
    bool m_ShouldCloseOnFocusGain = true;

    Callback m_Cancelled, m_Closed, m_Confirmed, m_Opened;
    bool m_IsLocalized = false;
    // For which everything has its size.
    std::string m_FittedTexts;
    // The largest letters of the answers.
    int m_AnswerSize = 0;
};
}
