/*
 * Takes one service through a list of entries, to show an advertisement or to load one ahead,
 * until one succeeds or none is left. ManageAd and ManagePreloadAd only store the order; OnFrame
 * starts each entry, and the answers come back as statuses of the listener to OnCallbackReceived,
 * which goes on to the next entry or ends the cycle. CleanUpHandler then destroys the object, and
 * OnDestroy tells the caller the result from the success flags, which therefore have to be set
 * before the end.
 */
#include "ads/services/AdHandler.h"

#include "ads/AdUtils.h"
#include "ads/AdvertisementHelper.h"
#include "ads/debugging/AdvertisementConsole.h"
#include "ads/services/AdvertisementStatusHandler.h"
#include "ads/telemetry/AdvertisementTelemetry.h"
#include "ads/telemetry/RewardAdsTelemetry.h"
#include "engine/data/Characters.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
ENGINE_FIELDS(AdHandler)

using eStatus = AdStatusListener::eAdvertisementServiceStatus;

void AdHandler::OnCreate()
{
    Super::OnCreate();
    // The object is named after its service with HANDLER_PREFIX behind it, so the length of that
    // constant is cut off the end. The name must not be shorter than the constant.
    std::string name = Owner()->Name();
    name.resize(name.size() - std::string_view(HANDLER_PREFIX).size());
    m_Service = AdvertisementHelper::GetAdServiceFromName(name);
    m_WaitTime = m_Service->Advertisement().Configuration()->AdHandlerWaitTime();
    Listener().OnAdStatusReceived.AddOnce(this, &AdHandler::OnCallbackReceived);
    AdvertisementConsole::LogServiceResponse(Owner()->Name() + " : Service processing Ad: " + m_Service->ServiceName());
}

void AdHandler::ManageAd(const AdWrapper::SortedEntries& entries, AdWrapper::Callback callback, bool)
{
    Begin(entries, std::move(callback), false);
}

void AdHandler::ManagePreloadAd(const AdWrapper::SortedEntries& entries, AdWrapper::Callback callback,
                                std::function<void(AdEntry)> onCacheSuccess)
{
    m_OnCacheSuccess = std::move(onCacheSuccess);
    Begin(entries, std::move(callback), true);
}

void AdHandler::Begin(const AdWrapper::SortedEntries& entries, AdWrapper::Callback callback, bool isPreloading)
{
    m_AdEntryList = entries;
    m_Callback = std::move(callback);
    m_IsPreloadAction = isPreloading;
    m_IsCurrentlyProcessingAd = false;
}

void AdHandler::OnFrame()
{
    // Starts an entry once: the flag goes up here and stays up until AttemptNextAdEntry lowers it.
    if (!std::exchange(m_IsCurrentlyProcessingAd, true))
        TryNextEntry();
    m_AdHandlerTimer.Update();
}

void AdHandler::TryNextEntry()
{
    // The index moves on before an entry is tried, so the next call takes the following one. After
    // two failed entries it is 2, which is the end of a list of two.
    if (m_CurrentAdEntryIndex >= m_AdEntryList.size())
        return CleanUpHandler();
    m_AdBeingProcessed = m_AdEntryList[m_CurrentAdEntryIndex++];
    m_AdType = m_AdBeingProcessed.AdType();
    AdvertisementHelper::SetCurrentAdType(m_AdType);
    if (m_IsPreloadAction)
        PreLoadAdService(m_AdBeingProcessed.Id);
    else
        CallService();
}

void AdHandler::PreLoadAdService(const std::string& id)
{
    // The status goes out before the timer starts, because a status that reaches
    // OnCallbackReceived stops the timer.
    Listener().SendServiceStatus(eStatus::AD_CACHE_REQUESTED);
    Listener().StartAdvertisementTimer(AdvertisementTimerTracker::eTimerType::AD_CACHING, float(m_WaitTime));
    if (m_AdType == AdConfig::AdType::Interstitial)
        LoadInterstitialAd(id);
    else if (m_AdType == AdConfig::AdType::Video)
        LoadVideoAd(id);
    else if (m_AdType == AdConfig::AdType::Reward)
        LoadRewardedAd(id);
    else if (m_AdType == AdConfig::AdType::HubButton)
        LoadHubButtonAd(id);
}

// Records the request and starts the clock and the timer; nothing in this method itself shows the
// advertisement.
void AdHandler::CallService()
{
    AdvertisementTelemetry::LogEvent(AdvertisementTelemetry::GetTelemetryEvent(
        AdTelemetryData("ADDISPLAYREQUEST", m_AdBeingProcessed, m_Service->ServiceName(), false)));
    LogError("ADDISPLAYREQUEST", "NONE");
    m_AdTimeAtStart = AdUtils::GetUnixTimestamp();
    Listener().SendServiceStatus(eStatus::AD_DISPLAY_REQUESTED);
    Listener().StartAdvertisementTimer(AdvertisementTimerTracker::eTimerType::AD_DISPLAY, float(m_WaitTime));
    LogTelemetry("StartAd", false);
}

