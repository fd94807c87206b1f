/*
 * Fills a dialog from its parameters, keeps it in step with the network and sizes it to its texts.
 * Loading reads the callbacks first, then sets up buttons and content; opening and closing the
 * view call the matching callbacks. Sizing is separate: a check in each late frame compares the
 * shown texts with those last fitted, and a difference sets the widths of the answers and the card
 * before the card's height. Confirm and cancel only call back, while the close button triggers the
 * closing action itself.
 */
#include "ui/dialogs/DialogPromptView.h"

#include "device/HardwareManager.h"
#include "engine/canvas/CanvasLayout.h"
#include "engine/net/Network.h"
#include "engine/render/Screen.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/Navigation.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUITextContent.h"

namespace game
{
ENGINE_FIELDS(DialogPromptView, m_BackgroundButton, m_CancelButton, m_CloseButton, m_ConfirmButton, m_Message, m_Title, m_ScrollableMessage,
              m_Card, m_ButtonsContainer, m_MessageContainer, m_ScrollableMessageContainer, m_TitleContainer, m_Overlay,
              m_ShouldCloseOnFocusGain)

using Keys = DialogPromptView::FlowParameterKeys;

namespace
{
constexpr float CLOSE_SCALE_WHILE_UNREACHABLE = 1.25f;

void SetActive(const auto& part, bool isActive)
{
    if (part)
        part->Owner()->SetActive(isActive);
}
}

std::string DialogPromptView::ReadText(const Parameters& parameters, std::string_view key)
{
    std::string text = parameters.Get<std::string>(key, "");
    // The search goes on at the line break just put in, which can't match again, so the loop moves
    // forward and ends.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos;)
        text.replace(at, 2, "\n");
    return text;
}

// Empties the texts of the template. Later steps skip an empty button text or title, so the
// template's words would otherwise remain visible.
void DialogPromptView::OnCreate()
{
    Super::OnCreate();
    for (const Ref<PUIButton>& button : {m_CancelButton, m_ConfirmButton})
        if (button && button->GetText())
            button->GetText()->SetValue("");
    for (const Ref<PUIText>& text : {m_Message, m_Title})
        if (text)
            text->SetValue("");
}

void DialogPromptView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    const Value* const isLocalized = GetParameter(Keys::IS_LOCALIZED);
    m_IsLocalized = isLocalized && isLocalized->Get(false);
    ReadCallbacks();
    SetUpButtons();
    SetUpContent();
    if (Has(Keys::IS_INTERNET_ENABLED))
        Network::Changed().AddOnce(this, &DialogPromptView::OnReachabilityChanged);
}

// An absent key leaves its callback as it was. Each may be empty and is tested before it is
// called.
void DialogPromptView::ReadCallbacks()
{
    for (const auto& [callback, key] : {std::pair(&m_Cancelled, Keys::CANCELLED_ACTION), std::pair(&m_Closed, Keys::CLOSED_ACTION),
                                        std::pair(&m_Confirmed, Keys::CONFIRMED_ACTION), std::pair(&m_Opened, Keys::OPENED_ACTION)})
        if (const Value* const value = GetParameter(key))
            *callback = value->Get<Callback>({});
}

void DialogPromptView::Show(Ref<PUIText> text, const std::string& value) const
{
    if (!text)
        return;
    text->SetValue(value);
    // The value serves as the key too. An empty one is not passed on as a key.
    if (m_IsLocalized && !value.empty())
        text->SetLocalizationKey(value);
}

void DialogPromptView::ShowFitted(Ref<PUIText> text, const std::string& value) const
{
    Show(text, value);
    const int size = GetParameterValue<int>(Keys::TEXT_SIZE_OVERRIDE);
    // The builder's default of -1 gives 50 here, while an override of 40 gives 40.
    if (text && !HardwareManager::Instance()->IsTablet())
        text->SetLargestSize(size < 0 ? PHONE_TEXT_SIZE : size);
}

// Buttons

