/*
 * Makes one attempt at a launch advertisement for each menu component, and pauses the music while
 * it runs. TryShowInterstitial leads through the one-time check to the helper, whose success and
 * failure events come back here between loading and closing of the view. Those events are shared
 * by the whole game, so the handlers are taken off as soon as the outcome is settled, and at the
 * latest on closing.
 */
#include "ads/MainMenuMarketing.h"

#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(MainMenuMarketing)

namespace
{
// The first is for a menu that no screen comes before.
constexpr std::string_view PRE_MAIN_MENU_VIEWS[] = {"", "INTRO_BUILDER_SHOW_CASE", "FIRST_INSTALL", "ADVERTISEMENT_WARNING"};
}

void MainMenuMarketing::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    RegisterDelegates();
}

void MainMenuMarketing::OnViewClosed()
{
    Super::OnViewClosed();
    UnregisterDelegates();
    // If the menu closes during a display, the result listener goes with it, so the music has to
    // be resumed here.
    ResumeMusic();
}

void MainMenuMarketing::RegisterDelegates()
{
    AdvertisementHelper::OnAdFailure().AddOnce(this, &MainMenuMarketing::OnShowInterstitialFailed);
    AdvertisementHelper::OnAdSuccess().AddOnce(this, &MainMenuMarketing::OnShowInterstitialSucceeded);
}

void MainMenuMarketing::UnregisterDelegates()
{
    AdvertisementHelper::OnAdFailure().Remove(this, &MainMenuMarketing::OnShowInterstitialFailed);
    AdvertisementHelper::OnAdSuccess().Remove(this, &MainMenuMarketing::OnShowInterstitialSucceeded);
}

void MainMenuMarketing::TryShowInterstitial()
{
    m_HasTriedSwrve = true;
    TryShowChartboostLaunchInterstitial();
}

void MainMenuMarketing::TryShowChartboostLaunchInterstitial()
{
    // The flag is set before the request. A failure reported during the call comes back to this
    // method and then finds the attempt spent, so it can't loop. The attempt is also spent when
    // the check below turns it down.
    if (!std::exchange(m_HasTriedChartboost, true))
        TryShowLaunchInterstitial("Launch");
}

// The music pauses meanwhile, and goes on however it ends. While the request waits for others, it plays.
void MainMenuMarketing::TryShowLaunchInterstitial(const std::string& location)
{
    if (!ShouldShowLaunchInterstitial())
        return;
    AdvertisementHelper::ShowAdvertisement(location);
    // Music that somebody else has paused is left alone; m_HasPausedMusic stays false, and
    // ResumeMusic won't start it.
    if (!AdvertisementHelper::IsAttemptingToShowAd() || AudioManager::Instance()->MusicPaused())
        return;
    m_HasPausedMusic = true;
    AudioManager::Instance()->PauseMusic();
    AdvertisementHelper::OnAdResult().AddOnce(this, &MainMenuMarketing::ResumeMusic);
}

void MainMenuMarketing::ResumeMusic()
{
    AdvertisementHelper::OnAdResult().Remove(this, &MainMenuMarketing::ResumeMusic);
    if (std::exchange(m_HasPausedMusic, false))
        AudioManager::Instance()->PlayMusic();
}

bool MainMenuMarketing::IsViewLoadedFromLaunch()
{
    // With "FIRST_INSTALL" as the last view the menu counts as reached from launch; with a key
    // that isn't listed it doesn't.
    return !FlowManager::IsInstanceNull() &&
           std::ranges::find(PRE_MAIN_MENU_VIEWS, FlowManager::Instance()->LastActiveViewKey) != std::end(PRE_MAIN_MENU_VIEWS);
}

void MainMenuMarketing::OnShowInterstitialSucceeded()
{
    if (m_HasTriedSwrve && !m_HasTriedChartboost)
        return OnShowInterstitialFailed();
    m_HasShownLaunchInterstitial = true;
    UnregisterDelegates();
}

void MainMenuMarketing::OnShowInterstitialFailed()
{
    // Does nothing once the launch attempt is spent.
    TryShowChartboostLaunchInterstitial();
    if (m_HasTriedChartboost && m_HasTriedSwrve)
        UnregisterDelegates();
}
}
