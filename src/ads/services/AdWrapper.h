#pragma once

#include "ads/AdRewardInfo.h"
#include "ads/configuration/AdWrapperConfiguration.h"

namespace game
{
class AdHandler;
class MasterKey;

// One who shows advertisements: his configuration, the rules by which something may be shown, and what was shown when. A service
// derives its own from it and is registered once:
//
//     AdWrapper::RegisterService<PemboNetworkHubWrapper>("PEMBONETWORKHUB");
class AdWrapper : public Asset
{
    ENGINE_CLASS(AdWrapper, Asset)

public:
    // Why nothing may be shown; several at once.
    enum eShowInterstitialResult : int
    {
        SUCCESS = 0,
        ADVERTISEMENT_DISABLED = 1,
        INTERNET_UNREACHABLE = 2,
        FIRST_LAUNCH_CHECK_FAILED = 4,
        SHOW_MINUTES_BEFORE_FIRST_AD_FAILED = 8,
        NO_ADS_IN_LOCATION_ENABLED = 16,
        LOCATION_PREFIX_UNDEFINED = 32,
        PROMO_TOGGLE_DISABLED = 64,
        GLOBAL_TIMER_FAILED = 128,
        FREQUENCY_CHECK_FAILED = 256,
        AD_TIMER_FAILED = 512,
        REQUIRED_KEY_CHECK_FAILED = 1024,
        CONDITIONAL_LOCATION_SHOWN = 2048,
        MAX_ADS_SHOWN_TODAY = 4096,
        SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED = 8192,
    };
    enum class eCacheStatus
    {
        UNKNOWN,
        SUCCESS,
        FAILED,
    };
    enum class eSDKType
    {
        CrossPromo,
        ThirdParty,
    };
    using Callback = std::function<void(bool isSuccess)>;
    using AdEntry = AdConfig::AdEntry;
    // By their priority; those of the same stay as they are configured.
    using SortedEntries = AdConfig::Entries;

    // Nothing when there is one of this name.
    template <class T>
    static void RegisterService(const std::string& moduleKey)
    {
        RegisterService(moduleKey, [] { return Held<AdWrapper>(MakeAsset<T>()); });
    }
    template <class T>
    static bool IsInitialized()
    {
        const Ref<AdWrapper> registered = FindRegistered(T::StaticClass());
        return registered && registered->m_IsInitialized;
    }

    // Once the data server has answered. Overrides call the base first and then start the service.
    virtual void Initialize();
    bool Initialized() const { return m_IsInitialized; }
    Ref<AdWrapperConfiguration> Configuration() const { return m_Configuration; }

    // Without the rules. The callback hears once how it ended, maybe before this returns.
    virtual void ShowAd(const std::string& location, float reward, Callback callback);
    // With them. The frequency is how often something was asked for there.
    virtual void ShowInterstitial(const std::string& location, const std::string& locationPrefix, float reward, int frequency,
                                  Callback callback, bool ignoreTimers = false);
    void PreloadAdvertisement(const std::string& location, const std::string& locationPrefix, int frequency, Callback callback);
    // All that the service may show.
    void PreloadService(Callback callback);
    virtual void RefreshCache();

    int CanShowInterstitial(const std::string& location, const std::string& locationPrefix, int frequency, bool ignoreTimers)
    {
        AdConfig::Entries entries;
        return CanShowInterstitial(location, locationPrefix, entries, frequency, ignoreTimers);
    }
    // The entries are those that passed.
    virtual int CanShowInterstitial(const std::string& location, const std::string& locationPrefix, AdConfig::Entries& entries,
                                    int frequency, bool ignoreTimers);
    // What the location has, in the configured order.
    AdConfig::Entries EnabledEntries(const std::string& location) const;
    // Rewards of a day, in windows of 24 hours.
    static void UpdateMaxAdsTimeStamp(AdConfig::AdType type);
    static bool MaxAdsPerDayShown(const AdConfig::Entries& entries);

