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
