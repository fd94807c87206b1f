#pragma once

#include "ui/flow/ViewComponent.h"

namespace game
{
// Shows an advertisement when the child has come to the main menu straight from the start of the game.
class MainMenuMarketing : public ViewComponent
{
    ENGINE_CLASS(MainMenuMarketing, ViewComponent)

public:
    void OnViewLoaded(const Parameters& parameters) override;
    void OnViewClosed() override;
    // Each time that a table has settled. The first time counts.
    void TryShowInterstitial();

private:
    void RegisterDelegates();
    void UnregisterDelegates();
    void TryShowChartboostLaunchInterstitial();
    void TryShowLaunchInterstitial(const std::string& location);
    bool ShouldShowLaunchInterstitial() const { return !m_HasShownLaunchInterstitial && IsViewLoadedFromLaunch(); }
    static bool IsViewLoadedFromLaunch();
    void OnShowInterstitialSucceeded();
    void OnShowInterstitialFailed();
    void ResumeMusic();

    bool m_HasShownLaunchInterstitial = false, m_HasTriedChartboost = false, m_HasTriedSwrve = false, m_HasPausedMusic = false;
};
}
