/*
 * Decides which games a list keeps and in what order, changing the caller's list in place.
 */
#include "news/catalogue/AppFilter.h"

#include "core/extensions/StringExtensions.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/PemboNetworkDistribution.h"
#include "telemetry/player/PemboNetworkUser.h"

namespace game
{
bool AppFilter::IsAppInstalled(std::string_view app) { return PemboNetworkUser::IsAppInstalled(app); }

void AppFilter::FilterApps(std::vector<std::string>& apps, bool showsInstalled, bool reprioritizesInstalled)
{
    std::erase_if(apps, [&](const std::string& app)
                  { return !PemboNetworkDistributionUtility::IsAppAvailable(app) || (!showsInstalled && IsAppInstalled(app)); });
    if (reprioritizesInstalled)
        MoveInstalledAppsBack(apps);
}

std::size_t AppFilter::MoveInstalledAppsBack(std::vector<std::string>& apps)
{
    std::vector<std::string> others, installed;
    // The installed check takes the part before the first '_', or the whole code if there is none.
    // With A installed, A_1, B, C becomes B, C, A_1 and the result is 2, where the installed ones
    // begin.
    for (std::string& app : apps)
        (IsAppInstalled(app.substr(0, app.find('_'))) ? installed : others).push_back(std::move(app));
    apps = others;
    apps.insert(apps.end(), installed.begin(), installed.end());
    return others.size();
}

void AppFilter::PlaceTheBand(std::vector<std::string>& apps)
{
    constexpr const char* BAND = "ZNQ";
    constexpr std::size_t PLACE = 4;
    // Taken out first, so the place counts the others only: after four of them, or last if there
    // are fewer. Duplicates become one, and a list without it stays as it is.
    if (std::erase(apps, BAND) > 0)
        apps.insert(apps.begin() + std::ptrdiff_t(std::min(PLACE, apps.size())), BAND);
}
}
