#include "ui/flow/FlowManager.h"

#include "core/touch/TouchManager.h"
#include "engine/input/Input.h"
#include "ui/dialogs/DialogBuilder.h"

// The ways back: the key of the device, and the question before the app is left.

namespace game
{
void FlowManager::OnFrame()
{
    // A finger and the key together are one step back, not two.
    const bool isJustDisplayed = m_DisplayedAt == World::Current().FrameCount();
    if (m_IsAndroidBackButtonEnabled && Input::IsKeyUp(eKey::BACK) && !isJustDisplayed)
        OnAndroidBackButton();
}

void FlowManager::HoldBackKey(std::string_view reason, Ref<Object> holder, std::function<void()> handler)
{
    if (IsInstanceNull())
        return;
    // A screen may hold it before it is shown.
    const Ref<View> screen = Cast<View>(holder);
    Instance()->m_BackKey.Hold(reason, holder, {std::move(handler), screen ? screen : Instance()->CurrentView()});
}

void FlowManager::ReleaseBackKey(std::string_view reason)
{
    if (!IsInstanceNull())
        Instance()->m_BackKey.Release(reason);
}

std::function<void()> FlowManager::OnBackButtonPressed() const
{
    return m_BackKey.Latest([this](const sBackKey& key) { return !key.m_Screen || key.m_Screen == CurrentView(); }).m_Handler;
}

void FlowManager::OnAndroidBackButton()
{
    // Without a flow file there is nothing to do but leave; while the app starts, it is still to be read.
    if (m_Views.empty() && !m_InitialViewKey.empty())
        return ExitToHomeScreen();
    const auto node = CurrentViewNode();
    // It rests with the touches, but a card can be closed whatever the screen below it waits for.
    const bool isCard = m_ViewStack.Count() > 1 && !IsBusy();
    if (!node || !(TouchManager::IsHandlingTouches() || isCard))
        return;
    if (const std::function<void()> handler = OnBackButtonPressed())
        handler();
    else if (node->ExitsOnBack)
        ShowExitPrompt();
    else
        OnAppleTVBackButton();
}

void FlowManager::OnAppleTVBackButton()
{
    if (const auto node = CurrentViewNode(); node && !node->DefaultAction.empty())
        TriggerAction(node->DefaultAction);
}

void FlowManager::ShowExitPrompt()
{
    DialogBuilder dialog;
    dialog.m_IsLocalized = true;
    dialog.m_MessageText = "QUIT_CONFIRMATION_MESSAGE";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.m_CancelButtonText = "CANCEL_BUTTON_MSG";
    dialog.Confirmed().Add(this, &FlowManager::SendAppToBackground);
    dialog.Cancelled().Add(this, [this] { TriggerAction(FLOW_ACTION_CLOSE); });
    dialog.ShowDialog();
}

void FlowManager::SendAppToBackground()
{
    TriggerAction(FLOW_ACTION_CLOSE);
    Start(ExitAfterDelay());
}

Routine FlowManager::ExitAfterDelay()
{
    co_yield Seconds(EXIT_DELAY);
    ExitToHomeScreen();
}

void FlowManager::ExitToHomeScreen() { World::Current().Quit(); }

void FlowManager::OnOrientationChange(const std::string& message)
{
    if (OnOrientationChanged)
        OnOrientationChanged(message == "PORTRAIT" ? eOrientation::PORTRAIT : eOrientation::LANDSCAPE_LEFT);
}
}
