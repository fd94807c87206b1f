#pragma once

#include "ads/AdRewardInfo.h"

namespace game
{
// How rewarded advertisements fare: whether there was one, who asked for it, how it ended. What the player has got over time is kept in
// his record.
class RewardAdsTelemetry
{
public:
    enum class eSkipResult
    {
        Unknown,
        Skipped,
        NotSkipped,
        NotSkippable,
    };

    // "success" or "failure", and the kind of service.
    static void CacheRewardedAd(const std::string& adResult, const std::string& adType);
    static void UpdateTotalRewardedAdsCached();
    // A button for one is shown, then tapped. From where, and for how much; the end tells the same.
    static void ShowRewardedAdButton(const std::string& entryPoint, const std::string& entryPointDetails, int currencyValueRewarded);
    static void TapRewardedAdButton(const std::string& entryPoint, const std::string& entryPointDetails, int currencyValueRewarded);
    static void TapRewardedAdCTA(const std::string& entryPoint, const std::string& entryPointDetails, int currencyValueRewarded);
    static void UpdateTotalRewardedAdsViewed();
    static void UpdateTotalCurrencyFromRewardedAds(int currencyValue);
    // Duration in seconds.
    static void CloseRewardedAd(AdRewardInfo::eRewardResult result, double duration, bool isSkippable);
    static void UpdateRewardedAdsEligibility(bool isEligible);
};
}