void DialogPromptView::SetUpButtons()
{
    if (m_BackgroundButton)
        m_BackgroundButton->SetEnabled(Has(Keys::IS_BACKGROUND_BUTTON_ENABLED));
    const auto more = GetParameterValue<std::map<std::string, Callback>>(Keys::DYNAMIC_BUTTONS);
    SetActive(m_ButtonsContainer, Has(Keys::IS_CANCEL_BUTTON_ENABLED) || Has(Keys::IS_CONFIRM_BUTTON_ENABLED) || !more.empty());
    // Must come before the confirm button is set up: the copies are made of it before SetUp hides
    // it or gives it a text and a handler. The map is sorted, so they are added in the order of
    // their texts.
    for (const auto& [text, action] : more)
        AddButton(text, action);
    SetUp(m_CancelButton, Keys::IS_CANCEL_BUTTON_ENABLED, Keys::NO_BUTTON, &DialogPromptView::OnCancelButtonReleased);
    SetUp(m_ConfirmButton, Keys::IS_CONFIRM_BUTTON_ENABLED, Keys::YES_BUTTON, &DialogPromptView::OnConfirmButtonReleased);
    SetUp(m_CloseButton, Keys::IS_CLOSE_BUTTON_ACTIVE, "", &DialogPromptView::OnCloseButtonReleased);
}

// A button that is not enabled is hidden and gets no handler. An enabled one without a text keeps
// what it shows.
void DialogPromptView::SetUp(Ref<PUIButton> button, const char* enabledKey, const char* textKey,
                             void (DialogPromptView::*handler)(Ref<IPUIButton>))
{
    SetActive(button, Has(enabledKey));
    if (!button || !Has(enabledKey))
        return;
    if (const std::string text = GetText(textKey); !text.empty())
        ShowFitted(button->GetText(), text);
    button->Released.AddOnce(this, handler);
}

// Each looks like the confirm button.
void DialogPromptView::AddButton(const std::string& text, const Callback& action)
{
    if (!m_ConfirmButton)
        return LogWarning("The dialog has no confirm button, so the button \"" + text + "\" can't look like it and is left out");
    const Ref<PUIButton> button = Instantiate(m_ConfirmButton, m_ConfirmButton->Owner()->Parent());
    button->Owner()->SetName(text + "Button");
    Show(button->GetText(), text);
    // Holds its own copy of the action, as the map it came from ends with SetUpButtons. The action
    // is called untested, so it must not be empty; DialogBuilder::AddButton drops such ones.
    button->Released.Add(this, [action](Ref<IPUIButton>) { action(); });
}

void DialogPromptView::OnCancelButtonReleased(Ref<IPUIButton>)
{
    if (m_Cancelled)
        m_Cancelled();
}

void DialogPromptView::OnConfirmButtonReleased(Ref<IPUIButton>)
{
    if (m_Confirmed)
        m_Confirmed();
}

void DialogPromptView::OnCloseButtonReleased(Ref<IPUIButton>)
{
    if (!FlowManager::IsInstanceNull())
        FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}

// Content

void DialogPromptView::SetUpContent()
{
    const std::string message = GetText(Keys::MESSAGE), story = GetText(Keys::SCROLLABLE_MESSAGE), title = GetText(Keys::TITLE);
    SetActive(m_MessageContainer, !message.empty());
    ShowFitted(m_Message, message);
    SetActive(m_ScrollableMessageContainer, !story.empty());
    // The translated words are set here, whereas Show hands the other texts their key.
    if (m_ScrollableMessage)
        m_ScrollableMessage->SetContent(m_IsLocalized ? GetLocalizedText(story, story) : story);
    SetActive(m_TitleContainer, !title.empty());
    if (!title.empty())
        ShowFitted(m_Title, title);

    for (const Ref<RectTransform>& content : GetParameterValue<std::vector<Ref<RectTransform>>>(Keys::DYNAMIC_CONTENT))
        if (content && m_MessageContainer)
            content->Owner()->AttachKeepingLocal(m_MessageContainer->Owner());
    // Once more, for what has just been added.
    SetStyle(m_Style);
    if (m_Overlay)
        m_Overlay->SetActive(Has(Keys::IS_OVERLAY_ENABLED));
}

