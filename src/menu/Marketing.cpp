/*
 * Shows the hub button after a delay and opens the main menu at a pack that a link names.
 * ShowHubButton notes the location and starts a timer; when that ends, the current view must still
 * fit the location. If the device is offline then, a reachability callback takes over. A linked
 * booklet waits in s_LinkedBooklet while the main menu is not the current view.
 */
#include "menu/Marketing.h"

#include "app/flow/FlowManager.h"
#include "app/links/DeepLink.h"
#include "collection/Collection.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/tables/Blueprints.h"
#include "menu/view/MainMenuView.h"
#include "network/button/PemboNetworkHubButtonManager.h"
#include "platform/PemboInternetReachability.h"
#include "settings/notices/RateThisAppManager.h"

namespace game
{
ENGINE_FIELDS(Marketing)

namespace
{
using Global::Blueprints;

const DeepLink s_SelectMainMenuPack("pembo://SELECT_MAIN_MENU_PACK", "SelectMainMenuPack", &Marketing::SelectMainMenuPack);
PerRun<std::string> s_LinkedBooklet;
}

void Marketing::Initialize()
{
    SingletonComponent::Initialize();
    m_ShowHubButtonTimer.m_IsHandlingPauseManager = true;
    m_ShowHubButtonTimer.m_OnDone = [this]
    {
        if (IsAtLocation())
            ShowForReachability(PemboInternetReachability::Instance()->IsInternetReachable());
        else
            m_IsShowingHubButton = false;
    };
}

void Marketing::ShowHubButton(const std::string& location)
{
    // Without an instance the wish is dropped, not kept for later.
    if (IsInstanceNull())
        return;
    const Ref<Marketing> self = Instance();
    // Set before the wait begins, so IsShowingHubButton is already true while the timer runs.
    self->m_IsShowingHubButton = true;
    self->m_HubButtonLocation = location;
    self->m_ShowHubButtonTimer.Start(location == GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION ? GameConstants::HUB_BUTTON_MAIN_MENU_WAIT_TIME
                                                                                             : GameConstants::HUB_BUTTON_DEFAULT_WAIT_TIME);
}

// The child may have gone on meanwhile.
bool Marketing::IsAtLocation() const
{
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    // A location other than these two fits no view, so its button is given up when the timer ends.
    return (m_HubButtonLocation == GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION && Cast<MainMenuView>(view)) ||
           (m_HubButtonLocation == GameConstants::HUB_BUTTON_COLLECTION_LOCATION && Cast<Collection>(view));
}

void Marketing::ShowForReachability(bool isReachable)
{
    if (isReachable)
        return PemboNetworkHubButtonManager::Instance()->ShowHubButton(m_HubButtonLocation, {});
    // Hide also unregisters this callback, so registering right after it leaves no second
    // registration from an earlier call.
    Hide();
    PemboInternetReachability::Instance()->RegisterCallback(this, &Marketing::ShowForReachability);
}

void Marketing::Hide()
{
    m_IsShowingHubButton = false;
    // Hide also runs from OnDisable, so it has to cope with either manager being absent.
    if (!PemboInternetReachability::IsInstanceNull())
        PemboInternetReachability::Instance()->UnRegisterCallback(this, &Marketing::ShowForReachability);
    if (!PemboNetworkHubButtonManager::IsInstanceNull())
        PemboNetworkHubButtonManager::Instance()->RemovePemboNetworkHubButton(true);
}

void Marketing::HideHubButton()
{
    if (!IsInstanceNull())
        Instance()->Hide();
}

void Marketing::StopHubButton()
{
    // Hide does not touch the timer, so a button still waiting for its moment has to be called off
    // here.
    if (!IsInstanceNull())
        Instance()->m_ShowHubButtonTimer.Stop();
    HideHubButton();
}

bool Marketing::TryShowRateThisApp() { return !RateThisAppManager::IsInstanceNull() && RateThisAppManager::Instance()->TriggerPopup(); }

// A child that plays is left in peace: then the menu opens there the next time.
void Marketing::SelectMainMenuPack(const std::string& pack)
{
    const std::string booklet = Blueprints::MakeId(pack, 1);
    // Checked before anything else happens, so an unknown pack neither scrolls the menu nor
    // replaces a booklet that is already waiting.
    if (!Blueprints::Contains(booklet))
        throw std::invalid_argument("there is no world \"" + pack + '"');
    if (const auto menu = FlowManager::IsInstanceNull() ? nullptr : Cast<MainMenuView>(FlowManager::Instance()->CurrentView()))
        menu->ScrollTo(booklet);
    else
        *s_LinkedBooklet = booklet;
}

// Reading empties the string, so a second call returns nothing until another link arrives.
std::string Marketing::TakeLinkedBooklet() { return std::exchange(*s_LinkedBooklet, {}); }
}
