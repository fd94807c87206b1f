/*
 * Keeps an advertisement coming at intervals: a closed one starts a timer, its end starts a
 * preload, and a successful preload raises TimedAdReady and starts the timer again. Init has to
 * run after the services are registered, because it hooks into those that exist at that moment.
 * All paths share the one m_AdTimer, so there is at most one wait at a time.
 */
#include "ads/services/TimedAdService.h"

#include "ads/debugging/AdvertisementConsole.h"
#include "ads/services/AdvertisementStatusHandler.h"

namespace game
{
ENGINE_FIELDS(TimedAdService)

using eLevel = AdvertisementConsole::eLevel;

void TimedAdService::Init() { AdvertisementStatusHandler::RegisterAdvertisementCallbacks(this, &TimedAdService::OnAdStatusReceived); }

void TimedAdService::OnAdStatusReceived(Ref<AdStatusListener> listener)
{
    using eStatus = AdStatusListener::eAdvertisementServiceStatus;
    const eStatus status = listener->Status();
    // Closing begins a fresh wait, while a display ends the current one, so the interval is
    // measured from the close.
    if (status == eStatus::AD_DISMISSED || status == eStatus::AD_CLOSED_BY_USER)
        RequestTimedAd();
    else if (status == eStatus::AD_DISPLAYED)
        CleanUpTimedAd();
}

void TimedAdService::RequestTimedAd()
{
    const int interval = AdvertisementHelper::Configuration()->TimedAdInterval();
    // Returns before the cleanup, so a wait that already runs is left as it is.
    if (interval < 1)
        return AdvertisementConsole::LogMessage(eLevel::ERROR, "Timed ad requested with TimedAdInterval as 0, Location: TimedAd");
    CleanUpTimedAd();
    AdvertisementConsole::LogMessage(eLevel::INFO, "Timed ad requested for Location : TimedAd");
    m_AdTimer.m_OnDone = [this] { PreloadAdvertisement(); };
    m_AdTimer.Start(float(interval));
    AdvertisementConsole::LogMessage(eLevel::INFO, "Timed ad in : " + std::to_string(interval));
}

void TimedAdService::CleanUpTimedAd()
{
    m_AdTimer.Stop();
    AdvertisementConsole::LogMessage(eLevel::WARNING, "Removed old timed ad : TimedAd");
}

// Again and again, until one is ready or shown.
void TimedAdService::PreloadAdvertisement()
{
    AdvertisementHelper::OnPreloadResult().AddOnce(this, &TimedAdService::OnPreloadComplete);
    // The timer runs again before the request goes out, so a preload that fails is followed by
    // another try.
    m_AdTimer.Restart();
    AdvertisementHelper::PreloadAdvertisement(LOCATION_NAME);
}

void TimedAdService::OnPreloadComplete(bool isSuccess, std::string location)
{
    AdvertisementHelper::OnPreloadResult().Remove(this, &TimedAdService::OnPreloadComplete);
    if (!isSuccess || location != LOCATION_NAME)
        return;
    TimedAdReady.Raise(location);
    AdvertisementConsole::LogMessage(eLevel::INFO, "Timed ad ready to display for Location : TimedAd");
    // The next wait begins at once, whether or not anybody shows the advertisement that is ready.
    RequestTimedAd();
}
}