void DialogPromptView::OnReachabilityChanged(bool isReachable)
{
    // Starts from the parameter and not from the shown text, so the notice doesn't pile up when
    // the internet goes several times, and is gone when it returns.
    std::string message = GetText(Keys::MESSAGE);
    if (m_IsLocalized)
        message = GetLocalizedText(message, message);
    if (!isReachable)
        message = GetLocalizedText(NO_INTERNET_POPUP_MSG_KEY, "There is no internet connection.") + "\n\n" + message;
    if (m_Message)
        m_Message->SetValue(message);
    // Only a confirm button that was given a text is locked.
    if (m_ConfirmButton && !GetText(Keys::YES_BUTTON).empty())
        m_ConfirmButton->SetInteractable(isReachable);
    if (m_CloseButton && Has(Keys::IS_CLOSE_BUTTON_ACTIVE))
        if (const Ref<Graphic> image = m_CloseButton->TargetGraphic())
        {
            const float scale = isReachable ? 1 : CLOSE_SCALE_WHILE_UNREACHABLE;
            image->Owner()->SetLocalScale({scale, scale, 1});
        }
}

// Sizes

// Texts change with the language and with the internet.
void DialogPromptView::OnLateFrame()
{
    // Gathering the texts each frame is the price for noticing changes from anywhere. Fit changes
    // sizes and fonts but no texts, so it doesn't set itself off again.
    if (std::string texts = ShownTexts(); m_Card && texts != m_FittedTexts)
    {
        m_FittedTexts = std::move(texts);
        Fit();
    }
}

std::string DialogPromptView::ShownTexts() const
{
    std::string texts;
    // The line break keeps the texts apart: "ab" and "c" must not read the same as "a" and "bc".
    for (const Ref<PUIText>& text : m_Card ? m_Card->Owner()->GetAllBelow<PUIText>() : std::vector<Ref<PUIText>>())
        texts += text->GetText() + '\n';
    return texts;
}

// Sets the width before the height, since the width decides how the message breaks into lines. An
// active story takes the largest height at once, and without an active message the height stays.
void DialogPromptView::Fit()
{
    // The key that closes it stands out above.
    constexpr float SMALLEST_HEIGHT = 440, LARGEST_HEIGHT = 640;
    std::vector<Ref<PUIButton>> buttons;
    if (m_ButtonsContainer)
        for (const Ref<PUIButton>& button : m_ButtonsContainer->Owner()->GetAllBelow<PUIButton>())
            if (button->GetText())
                buttons.push_back(button);
    FitAnswers(buttons);

    // The rows have their widths now, which tell how high the message would like to be.
    CanvasLayout::Rebuild(m_Card);
    if (m_ScrollableMessageContainer && m_ScrollableMessageContainer->Owner()->IsActive())
        return m_Card->SetSize({m_Card->Size().x, LARGEST_HEIGHT});
    if (!m_Message || !m_Message->Owner()->IsActive())
        return;
    const Rect room = m_Message->GetRect();
    sFontData font = m_Message->FontData();
    // Measures at the largest size with best fit off. Otherwise the letters could shrink into the
    // present room and no height would seem to be missing.
    font.m_FontSize = font.m_IsBestFit ? font.m_MaxSize : font.m_FontSize;
    font.m_IsBestFit = false;
    const float missing = TextLayout(m_Message->GetText(), font.In({room.width, INFINITY})).Size().y - room.height;
    // If the message needs 260 and has 200, a card of 440 grows to 500. If it needs only 100, the
    // sum is 340 and the card stays at 440.
    const float height = std::clamp(m_Card->Size().y + missing, SMALLEST_HEIGHT, LARGEST_HEIGHT);
    m_Card->SetSize({m_Card->Size().x, height});
}

