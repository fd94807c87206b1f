/*
 * Keeps a player's record of installs and launches from run to run and turns it into user
 * properties for the telemetry. The constructor reads the saved record, InitializeUserTelemetry
 * counts this launch in it and saves it, and BuildUserProperties sends what was counted. While a
 * restore from the cloud is awaited, saving does nothing; once the account has been read,
 * OnAccountRead takes up the account's record and counts the launch there. The network id has to
 * be set before InitializeUserTelemetry, which copies it into the record.
 */
#include "telemetry/player/PemboNetworkUser.h"

#include "core/extensions/StringExtensions.h"
#include "core/json/JsonConvert.h"
#include "core/log/Depembo.h"
#include "persistence/cloud/CloudSaving.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/time/Timestamp.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/player/PemboNetworkTelemetry.h"
#include "telemetry/player/PlayerTiers.h"
#include "telemetry/player/SearchAdAttributionDetailsListener.h"

namespace game
{
namespace
{
PerRun<Held<PemboNetworkUser>> s_Current;

bool IsUnknown(const std::string& date) { return date.empty() || EqualsIgnoringCase(date, "UNKNOWN"); }

// A date that can't be parsed leaves days as it was, so an empty ReInstallDate keeps the count
// already in the record. Part days are dropped: from "2026-12-20" to ten in the morning of the
// 23rd makes 3.
void CountDays(const std::string& since, int& days)
{
    if (const auto date = ParseDate(since, Timestamp::DATE_FORMAT))
        days = int(std::chrono::floor<std::chrono::days>(Timestamp::GetDateTime() - *date).count());
}
}

Ref<PemboNetworkUser> PemboNetworkUser::Current() { return *s_Current; }
void PemboNetworkUser::LoadCurrent() { *s_Current = Ref(new PemboNetworkUser); }

bool PemboNetworkUser::IsAppInstalled(std::string_view app)
{
    // Codes are compared whole, so "AB" isn't found in "ABC,DE". Without a current user the list
    // is empty and the answer is no.
    const std::vector<std::string> installed =
        Current() ? Split(Current()->m_UserTelemetry.ListOfInstalledApps, ',') : std::vector<std::string>();
    return !app.empty() && std::ranges::find(installed, app) != installed.end();
}

PemboNetworkUser::PemboNetworkUser() { LoadRecord(); }

void PemboNetworkUser::LoadRecord()
{
    const std::string saved = SaveManager::Instance()->Load(PEMBO_NETWORK_TELEMETRY_SAVE_KEY, "");
    if (saved.empty())
        return;
    // Unreadable text must not stop the start. The record then keeps its defaults, as both callers
    // come here with a fresh one.
    try
    {
        m_UserTelemetry = JsonConvert::Deserialize<PemboNetworkTracking>(saved);
    }
    catch (const JsonError& error)
    {
        Depembo::LogWarning("The record of the player can't be read and begins anew: " + std::string(error.what()));
    }
}

std::string PemboNetworkUser::PlayerTierByLocale() { return PlayerDefinition::CountryTierByLocale(); }
std::string PemboNetworkUser::PlayerSpendingTier() const { return RevenueDefinition::GetPlayerSpendingTier(m_UserTelemetry.TotalRevenue); }

void PemboNetworkUser::InitializeUserTelemetry(const std::string& projectID)
{
    m_UserTelemetry.ProjectID = projectID;
    if (const auto searchAds = SearchAdAttributionDetailsListener::Instance())
        searchAds->Result.AddOnce(this, &PemboNetworkUser::OnSearchAdResultReceived);
    LoadTelemetryData();
    SaveTelemetry();
    // In this case the save above was skipped; OnAccountRead makes up for it through
    // BuildUserProperties.
    if (CloudSaving::IsRestoreAwaited())
        CloudSaving::ReadComplete(this, Bind(this, &PemboNetworkUser::OnAccountRead));
}

// On a new device the player's record comes after the start, which counts there too.
void PemboNetworkUser::OnAccountRead()
{
    // Emptied before loading, so that an account without a saved record begins at the defaults and
    // this launch isn't counted on top of itself. With 41 launches in the account,
    // LoadTelemetryData makes 42 and the local count is dropped. The project and the list of apps
    // describe this run and device, so they are carried over.
    const PemboNetworkTracking here = std::exchange(m_UserTelemetry, {});
    LoadRecord();
    m_UserTelemetry.ProjectID = here.ProjectID;
    m_UserTelemetry.ListOfInstalledApps = here.ListOfInstalledApps;
    LoadTelemetryData();
    BuildUserProperties();
}

void PemboNetworkUser::OnSearchAdResultReceived(const Hashtable&, bool userClickedSearchAd)
{
    // Taken off first, so that a later result isn't logged as a second source.
    SearchAdAttributionDetailsListener::Instance()->Result.Remove(this, &PemboNetworkUser::OnSearchAdResultReceived);
    m_UserTelemetry.SearchAdDataAvailable = userClickedSearchAd;
    PemboNetworkTelemetry::LogIdentifySource();
    SaveTelemetry();
}

void PemboNetworkUser::CountAdSeen()
{
    SetUserProperty("total_ads_seen", std::to_string(++m_UserTelemetry.TotalAdsSeen));
    SaveTelemetry();
}

void PemboNetworkUser::LoadTelemetryData()
{
    PemboNetworkTracking& record = m_UserTelemetry;
    const Ref<SaveManager> saves = SaveManager::Instance();
    // SaveTelemetry sets this mark, so an installation counts once. It must be counted before the
    // dates below, which depend on the number.
    if (!saves->ContainsKey(PEMBO_NETWORK_INSTALLED_KEY))
        ++record.TotalNbInstall;
    const std::string today = Timestamp::Today();
    if (IsUnknown(record.InitialInstallDate))
        record.InitialInstallDate = today;
    // With a first installation both dates are the same; from the second on, a missing date can
    // only be given as today.
    if (IsUnknown(record.FirstTimeInstallDate))
        record.FirstTimeInstallDate = record.TotalNbInstall < 2 ? record.InitialInstallDate : today;
    // A record with 1 install and no mark on this device comes here with 2, so a first launch is
    // dated today as a reinstall and the days since then are 0.
    if (saves->IsFirstLaunch() && record.TotalNbInstall > 1)
        record.ReInstallDate = today;
    CountDays(record.FirstTimeInstallDate, record.NbDaysSinceInitialInstall);
    CountDays(record.ReInstallDate, record.NbDaysSinceReInstall);
    ++record.TotalNbLaunch;
    record.iCloudEnabled = saves->iCloudEnabled();
    // Replaces the "Unknown" of a fresh record. An id not yet set leaves this empty, and
    // BuildUserProperties then sends no "pembo_id".
    record.PemboID = m_PemboNetworkID;
}

void PemboNetworkUser::BuildUserProperties()
{
    const PemboNetworkTracking& record = m_UserTelemetry;
    SetUserProperty("list_app_current", record.ListOfInstalledApps);
    if (!record.ListOfInstalledApps.empty())
        SetUserProperty("nb_app_current", std::to_string(Split(record.ListOfInstalledApps, ',').size()));
    if (!record.ProjectID.empty())
        SetUserProperty("project_name", record.ProjectID);
    // The record's id decides whether the property is sent; the value sent is
    // PemboTelemetry::PLAYER.
    if (!record.PemboID.empty())
        SetUserProperty("pembo_id", PemboTelemetry::PLAYER);
    SetUserProperty("NB_DAYS_SINCE_INITIAL_INSTALL", std::to_string(record.NbDaysSinceInitialInstall));
    SetUserProperty("NB_DAYS_SINCE_REINSTALL", std::to_string(record.NbDaysSinceReInstall));
    SetUserProperty("total_ads_seen", std::to_string(record.TotalAdsSeen));
    SetUserProperty("app_orientation", PemboNetworkTelemetry::GetIsLandscape() ? "Landscape" : "Portrait");
    SaveTelemetry();
}

// What is saved counts for the account too, and must not take the place of what it has.
void PemboNetworkUser::SaveTelemetry() const
{
    // Changes stay in memory until then.
    if (CloudSaving::IsRestoreAwaited())
        return;
    // The mark and the record go together: a record saved without the mark would count the same
    // installation again at the next start.
    SaveManager::Instance()->Save(PEMBO_NETWORK_INSTALLED_KEY, true);
    SaveManager::Instance()->Save(PEMBO_NETWORK_TELEMETRY_SAVE_KEY, JsonConvert::Serialize(m_UserTelemetry));
}

void PemboNetworkUser::SetUserProperty(const std::string& key, const std::string& value)
{
    PemboTelemetry::SetUserProperties({{key, value}});
}
}
