/*
 * Gathers what a dialog shall show and hands it, as parameters of a flow action, to the view that
 * opens. The handlers sit in a shared block of events, and the parameters carry small callbacks
 * that raise them. Whether the confirm and cancel buttons appear is decided when the parameters
 * are built, so handlers and texts belong in place before ShowDialog.
 */
#include "ui/dialogs/DialogBuilder.h"

#include "ui/dialogs/DialogPromptView.h"
#include "ui/flow/FlowManager.h"

namespace game
{
// The handler alone makes the confirm button appear, even without a text, because BuildParameters
// looks for either.
void DialogBuilder::CloseOnConfirm()
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    Confirmed().Add(flow, [flow] { flow->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); });
}

void DialogBuilder::AddButton(const std::string& text, Callback action)
{
    if (action && !text.empty())
        m_DynamicButtons.try_emplace(text, std::move(action));
}

void DialogBuilder::AddContent(Ref<RectTransform> content)
{
    if (content)
        m_DynamicContent.push_back(content);
}

// Handlers that are added after this are called too.
DialogBuilder::Callback DialogBuilder::Relay(Event<> sEvents::* event) const
{
    // The copied pointer keeps the events alive after the builder, often a local variable, is
    // gone.
    return [events = m_Events, event] { ((*events).*event).Raise(); };
}

Parameters DialogBuilder::BuildParameters() const
{
    using Keys = DialogPromptView::FlowParameterKeys;
    Parameters parameters = m_FlowParameters;
    // Merging leaves keys that are there already, so what the caller put into m_FlowParameters
    // wins.
    parameters.merge(Parameters{
        {PUIView::STYLE, m_Style},
        {Keys::DYNAMIC_BUTTONS, m_DynamicButtons},
        {Keys::DYNAMIC_CONTENT, m_DynamicContent},
        {Keys::IS_BACKGROUND_BUTTON_ENABLED, m_IsBackgroundButtonEnabled},
        {Keys::IS_OVERLAY_ENABLED, m_IsOverlayEnabled},
        {Keys::IS_LOCALIZED, m_IsLocalized},
        {Keys::IS_CLOSE_BUTTON_ACTIVE, m_IsCloseButtonActive},
        {Keys::IS_INTERNET_ENABLED, m_IsInternetEnabled},
        {Keys::IS_CONFIRM_BUTTON_ENABLED, !m_Events->m_Confirmed.IsEmpty() || !m_ConfirmButtonText.empty()},
        {Keys::IS_CANCEL_BUTTON_ENABLED, !m_Events->m_Cancelled.IsEmpty() || !m_CancelButtonText.empty()},
        {Keys::CANCELLED_ACTION, Relay(&sEvents::m_Cancelled)},
        {Keys::CLOSED_ACTION, Relay(&sEvents::m_Closed)},
        {Keys::CONFIRMED_ACTION, Relay(&sEvents::m_Confirmed)},
        {Keys::OPENED_ACTION, Relay(&sEvents::m_Opened)},
        {Keys::NO_BUTTON, m_CancelButtonText},
        {Keys::YES_BUTTON, m_ConfirmButtonText},
        {Keys::MESSAGE, m_MessageText},
        {Keys::SCROLLABLE_MESSAGE, m_ScrollMessageText},
        {Keys::TITLE, m_TitleText},
        {Keys::TEXT_SIZE_OVERRIDE, m_TextSizeOverride},
    });
    return parameters;
}

void DialogBuilder::ShowDialog() const
{
    // Without an action or a flow manager nothing opens, and no handler is called.
    if (!m_FlowAction.empty() && !FlowManager::IsInstanceNull())
        FlowManager::Instance()->TriggerAction(m_FlowAction, BuildParameters());
}
}