// All answers have one size, and each stands in one line. The card becomes as wide as they need.
void DialogPromptView::FitAnswers(const std::vector<Ref<PUIButton>>& buttons)
{
    constexpr float SMALLEST_BUTTON = 270, GAP = 36, EDGES = 96, SMALLEST_CARD = 760, LARGEST_CARD = 1160;
    // Beside the card, for the key that closes it.
    constexpr float ASIDE = 40;
    if (buttons.empty())
        return;
    // Of the widest text, at the largest size.
    float width = 0;
    const Ref<PUIText> first = buttons.front()->GetText();
    sFontData font = first->FontData();
    // Remembered from the first fit, because the fonts are overwritten below. Reading them again
    // would start from letters that may have been shrunk already.
    if (m_AnswerSize == 0)
        m_AnswerSize = font.m_IsBestFit ? font.m_MaxSize : font.m_FontSize;
    font.m_IsBestFit = false;
    font.m_FontSize = m_AnswerSize;
    // The extra 1 leaves a little room and keeps the width above zero for the division below.
    for (const Ref<PUIButton>& button : buttons)
        width = std::max(width, TextLayout(button->GetText()->GetText(), font.In({INFINITY, INFINITY})).Size().x + 1);

    const auto count = float(buttons.size());
    const float largest = std::min(LARGEST_CARD, float(Screen::Width()) - 2 * ASIDE);
    // What the text's rectangle leaves free in its button, and the width left for one text. With
    // two buttons, a largest card of 1160 and 40 around the text, room is (1160 - 96 - 36) / 2 -
    // 40 = 474.
    const float around = -first->GetRectTransform()->SizeDelta().x, room = (largest - EDGES - GAP * (count - 1)) / count - around;
    // With a room of 474, a text 600 wide gives 0.79, and letters of 50 become 39. A text 200 wide
    // stays at 1, as letters are never enlarged.
    const float scale = std::min(1.0f, room / width);
    font.m_FontSize = std::max(int(float(m_AnswerSize) * scale), 1);
    font.m_HorizontalOverflow = eHorizontalOverflow::OVERFLOW;
    // The smallest width yields when many share the card: five buttons in 1160 get (1160 - 96 -
    // 144) / 5 = 184 each, not 270.
    const float size = std::max(width * scale + around, std::min(SMALLEST_BUTTON, room + around));
    for (const Ref<PUIButton>& button : buttons)
    {
        sFontData own = font;
        // Size and overflow are common to all, but each text keeps its own typeface.
        own.m_Font = button->GetText()->FontData().m_Font;
        button->GetText()->SetFontData(own);
        const Ref<RectTransform> rect = button->GetRectTransform();
        rect->SetSize({size, rect->Size().y});
    }
    // Two buttons of 270 need 540 + 36 + 96 = 672, so the card takes its smallest width, 760.
    m_Card->SetSize({std::max(SMALLEST_CARD, size * count + GAP * (count - 1) + EDGES), m_Card->Size().y});
}

// Steps

void DialogPromptView::OnViewOpened()
{
    Super::OnViewOpened();
    // The links are made a frame later, so m_Opened runs before they exist.
    Start(LinkButtons());
    if (m_Opened)
        m_Opened();
}

// For arrow keys, once all buttons have their places.
Routine DialogPromptView::LinkButtons()
{
    co_yield NextFrame();
    if (const Ref<NavigationLayout> layout = Get<NavigationLayout>())
        layout->UpdateNavigationLinks();
}

void DialogPromptView::OnFocusGain()
{
    Super::OnFocusGain();
    if (m_ShouldCloseOnFocusGain && FlowManager::Instance()->LastActiveViewKey != FromViewKey())
        FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}

// Stops listening before m_Closed is called, so its handler meets a view that no longer follows
// the network.
void DialogPromptView::OnViewClosed()
{
    Super::OnViewClosed();
    Network::Changed().Remove(this, &DialogPromptView::OnReachabilityChanged);
    if (m_Closed)
        m_Closed();
}

// A new full screen takes a whole stack of screens away without their closing steps.
void DialogPromptView::OnDestroy()
{
    // Covers the way out that skips OnViewClosed. m_Closed is not called here.
    Network::Changed().Remove(this, &DialogPromptView::OnReachabilityChanged);
    Super::OnDestroy();
}
}
