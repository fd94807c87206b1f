#include "network/catalogue/AppFilter.h"

#include "core/extensions/StringExtensions.h"
#include "network/PemboNetworkService.h"

namespace game
{
bool AppFilter::IsAppInstalled(std::string_view app)
{
    const std::vector<std::string> installed = Split(PemboNetworkService::ListOfInstalledApps(), ',');
    return !app.empty() && std::ranges::find(installed, app) != installed.end();
}
}
