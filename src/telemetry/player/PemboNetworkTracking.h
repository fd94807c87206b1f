#pragma once

#include "engine/data/JsonRecord.h"

namespace game
{
// When and how often a player has played the maker's games. His user in the maker's network keeps the one of this run; the names
// of the fields are those under which it is saved.
struct PemboNetworkTracking
{
    std::string PemboID = "Unknown", ProjectID = "Unknown";
    // The id was made in this run.
    bool PemboIDCreated = false;
    int TotalNbInstall = 0, TotalNbLaunch = 0;
    bool iCloudEnabled = false;
    bool ReInstall = false;
    // Dates as "yyyy-MM-dd"; empty as long as there is none.
    std::string FirstTimeInstallDate, InitialInstallDate, ReInstallDate;
    // He came by an advertisement.
    bool SearchAdDataAvailable = false;
    int TotalAdsSeen = 0;
    // Codes of the other games on this device, with commas between them.
    std::string ListOfInstalledApps = "Unknown";
    float TotalRevenue = 0;
    int NbDaysSinceInitialInstall = 0, NbDaysSinceReInstall = 0;
    int TotalRewardedAdsCached = 0, TotalRewardedAdsViewed = 0, TotalRewardedAdButtonTaps = 0, TotalCurrencyFromRewardedAds = 0;
    bool RewardedAdsEligible = true;

    ENGINE_RECORD(PemboID, ProjectID, PemboIDCreated, TotalNbInstall, TotalNbLaunch, iCloudEnabled, ReInstall, FirstTimeInstallDate,
                  InitialInstallDate, ReInstallDate, SearchAdDataAvailable, TotalAdsSeen, ListOfInstalledApps, TotalRevenue,
                  NbDaysSinceInitialInstall, NbDaysSinceReInstall, TotalRewardedAdsCached, TotalRewardedAdsViewed,
                  TotalRewardedAdButtonTaps, TotalCurrencyFromRewardedAds, RewardedAdsEligible)
};
}
