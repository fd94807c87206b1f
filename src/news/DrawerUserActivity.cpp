#include "news/DrawerUserActivity.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "device/PemboInternetReachability.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/AppFilter.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
struct sDrawerActivity
{
    std::map<std::string, std::string, std::less<>> m_DrawerTelemetry;
    // Its code and the name of its picture.
    std::optional<std::pair<std::string, std::string>> m_IconTapped;
    std::vector<std::string> m_CampaignTokens, m_DrawerAppsTappedPosition;
};
PerRun<sDrawerActivity> s_Activity;

std::string& Bag(const std::string& key) { return s_Activity->m_DrawerTelemetry[key]; }

// What nobody has said is left out.
void Send(const char* event, std::initializer_list<const char*> keys)
{
    TelemetryParameters parameters;
    for (const char* const key : keys)
        if (const auto said = s_Activity->m_DrawerTelemetry.find(key); said != s_Activity->m_DrawerTelemetry.end())
            parameters[key] = said->second;
    PemboTelemetry::LogEvent(event, parameters);
}

std::vector<std::string> AddAppsOwned()
{
    const std::vector<std::string> owned = Split(PemboNetworkService::ListOfInstalledApps(), ',');
    Bag("nb_apps_owned") = std::to_string(owned.size());
    Bag("list_apps_owned") = JoinOr(owned, ",", DrawerUserActivity::NO_APPS);
    return owned;
}

void SetNoAppsDisplayed()
{
    Bag("list_icons_displayed") = DrawerUserActivity::NO_APPS;
    Bag("nb_icons_displayed") = "0";
}

void AddConnectionInfo()
{
    const bool isOnline = PemboInternetReachability::Instance()->IsInternetReachable();
    const bool isLocal = PemboInternetReachability::NetworkReachability() == eNetwork::LOCAL;
    Bag("connection_status") = isOnline ? "online" : "offline";
    Bag("connection_type") = !isOnline ? "No Connection" : isLocal ? "wifi" : "cellular";
}

void AddIconTapped(const std::vector<std::string>& owned)
{
    const auto& tapped = s_Activity->m_IconTapped;
    Bag("nb_icons_tapped") = tapped ? "1" : "0";
    Bag("list_icons_tapped") = tapped ? tapped->first : DrawerUserActivity::NO_TAP;
    Bag("list_icons_tapped_details") = tapped ? tapped->second : DrawerUserActivity::NO_TAP;
    Bag("nb_icons_tapped_owned") = std::to_string(tapped ? std::ranges::count(owned, tapped->first) : 0);
}
}

void DrawerUserActivity::AddTelemetry(const std::string& key, std::string value) { Bag(key) = std::move(value); }
void DrawerUserActivity::IconTapped(const std::string& app, const std::string& asset) { s_Activity->m_IconTapped = {app, asset}; }
void DrawerUserActivity::PromptStore(const std::string& campaignToken) { s_Activity->m_CampaignTokens.push_back(campaignToken); }
void DrawerUserActivity::AddDrawerAppTappedPosition(const std::string& position)
{
    s_Activity->m_DrawerAppsTappedPosition.push_back(position);
}

void DrawerUserActivity::OpenPNDrawer()
{
    if (!s_Activity->m_DrawerTelemetry.contains("list_icons_displayed"))
        SetNoAppsDisplayed();
    AddAppsOwned();
    Send("OpenPNDrawer", {"entry_point", "list_icons_displayed", "nb_icons_displayed", "nb_apps_owned", "list_apps_owned"});
}

void DrawerUserActivity::OpenPNPromptDrawer()
{
    const bool isOwned = AppFilter::IsAppInstalled(GetValue(s_Activity->m_DrawerTelemetry, "app_name"));
    Bag("app_currently_installed") = isOwned ? "true" : "false";
    Send("OpenPNPromptDrawer", {"entry_point", "app_name", "app_name_details", "app_position", "list_icons_displayed", "nb_icons_displayed",
                                "app_currently_installed"});
}

void DrawerUserActivity::ClosePNLandingPage()
{
    Bag("position_game_tapped") = JoinOr(s_Activity->m_DrawerAppsTappedPosition, ",", NO_TAP);
    Bag("campaign_name") = JoinOr(s_Activity->m_CampaignTokens, ",", NO_TAP);
    AddIconTapped(AddAppsOwned());
    for (const auto& [key, otherwise] :
         {std::pair("close_reason", "Play"), {"early_concept_response", "N/A"}, {"duration", "0"}, {"drawer_displayed", "false"}})
        s_Activity->m_DrawerTelemetry.try_emplace(key, otherwise);
    if (Bag("drawer_displayed") == "false" || !s_Activity->m_DrawerTelemetry.contains("list_icons_displayed"))
        SetNoAppsDisplayed();
    AddConnectionInfo();
    Send("CloseLandingPage",
         {"entry_point", "nb_icons_tapped", "list_icons_displayed", "nb_icons_displayed", "list_apps_owned", "nb_apps_owned",
          "list_icons_tapped", "list_icons_tapped_details", "campaign_name", "nb_icons_tapped_owned", "duration", "drawer_displayed",
          "close_reason", "early_concept_response", "position_game_tapped", "connection_status", "connection_type"});
    *s_Activity = {};
}
}
