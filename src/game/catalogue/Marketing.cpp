/*
 * Shows the hub button after a wait, provided that the child is still on the screen it was meant
 * for and the device is online. ShowHubButton notes the wish and starts the timer; when that is
 * done, the place is checked and the reachability decides. Offline, a callback is left that runs
 * the same decision again when the connection changes.
 */
#include "game/catalogue/Marketing.h"

#include "device/PemboInternetReachability.h"
#include "game/catalogue/GameConstants.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "settings/notices/RateThisAppManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(Marketing)

void Marketing::Initialize()
{
    SingletonComponent::Initialize();
    m_ShowHubButtonTimer.m_IsHandlingPauseManager = true;
    m_ShowHubButtonTimer.m_OnDone = [this]
    {
        // The flag may have been cleared by Hide during the wait.
        if (m_IsShowingHubButton && IsAtLocation())
            ShowForReachability(PemboInternetReachability::Instance()->IsInternetReachable());
        else
            m_IsShowingHubButton = false;
    };
}

void Marketing::ShowHubButton(const std::string& location)
{
    if (IsInstanceNull())
        return;
    const Ref<Marketing> self = Instance();
    self->m_IsShowingHubButton = true;
    self->m_HubButtonLocation = location;
    self->m_ShowHubButtonTimer.Start(location == GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION
                                         ? GameConstants::HUB_BUTTON_MAIN_MENU_WAIT_TIME
                                         : GameConstants::HUB_BUTTON_DEFAULT_WAIT_TIME);
}

// The child may have gone on meanwhile.
bool Marketing::IsAtLocation() const
{
    const auto view = FlowManager::IsInstanceNull() ? nullptr : FlowManager::Instance()->CurrentViewNode();
    return view &&
           ((m_HubButtonLocation == GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION && view->Key == GameConstants::MAIN_MENU_SCENE_KEY) ||
            (m_HubButtonLocation == GameConstants::HUB_BUTTON_COLLECTION_LOCATION && view->Key == GameConstants::COLLECTION_SCENE_KEY));
}

void Marketing::ShowForReachability(bool isReachable)
{
    if (isReachable)
        return PemboNetworkHubButtonManager::Instance()->ShowHubButton(m_HubButtonLocation, {});
    // Hide takes away a callback from an earlier round, so it must come before the registration.
    // Afterwards it would remove the new one at once.
    Hide();
    PemboInternetReachability::Instance()->RegisterCallback(this, &Marketing::ShowForReachability);
}

void Marketing::Hide()
{
    m_IsShowingHubButton = false;
    if (!PemboInternetReachability::IsInstanceNull())
        PemboInternetReachability::Instance()->UnRegisterCallback(this, &Marketing::ShowForReachability);
    if (!PemboNetworkHubButtonManager::IsInstanceNull())
        PemboNetworkHubButtonManager::Instance()->RemovePemboNetworkHubButton(true);
}

// The timer isn't stopped, but it finds the flag cleared and shows nothing.
void Marketing::HideHubButton()
{
    if (!IsInstanceNull())
        Instance()->Hide();
}

// Ends the wait as well as hiding the button.
void Marketing::StopHubButton()
{
    if (!IsInstanceNull())
        Instance()->m_ShowHubButtonTimer.Stop();
    HideHubButton();
}

// Without a manager the answer is false, as nobody is asked.
bool Marketing::TryShowRateThisApp() { return !RateThisAppManager::IsInstanceNull() && RateThisAppManager::Instance()->TriggerPopup(); }
}