double AdHandler::GetAdDuration() const { return AdUtils::GetUnixTimestamp() - m_AdTimeAtStart; }

void AdHandler::CacheSuccess(const std::string&)
{
    if (m_AdBeingProcessed.Type == "Reward")
    {
        RewardAdsTelemetry::CacheRewardedAd("success", std::string(NameOf(m_Service->Advertisement().GetSDKType())));
        RewardAdsTelemetry::UpdateTotalRewardedAdsCached();
    }
    // When an advertisement is to be shown, a filled cache isn't the end yet; only a preload
    // finishes here, with its flag set first for OnDestroy.
    if (!m_IsPreloadAction)
        return;
    m_PreloadSuccess = true;
    FinishAdCycle();
}

// Begins anew as long as the service has something left to try.
void AdHandler::CacheFailed(const std::string&)
{
    // The index has to go back before the status is sent, since AD_CACHE_FAILED makes the handler
    // take the entry at the index next.
    if (CanCacheAgain())
        m_CurrentAdEntryIndex = 0;
    Listener().SendServiceStatus(eStatus::AD_CACHE_FAILED);
}

// Differs from CacheFailed in that the index stays, so the handler goes on with the next entry and
// doesn't begin anew.
void AdHandler::ThirdPartyCacheFailed(const std::string&)
{
    if (m_AdBeingProcessed.Type == "Reward")
        RewardAdsTelemetry::CacheRewardedAd("failure", std::string(NameOf(m_Service->Advertisement().GetSDKType())));
    m_PreloadFailed = true;
    Listener().SendServiceStatus(eStatus::AD_CACHE_FAILED);
}

// The reward is settled and the flags are set before the status goes out, because that status can
// end the handler. AdShowSuccess keeps the same order.
void AdHandler::AdShowFailed(eRewardResult rewardResult)
{
    HandleRewardResult(rewardResult);
    m_AdFailed = true;
    m_AdSuccess = false;
    Listener().SendServiceStatus(eStatus::AD_DISPLAY_FAILED);
}

void AdHandler::AdShowSuccess(eRewardResult rewardResult)
{
    HandleRewardResult(rewardResult);
    m_AdFailed = false;
    m_AdSuccess = true;
    Listener().SendServiceStatus(eStatus::AD_DISMISSED);
}

// A service that says nothing has given the reward when enough time has passed.
void AdHandler::HandleRewardResult(eRewardResult rewardResult)
{
    if (m_AdType != AdConfig::AdType::Reward)
        return;
    // OnAdHanderTimerDone sets m_RewardGiven, so NONE means success only after that timer has run
    // out.
    if (rewardResult == eRewardResult::NONE)
        rewardResult = m_RewardGiven ? eRewardResult::REWARD_SUCCESS : eRewardResult::REWARD_FAILED;
    if (rewardResult == eRewardResult::REWARD_SUCCESS)
        RewardAdsTelemetry::UpdateTotalRewardedAdsViewed();
    RewardAdsTelemetry::UpdateTotalCurrencyFromRewardedAds(m_AdBeingProcessed.CurrencyValue);
    RewardAdsTelemetry::CloseRewardedAd(rewardResult, GetAdDuration(), m_AdBeingProcessed.ShowCloseButton);
    AdvertisementHelper::AdRewardResult(rewardResult);
}

void AdHandler::OnCallbackReceived(Ref<AdStatusListener> listener)
{
    if (m_IsPreloadAction)
        LogCacheResult();
    const eStatus status = listener->Status();
    listener->StopAdvertisementTimer();
    const std::string name(NameOf(status));
    switch (status)
    {
    case eStatus::AD_DISPLAY_TIME_OUT:
        LogError("ADFAILED", name);
        return AttemptNextAdEntry();
    case eStatus::AD_DISPLAYED:
        // An impression has no duration yet, and LogTelemetry writes this member into its events.
        m_AdDuration = 0;
        AdvertisementTelemetry::SaveAdCount(m_AdType);
        return LogTelemetry("ADIMPRESSION", true);
    case eStatus::AD_DISPLAY_FAILED:
        LogError("ADFAILED", name);
        // For a reward, AdShowFailed reports the result before it sends this status, so no further
        // entry is tried.
        return m_AdType == AdConfig::AdType::Reward ? CleanUpHandler() : AttemptNextAdEntry();
    case eStatus::AD_DISMISSED:
        return OnDismissed();
    case eStatus::AD_CACHE_SUCCESS:
        m_PreloadSuccess = true;
        if (m_OnCacheSuccess)
            m_OnCacheSuccess(m_AdBeingProcessed);
        return FinishAdCycle();
    case eStatus::AD_CACHE_FAILED:
    case eStatus::AD_CACHE_TIME_OUT:
        LogError("ADCACHEREQUEST", name);
        return AttemptNextAdEntry();
    default:
        return;
    }
}

