#pragma once

#include "engine/canvas/RectTransform.h"
#include "ui/toolkit/PUIStyleResource.h"

namespace game
{
// Asks the player something, over the present screen:
//
//     DialogBuilder dialog;
//     dialog.m_IsLocalized = true;
//     dialog.m_MessageText = "QUIT_CONFIRMATION_MESSAGE";
//     dialog.m_ConfirmButtonText = "YES_BUTTON_MSG";
//     dialog.Confirmed().Add(this, &Game::Leave);
//     dialog.ShowDialog();
//
// Neither button closes it: a handler that should triggers "CLOSE", or CloseOnConfirm adds one. The handlers live as long as the
// dialog does.
class DialogBuilder
{
public:
    using Callback = std::function<void()>;

    Ref<PUIStyleResource> m_Style;
    bool m_IsBackgroundButtonEnabled = true;
    bool m_IsOverlayEnabled = true;
    bool m_IsCloseButtonActive = true;
    // The texts are keys, and follow the language while the dialog is open.
    bool m_IsLocalized = false;
    // The dialog says when the internet is gone, and can't be confirmed meanwhile.
    bool m_IsInternetEnabled = false;
    std::string m_TitleText, m_MessageText, m_ScrollMessageText, m_ConfirmButtonText, m_CancelButtonText;
    // The largest on phones, as which no Screen counts; below 0 the view's own.
    int m_TextSizeOverride = -1;
    // Opens the dialog.
    std::string m_FlowAction = "GO_TO_DIALOG_PROMPT";
    // In place of what the builder says itself.
    Parameters m_FlowParameters;

    Event<>& Cancelled() { return m_Events->m_Cancelled; }
    Event<>& Closed() { return m_Events->m_Closed; }
    Event<>& Confirmed() { return m_Events->m_Confirmed; }
    Event<>& Opened() { return m_Events->m_Opened; }
    void CloseOnConfirm();

    // More buttons. The first of a text stays.
    void AddButton(const std::string& text, Callback action);
    void AddContent(Ref<RectTransform> content);

    Parameters BuildParameters() const;
    void ShowDialog() const;

private:
    struct sEvents
    {
        Event<> m_Cancelled, m_Closed, m_Confirmed, m_Opened;
    };
    Callback Relay(Event<> sEvents::* event) const;

    std::shared_ptr<sEvents> m_Events = std::make_shared<sEvents>();
    std::map<std::string, Callback> m_DynamicButtons;
    std::vector<Ref<RectTransform>> m_DynamicContent;
};
}
