#pragma once

#include "core/singletons/SingletonComponent.h"
#include "core/time/Timer.h"

namespace game
{
// Holds what the main menu shows for the maker: the button to the other games, and the question how the game is liked.
class Marketing : public SingletonComponent<Marketing>
{
    ENGINE_CLASS(Marketing, SingletonComponent<Marketing>)

public:
    // On the main menu or in the collection, a moment later, as soon as the device is online. The last wish counts.
    static void ShowHubButton(const std::string& location);
    static void StopHubButton();
    static void HideHubButton();
    static bool IsShowingHubButton() { return !IsInstanceNull() && Instance()->m_IsShowingHubButton; }
    // Whether parents are being asked.
    static bool TryShowRateThisApp();

    // A link from outside, such as "pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE", opens the main menu at the first booklet of that world.
    // Throws std::invalid_argument for one that there isn't.
    static void SelectMainMenuPack(const std::string& pack);
    // The booklet that the menu is to open at, told once. Empty when no link has asked for one.
    static std::string TakeLinkedBooklet();

protected:
    void Initialize() override;
    void OnFrame() override { m_ShowHubButtonTimer.Update(); }
    void OnDisable() override { Hide(); }

private:
    bool IsAtLocation() const;
    void ShowForReachability(bool isReachable);
    void Hide();

    std::string m_HubButtonLocation;
    Timer m_ShowHubButtonTimer;
    bool m_IsShowingHubButton = false;
};
}