void AdHandler::OnDismissed()
{
    m_AdDuration = GetAdDuration();
    LogTelemetry("CompleteAd", false);
    FinishAdCycle();
}

void AdHandler::AttemptNextAdEntry()
{
    // Raised before the flags are cleared, since the event carries m_PreloadSuccess.
    if (Listener().m_RefreshRequested)
        RefreshCacheCallback.Raise(m_AdBeingProcessed,
                                   m_PreloadSuccess ? AdWrapper::eCacheStatus::SUCCESS : AdWrapper::eCacheStatus::FAILED);
    // Lowering m_IsCurrentlyProcessingAd is what makes OnFrame take the next entry; the other
    // flags must not carry this entry's result over to it.
    m_IsCurrentlyProcessingAd = m_AdFailed = m_PreloadSuccess = m_PreloadFailed = m_AdSuccess = false;
}

void AdHandler::FinishAdCycle()
{
    // A refresh goes on through the list even after a success; otherwise the first success ends
    // the handler.
    if (Listener().m_RefreshRequested)
        AttemptNextAdEntry();
    else
        CleanUpHandler();
}

// The answer follows when the object goes.
void AdHandler::CleanUpHandler()
{
    // This can be reached twice: OnAdHanderTimerDone sends AD_DISMISSED, which may already end the
    // cycle, and then calls FinishAdCycle itself.
    if (std::exchange(m_IsDestroyed, true))
        return;
    AdvertisementStatusHandler::StopAdvertisementTimerForAllServices();
    Listener().OnAdStatusReceived.Remove(this, &AdHandler::OnCallbackReceived);
    Listener().m_RefreshRequested = false;
    m_AdHandlerTimer.Stop();
    Destroy(Owner());
}

void AdHandler::OnDestroy()
{
    // Taken out of the member first, so that it is called at most once.
    const AdWrapper::Callback callback = std::exchange(m_Callback, nullptr);
    // Nobody needs to hear how it ended while the app ends.
    if (callback && !World::Current().IsQuitting())
        callback(m_IsPreloadAction ? m_PreloadSuccess : m_AdSuccess);
    Super::OnDestroy();
}

void AdHandler::OnAppFocus(bool isFocused)
{
    if (isFocused)
        Listener().ResumeTimer();
}

void AdHandler::StartTimedCleanUp()
{
    // A call while the timer runs changes nothing, so the first start decides when it ends.
    // OnFrame drives it.
    if (m_AdHandlerTimer.IsStarted())
        return;
    m_AdHandlerTimer.m_OnDone = [this] { OnAdHanderTimerDone(); };
    m_AdHandlerTimer.Start(float(m_Service->Advertisement().Configuration()->AdHandlerCleanupTimer()));
}

void AdHandler::OnAdHanderTimerDone()
{
    // Set first, so that the NONE passed below becomes REWARD_SUCCESS for a reward.
    m_RewardGiven = true;
    AdShowSuccess(eRewardResult::NONE);
    FinishAdCycle();
}

// Sends three events for one occasion. For "StartAd" these are one that isn't plain, a plain one
// named "StartAd." plus the service, and a plain "StartAd"; only the last can carry the previous
// service.
void AdHandler::LogTelemetry(const std::string& eventName, bool trackPreviousService) const
{
    const auto make = [&](const std::string& name, bool isPlain)
    {
        // Cut to a whole number, so 12.7 becomes "12"; an event that isn't plain gets no duration.
        const std::string duration = isPlain ? std::to_string(std::int64_t(m_AdDuration)) : "";
        return AdvertisementTelemetry::GetTelemetryEvent(
            AdTelemetryData(name, m_AdBeingProcessed, m_Service->ServiceName(), isPlain, duration));
    };
    AdvertisementTelemetry::LogEvent(make(eventName, false));
    AdvertisementTelemetry::LogEvent(make(eventName + "." + m_Service->ServiceName(), true));
    TelemetryEvent plain = make(eventName, true);
    const std::string& previous = AdvertisementHelper::LastServedService();
    if (trackPreviousService)
        plain.AddParameter("previous_network", previous.empty() ? "FIRST_IMPRESSION" : previous);
    AdvertisementTelemetry::LogEvent(plain);
}

void AdHandler::LogError(const std::string& eventName, const std::string& errorCode) const
{
    TelemetryEvent event =
        AdvertisementTelemetry::GetTelemetryEvent(AdTelemetryData(eventName, m_AdBeingProcessed, m_Service->ServiceName(), true));
    event.AddParameter("error_code", errorCode);
    AdvertisementTelemetry::LogEvent(event);
}

void AdHandler::LogCacheResult() const
{
    // For the location "Default" the name begins with "ADCACHERESULT.DEFAULT.", followed by the
    // service and a status such as AD_CACHE_FAILED.
    PemboTelemetry::LogEvent("ADCACHERESULT." + ToUpper(m_AdBeingProcessed.Location) + "." + m_Service->ServiceName() + "." +
                             std::string(NameOf(Listener().Status())));
}
}
