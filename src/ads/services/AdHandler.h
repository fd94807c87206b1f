#pragma once

#include "ads/services/AdService.h"
#include "core/time/Timer.h"

namespace game
{
// Runs one request to a service: it tries one entry after the other until one is prepared or has been shown, reports how it ended, and
// goes. A service derives its own, which loads and shows.
class AdHandler : public Component
{
    ENGINE_CLASS(AdHandler, Component)

public:
    // How its object's name ends, behind that of the service.
    static constexpr const char* HANDLER_PREFIX = "AdHandler";

    using AdEntry = AdConfig::AdEntry;
    using eRewardResult = AdRewardInfo::eRewardResult;

    virtual void ManageAd(const AdWrapper::SortedEntries& entries, AdWrapper::Callback callback, bool testMode);
    virtual void ManagePreloadAd(const AdWrapper::SortedEntries& entries, AdWrapper::Callback callback,
                                 std::function<void(AdEntry)> onCacheSuccess);

    AdConfig::AdType AdType() const { return m_AdType; }
    bool IsDestroyed() const { return m_IsDestroyed; }
    // Since the display was asked for.
    double GetAdDuration() const;
    // What became of each entry while all are prepared anew.
    Event<AdEntry, AdWrapper::eCacheStatus> RefreshCacheCallback;
    void StartTimedCleanUp();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnAppFocus(bool isFocused) override;

    // For the service's own: begin to prepare one, or show it. Overrides of CallService call the base first.
    virtual void LoadInterstitialAd(const std::string&) {}
    virtual void LoadVideoAd(const std::string&) {}
    virtual void LoadRewardedAd(const std::string&) {}
    virtual void LoadHubButtonAd(const std::string&) {}
    virtual void CallService();
    // Whether another try to prepare something could succeed.
    virtual bool CanCacheAgain() const { return false; }

    // From the service.
    virtual void CacheSuccess(const std::string& info);
    virtual void CacheFailed(const std::string& error);
    virtual void ThirdPartyCacheFailed(const std::string& error);
    virtual void AdShowFailed(eRewardResult rewardResult);
    virtual void AdShowSuccess(eRewardResult rewardResult);

    virtual void PreLoadAdService(const std::string& id);
    virtual void HandleRewardResult(eRewardResult rewardResult);
    virtual void CleanUpHandler();
    virtual void OnCallbackReceived(Ref<AdStatusListener> listener);

    AdStatusListener& Listener() const { return m_Service->Listener(); }
    const AdEntry& AdBeingProcessed() const { return m_AdBeingProcessed; }

private:
    void Begin(const AdWrapper::SortedEntries& entries, AdWrapper::Callback callback, bool isPreloading);
    void TryNextEntry();
    void AttemptNextAdEntry();
    void FinishAdCycle();
    void OnAdHanderTimerDone();
    void OnDismissed();
    // Under three names: with type and place, with the service, and plain.
    void LogTelemetry(const std::string& eventName, bool trackPreviousService) const;
    void LogError(const std::string& eventName, const std::string& errorCode) const;
    void LogCacheResult() const;

    AdServiceRef m_Service;
    AdWrapper::SortedEntries m_AdEntryList;
    AdWrapper::Callback m_Callback;
    std::function<void(AdEntry)> m_OnCacheSuccess;
    AdEntry m_AdBeingProcessed;
    std::size_t m_CurrentAdEntryIndex = 0;
    AdConfig::AdType m_AdType = AdConfig::AdType::Interstitial;
    bool m_AdFailed = false, m_AdSuccess = false, m_PreloadSuccess = false, m_PreloadFailed = false;
    // Until it is given entries, it waits.
    bool m_IsCurrentlyProcessingAd = true;
    bool m_IsPreloadAction = false, m_RewardGiven = false, m_IsDestroyed = false;
    int m_WaitTime = 10;
    double m_AdTimeAtStart = 0, m_AdDuration = 0;
    // In real time.
    Timer m_AdHandlerTimer{0, true};
};
}
