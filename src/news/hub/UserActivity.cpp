/*
 * Keeps one shared record of the present card, made of text values under string keys and lists of
 * shown and tapped games, and turns it into telemetry events. Callers fill the record through the
 * small setters; an opening, tap or closing method then adds the derived values and hands Send the
 * keys that its event carries. Both closing methods run BeginClosing, Send and FinishClosing in
 * that order, because the last wipes the record for the next card.
 */
#include "news/hub/UserActivity.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/CachedDownloadRequest.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/TelemetryText.h"

namespace game
{
namespace
{
// In the order in which they came; a game that comes again keeps its place.
using Creatives = std::vector<std::pair<std::string, std::string>>;

// FinishClosing replaces the whole record, so a new member starts afresh with the next card unless
// it is carried across there, as m_SessionInterstitialCount is.
struct sHubActivity
{
    // The transparent comparison lets a lookup by string_view go without building a std::string.
    std::map<std::string, std::string, std::less<>> m_HubTelemetry;
    Creatives m_CreativesTapped, m_CreativesDisplayed;
    std::vector<std::string> m_CampaignTokens, m_HubButtonAppsTappedPosition;
    int m_SessionInterstitialCount = 0;
};
PerRun<sHubActivity> s_Activity;

// For writing: a key that isn't there gets an empty entry, so reading through it would leave that
// entry behind.
std::string& Bag(const std::string& key) { return s_Activity->m_HubTelemetry[key]; }

// Copies just the listed keys, and a key that was not set goes out as UNKNOWN. The record stays as
// it is, so one value can go along with several events until the card closes.
void Send(const char* event, std::initializer_list<const char*> keys)
{
    TelemetryParameters parameters;
    for (const char* const key : keys)
        parameters[key] = GetValue(s_Activity->m_HubTelemetry, key, UserActivity::UNKNOWN);
    PemboTelemetry::LogEvent(event, parameters);
}

// "App_Banner_A_1920x1080.mp4" is "App_Banner_A", and has the format "1920x1080.mp4". Names of fewer parts are left out.
std::vector<std::string> WithoutFormats(const std::vector<std::string>& assets)
{
    std::vector<std::string> names;
    for (const std::string& asset : assets)
    {
        // With the dot turned into an underscore, one split is enough: App, Banner, A, 1920x1080
        // and mp4 are five parts, of which the last two are format and extension.
        std::vector<std::string> parts = Split(ReplaceAll(asset, ".", "_"), '_');
        // "App_1920x1080.mp4" makes three parts and is skipped. At least two parts are thus left
        // for the name after the cut.
        if (parts.size() < 4)
            continue;
        // Copies and not references, since the resize below destroys both elements.
        const std::string extension = parts.back(), format = parts[parts.size() - 2];
        if (!extension.empty() && !format.empty())
            parts.resize(parts.size() - 2);
        names.push_back(Join(parts, "_"));
        // Each asset overwrites the one before. Summarise handles the tapped list after the shown
        // one, so a tapped asset has the last word on the format.
        Bag("creative_format") = format + "." + extension;
    }
    return names;
}

// Works out the list values anew from the record, so it can run at a tap and again at the close
// without counting anything twice. Interstitials pass true and report names without their formats;
// the hub reports the names as they are.
void Summarise(bool isWithoutFormats)
{
    const sHubActivity& activity = *s_Activity;
    const auto assetsOf = [&](const Creatives& creatives)
    {
        const auto assets = creatives | std::views::values;
        const std::vector<std::string> list(assets.begin(), assets.end());
        return isWithoutFormats ? WithoutFormats(list) : list;
    };
    const std::vector<std::string> owned = Split(UserActivity::ListOfInstalledApps(), ',');
    const auto isTapped = [&](const std::string& app)
    { return std::ranges::find(activity.m_CreativesTapped, app, &Creatives::value_type::first) != activity.m_CreativesTapped.end(); };

    Bag("list_download_tapped") = JoinOr(activity.m_CreativesTapped | std::views::keys, ",", UserActivity::NO_TAP);
    // Counts installed games among the tapped ones: with A and B installed, a tap on B gives 1 and
    // a tap on C gives 0.
    Bag("nb_icons_tapped_owned") = std::to_string(std::ranges::count_if(owned, isTapped));
    Bag("nb_icons_displayed") = std::to_string(activity.m_CreativesDisplayed.size());
    Bag("list_games_displayed") = JoinOr(activity.m_CreativesDisplayed | std::views::keys, ",", UserActivity::UNKNOWN);
    Bag("list_creatives_displayed") = JoinOr(assetsOf(activity.m_CreativesDisplayed), ",", UserActivity::UNKNOWN);
    Bag("list_creatives_tapped") = JoinOr(assetsOf(activity.m_CreativesTapped), ",", UserActivity::NO_TAP);
}

// Completes the record and has to run before Send, which reads nothing but the values under the
// keys.
void BeginClosing(bool isInterstitial)
{
    Bag("campaign_name") = JoinOr(s_Activity->m_CampaignTokens, ",", UserActivity::NO_TAP);
    // Here and below, try_emplace leaves a value alone that was set while the card was open. An
    // assignment would overwrite the real answer or reason with the default.
    s_Activity->m_HubTelemetry.try_emplace("early_concept_response", "N/A");
    s_Activity->m_HubTelemetry.try_emplace("close_reason", "Play");
    Summarise(isInterstitial);
}

// Has to come after Send, as it empties the values that Send reads.
void FinishClosing()
{
    // Put aside because the assignment below resets it too, while interstitials are numbered
    // across cards.
    const int count = s_Activity->m_SessionInterstitialCount;
    *s_Activity = {};
    s_Activity->m_SessionInterstitialCount = count;
}
}

// What the card's parts have to say

void UserActivity::AddToHubTelemery(const std::string& key, std::string value) { Bag(key) = std::move(value); }
std::string UserActivity::GetValueForKey(std::string_view key) { return GetValue(s_Activity->m_HubTelemetry, key); }

void UserActivity::CreativesTapped(const std::string& app, const std::string& asset) { s_Activity->m_CreativesTapped = {{app, asset}}; }

void UserActivity::CreativesDisplayed(const std::string& app, const std::string& asset, bool isVideo)
{
    Creatives& shown = s_Activity->m_CreativesDisplayed;
    if (isVideo)
        shown.clear();
    // A game shown again changes its asset in place: A with x, B with y, then A with z leaves A
    // with z and B with y, a count of 2.
    if (const auto known = std::ranges::find(shown, app, &Creatives::value_type::first); known != shown.end())
        known->second = asset;
    else
        shown.emplace_back(app, asset);
}

// Tokens pile up in the order of the calls, repeated ones included, until the close joins them as
// campaign_name.
void UserActivity::PromptStore(const std::string& campaignToken) { s_Activity->m_CampaignTokens.push_back(campaignToken); }
void UserActivity::AddHubButtonAppTappedPosition(const std::string& position)
{
    // Reported by CloseHub alone; closing an interstitial drops these positions unsent.
    s_Activity->m_HubButtonAppsTappedPosition.push_back(position);
}
std::string UserActivity::ListOfInstalledApps() { return PemboNetworkService::ListOfInstalledApps(); }
std::string UserActivity::GetCurrentSessionInterstitialCount() { return std::to_string(s_Activity->m_SessionInterstitialCount); }

// All six values are written at each call, so none is left over from an earlier request. Without a
// request the numbers are 0 and the source is "Local".
void UserActivity::SetCDNAnalytics(Ref<CachedDownloadRequest> request)
{
    Bag("KB_size") = request ? std::to_string(request->KBsDownloaded()) : "0";
    Bag("KB_speed") = request ? NumberText(request->DataTransferSpeed()) : "0";
    Bag("download_time") = request ? NumberText(request->DownloadTime()) : "0";
    Bag("serving_info") = request ? request->SeverInfo() : "Local";
    Bag("response_time") = request ? NumberText(request->ResponseTime()) : "0";
    // A missing request counts as loaded from the cache, and is tested first so that it is not
    // read.
    Bag("loaded_from_cache") = TelemetryText(!request || request->LoadedFromCache());
}

// Events

void UserActivity::OpenHub()
{
    // Summarise sets this too, but runs only at a tap or a close, so the opening event needs a
    // count of its own.
    Bag("nb_icons_displayed") = std::to_string(s_Activity->m_CreativesDisplayed.size());
    Send("OpenHub",
         {"open_reason", "icon_button_tapped", "button_animation", "nb_icons_displayed", "entry_point", "entry_point_details", "hub_type"});
}

void UserActivity::OpenInterstitial()
{
    // Raised at the opening, so the first interstitial of a run reports position 1 when it closes.
    ++s_Activity->m_SessionInterstitialCount;
    Bag("nb_icons_displayed") = std::to_string(s_Activity->m_CreativesDisplayed.size());
    Send("OpenInterstitial", {"open_reason", "icon_button_tapped", "nb_icons_displayed", "entry_point", "entry_point_details", "hub_type"});
}

void UserActivity::TapCTAPNHub()
{
    // The record is not wiped after a tap, so the closing event still has all that was gathered.
    Summarise(false);
    Send("TapCTAPNHub", {"open_reason", "icon_button_tapped", "entry_point", "hub_type", "app_name", "app_postion", "list_download_tapped",
                         "list_creatives_displayed", "list_creatives_tapped", "list_games_displayed", "nb_icons_displayed",
                         "nb_icons_tapped_owned", "button_animation"});
}

void UserActivity::CloseInterstitial()
{
    BeginClosing(true);
    Bag("position_number_session") = GetCurrentSessionInterstitialCount();
    Send("CloseInterstitial", {"nb_icons_tapped_owned",
                               "creative_format",
                               "entry_point",
                               "entry_point_details",
                               "hub_type",
                               "close_reason",
                               "early_concept_response",
                               "total_duration",
                               "nb_download_tapped",
                               "list_games_displayed",
                               "list_creatives_displayed",
                               "list_download_tapped",
                               "list_creatives_tapped",
                               "campaign_name",
                               "connection_status",
                               "connection_type",
                               "position_number_session",
                               "loaded_from_cache",
                               "response_time",
                               "download_time",
                               "KB_size",
                               "KB_speed",
                               "serving_info"});
    FinishClosing();
}

void UserActivity::CloseHub()
{
    BeginClosing(false);
    // Has to be joined before FinishClosing, which empties the list.
    Bag("position_game_tapped") = JoinOr(s_Activity->m_HubButtonAppsTappedPosition, ",", NO_TAP);
    Send("CloseHub", {"nb_icons_tapped_owned", "icon_button_tapped", "button_animation", "entry_point", "entry_point_details", "hub_type",
                      "close_reason", "early_concept_response", "total_duration", "nb_icons_displayed", "nb_download_tapped",
                      "list_games_displayed", "list_creatives_displayed", "list_download_tapped", "list_creatives_tapped", "campaign_name",
                      "position_game_tapped", "connection_status", "connection_type"});
    FinishClosing();
}
}