    // Whether what they name is ready to be shown. None: the service can't tell.
    std::optional<bool> CheckAdLoadStatus(const AdConfig::Entries& entries) const;
    virtual std::optional<bool> IsRewardAdLoaded(const AdEntry&) const { return false; }
    virtual std::optional<bool> IsInterstitialLoaded(const AdEntry&) const { return false; }
    virtual std::optional<bool> IsVideoAdLoaded(const AdEntry&) const { return false; }
    virtual std::optional<bool> IsHubButtonAdLoaded(const AdEntry&) const { return false; }

    // Whether it comes from somebody else, who may have rules of his own.
    virtual bool IsAdsSDK() const { return true; }
    virtual bool IsValidSDKKey() const { return false; }
    virtual eSDKType GetSDKType() const { return IsAdsSDK() ? eSDKType::ThirdParty : eSDKType::CrossPromo; }

    // What runs one request, on an object of its own.
    template <class T>
    Ref<AdHandler> GetHandlerInstance()
    {
        return GetHandlerInstance(T::StaticClass());
    }
    Ref<AdHandler> CurrentInstance();
    void CleanHandlerInstance() { m_CurrentAdHandler = nullptr; }
    // A reward counts after some time even if the service says nothing.
    void TriggerTimedCleanUp();

    // The entry of the last successful preparation.
    const AdEntry& CachedAd() const { return m_CachedAd; }
    // None before the first display.
    const std::optional<AdRewardInfo>& RewardInfo() const { return m_RewardInfo; }

    // The identifiers that were approved for this service.
    virtual void LoadMasterKey();

protected:
    // For the service: it is ready to show something.
    void SetInitComplete();
    // For the service: GetHandlerInstance with its own kind.
    virtual void CreateInstance() {}
    // For the service: its configuration.
    virtual Held<AdWrapperConfiguration> GetWrapperConfiguration() { return {}; }
    virtual void OnWrapperLoaded();
    virtual void CreateConfiguration();
    virtual void OnResponseReceivedFromServer(Ref<DynamicConfiguration> configuration);
    bool IsUpdatedFromServer() const { return m_IsUpdatedFromServer; }

    virtual int ServiceRules(int previousResult, bool ignoreTimer) const;
    virtual int LocationRules(int previousResult, const std::string& location, const std::string& locationPrefix,
                              AdConfig::Entries& entries, int frequency) const;
    virtual bool TimerCheck(const AdEntry& ad) const;
    virtual bool FrequencyCheck(const AdEntry& ad, int attemptFrequency, const std::string& location) const;

    virtual void HandlePreloadAdvertisement(const SortedEntries& sortedAds, Callback callback);
    virtual void HandleAd(const SortedEntries& sortedAds, Callback callback);
    virtual void LoadAdIdsForCache();

    // The service has begun its own part.
    bool m_IsAdFeaturesInitialized = false;
    Held<AdWrapperConfiguration> m_Configuration;

private:
    static void RegisterService(const std::string& moduleKey, Held<AdWrapper> (*make)());
    static Ref<AdWrapper> FindRegistered(const Class& type);
    Ref<AdHandler> GetHandlerInstance(const Class& type);
    void ShowSorted(const SortedEntries& sortedAds, float reward, Callback callback);
    void OnInternetStatusChanged(bool isReachable);
    void OnCacheSuccess(AdEntry entry) { m_CachedAd = std::move(entry); }
    void OnCacheRefreshCompleted(AdEntry entry, eCacheStatus status);
    void NoteRefusal(const std::string& location, const std::string& reason) const;
    bool IsConditionalLocation(AdConfig::Entries& entries) const;

    std::string m_ModuleKey = "AdWrapper";
    Ref<AdHandler> m_CurrentAdHandler;
    bool m_IsFirstLaunch = true, m_IsInitialized = false, m_IsUpdatedFromServer = false;
    // When something was last shown at a place, and when the service was ready.
    std::map<std::string, double> m_LocationTimer;
    double m_InitializationTime = 0;
    std::vector<std::pair<AdEntry, eCacheStatus>> m_CacheMap;
    AdEntry m_CachedAd;
    std::optional<AdRewardInfo> m_RewardInfo;
    std::shared_ptr<MasterKey> m_MasterKey;
};

// The refusals by their names.
std::string RefusalNames(int result);
}
