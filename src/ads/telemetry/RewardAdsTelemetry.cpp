/*
 * Sends an event for each step of a rewarded advertisement and keeps running totals for the
 * player. The button functions store where the offer was and what it was worth in s_Reward, and
 * CloseRewardedAd reads that back, so the end is reported for the button used last. Totals pass
 * through Add and Keep, which set a user property and also write the user's record if there is a
 * user.
 */
#include "ads/telemetry/RewardAdsTelemetry.h"

#include "telemetry/PemboTelemetry.h"
#include "telemetry/TelemetryText.h"
#include "telemetry/player/PemboNetworkUser.h"

namespace game
{
namespace
{
// Goes with the button and close events; CacheRewardedAd gets its type from the caller instead.
constexpr const char* TYPE = "ThirdParty";

// Of the last button.
struct sReward
{
    // These defaults are what a close reports when no button event came before it in the run.
    std::string m_EntryPoint = "Unknown", m_EntryPointDetails = "Unknown";
    int m_CurrencyValueRewarded = 0;
};
PerRun<sReward> s_Reward;

TelemetryParameters DescribeReward()
{
    return {{"entry_point", s_Reward->m_EntryPoint},
            {"entry_point_details", s_Reward->m_EntryPointDetails},
            {"currency_given_qty", std::to_string(s_Reward->m_CurrencyValueRewarded)},
            {"type", TYPE}};
}

void LogRewardedAdButtonEvent(const char* eventName, const std::string& entryPoint, const std::string& entryPointDetails,
                              int currencyValueRewarded)
{
    *s_Reward = {entryPoint, entryPointDetails, currencyValueRewarded};
    // DescribeReward reads s_Reward and not the arguments, so the assignment has to come first.
    PemboTelemetry::LogEvent(eventName, DescribeReward());
}

// Without a user of the maker's network there is no record.
template <class T>
void Keep(T PemboNetworkTracking::* field, T value, const char* property, const std::string& text)
{
    // Set before the user is looked up, so the property is sent on even when there is no record to
    // write.
    PemboTelemetry::SetUserProperty(property, text);
    const Ref<PemboNetworkUser> user = PemboNetworkUser::Current();
    if (!user)
        return;
    // The member pointer chooses the field, which lets the int totals and the bool eligibility
    // share this function.
    user->UserTelemetry().*field = value;
    user->SaveTelemetry();
}

void Add(int PemboNetworkTracking::* total, int amount, const char* property)
{
    const Ref<PemboNetworkUser> user = PemboNetworkUser::Current();
    // The record holds the old total: with 40 there and an amount of 25, record and property both
    // become 65. Without a user the sum is the amount alone.
    const int sum = (user ? user->UserTelemetry().*total : 0) + amount;
    Keep(total, sum, property, std::to_string(sum));
}
}

void RewardAdsTelemetry::CacheRewardedAd(const std::string& adResult, const std::string& adType)
{
    PemboTelemetry::LogEvent("CacheRewardedAd", {{"result", adResult}, {"type", adType}});
}

void RewardAdsTelemetry::ShowRewardedAdButton(const std::string& entryPoint, const std::string& entryPointDetails,
                                              int currencyValueRewarded)
{
    LogRewardedAdButtonEvent("ShowRewardedAdButton", entryPoint, entryPointDetails, currencyValueRewarded);
}

void RewardAdsTelemetry::TapRewardedAdButton(const std::string& entryPoint, const std::string& entryPointDetails, int currencyValueRewarded)
{
    LogRewardedAdButtonEvent("TapRewardedAdButton", entryPoint, entryPointDetails, currencyValueRewarded);
    // Of the three button events, this one alone also raises a total.
    Add(&PemboNetworkTracking::TotalRewardedAdButtonTaps, 1, "AD_REWARDED_TOTAL_TAPS");
}

void RewardAdsTelemetry::TapRewardedAdCTA(const std::string& entryPoint, const std::string& entryPointDetails, int currencyValueRewarded)
{
    LogRewardedAdButtonEvent("TapRewardedAdCTA", entryPoint, entryPointDetails, currencyValueRewarded);
}

void RewardAdsTelemetry::UpdateTotalRewardedAdsCached()
{
    Add(&PemboNetworkTracking::TotalRewardedAdsCached, 1, "AD_REWARDED_TOTAL_CACHE");
}
void RewardAdsTelemetry::UpdateTotalRewardedAdsViewed()
{
    Add(&PemboNetworkTracking::TotalRewardedAdsViewed, 1, "AD_REWARDED_TOTAL_VIEWS");
}
void RewardAdsTelemetry::UpdateTotalCurrencyFromRewardedAds(int currencyValue)
{
    Add(&PemboNetworkTracking::TotalCurrencyFromRewardedAds, currencyValue, "AD_REWARDED_TOTAL_CURRENCY");
}

void RewardAdsTelemetry::CloseRewardedAd(AdRewardInfo::eRewardResult result, double duration, bool isSkippable)
{
    using eResult = AdRewardInfo::eRewardResult;
    // The order matters. A success that couldn't be skipped is NotSkippable, a failure is Skipped
    // whatever isSkippable says, and the rest, such as a success that could have been skipped, is
    // NotSkipped.
    const eSkipResult skipped = result == eResult::REWARD_SUCCESS && !isSkippable ? eSkipResult::NotSkippable
                                : result == eResult::REWARD_FAILED                ? eSkipResult::Skipped
                                                                                  : eSkipResult::NotSkipped;
    // A copy of the button's four parameters, to which the three of the close are added.
    TelemetryParameters parameters = DescribeReward();
    parameters["skippable_result"] = engine::NameOf(skipped);
    // The cast drops the fraction: 29.9 seconds are sent as "29".
    parameters["total_duration"] = std::to_string(std::int64_t(duration));
    parameters["exit_reason"] = "ReturnGame";
    PemboTelemetry::LogEvent("CloseRewardedAd", parameters);
}

void RewardAdsTelemetry::UpdateRewardedAdsEligibility(bool isEligible)
{
    Keep(&PemboNetworkTracking::RewardedAdsEligible, isEligible, "AD_REWARDED_ELIGIBLE", TelemetryText(isEligible));
}
}
