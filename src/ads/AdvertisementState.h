#pragma once

#include "ads/AdvertisementHelper.h"

#include <deque>
#include <queue>

namespace game
{
// What AdvertisementHelper remembers during a run. Only its own files use it.
struct sAdvertisementState
{
    Held<AdvertisementHelperConfiguration> m_Configuration;
    std::vector<AdServiceRef> m_Advertisements;
    bool m_InitializeStarted = false, m_InitializeCompleted = false, m_OnServerResponseReceived = false;

    std::queue<AdRequest> m_RequestQueue;
    // Somebody is being told how the last request ended; the next waits until all have heard.
    bool m_IsReporting = false;
    // Of the request that is being granted: who is left to be asked, and who is asked now.
    std::deque<std::string> m_ListOfAdServices;
    AdServiceRef m_CurrentProcessingAdService;
    int m_LastQuestion = 0;
    bool m_IsAttemptingToShowAd = false;
    std::string m_LocationBeingShown, m_LocationBeingCached, m_LocationPrefix, m_ViewLocation;
    float m_RequestedReward = 0;
    bool m_IsForReward = false;

    AdConfig::AdType m_CurrentAdType = AdConfig::AdType::Interstitial;
    int m_AdServiceIndex = 0;
    std::string m_LastServedService, m_SecondaryAdService;
    double m_LastShownTime = 0;
    AdConfig::AdEntry m_LastCachedRewardAd;

    // Attempts of this run and those before it, by location.
    std::map<std::string, int> m_LocationAttemptCount;

    std::function<bool()> m_CanShowAdvertisements = [] { return true; };
    Event<> m_OnAdSuccess, m_OnAdFailure, m_OnAdResult, m_AdvertisementsReady, m_OnServerResponseReceivedCallback;
    Event<bool, std::string> m_OnPreloadResult, m_OnRewardPreloadResult;
    Event<AdRewardInfo::eRewardResult, AdRewardInfo> m_OnAdRewardResult;

    int AttemptsAt(const std::string& location) const
    {
        const auto known = m_LocationAttemptCount.find(location);
        return known == m_LocationAttemptCount.end() ? 0 : known->second;
    }
};
sAdvertisementState& AdvertisementState();
}
