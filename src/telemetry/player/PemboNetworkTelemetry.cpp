/*
 * Reports installs, launches, the source of a player and the facts of the device, mostly out of
 * the current user's PemboNetworkTracking record. LogInstall decides whether this is a first
 * install and leaves the answer in s_IsFirstInstall, which Launch and the source events read, so
 * it has to run before them. Without a record the player's events are skipped, while Launch still
 * sends the hardware properties. Saved flags keep the source event and an accepted token from
 * being sent again.
 */
#include "telemetry/player/PemboNetworkTelemetry.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "device/PemboNetworkHardwareSettings.h"
#include "device/Utils.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "persistence/device/Device.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/time/Timestamp.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"
#include "telemetry/PemboTelemetryWrapperInitializer.h"
#include "telemetry/TelemetryText.h"
#include "telemetry/collector/ReportedId.h"
#include "telemetry/player/PemboNetworkUser.h"

namespace game
{
namespace
{
constexpr const char* IS_SOURCE_LOGGED_KEY = "LoggedIdentifySource";
constexpr const char* UNKNOWN = "Unknown";

// This install is the player's first.
PerRun<bool> s_IsFirstInstall;

PemboNetworkTracking* Record()
{
    // The pointer leads into the user's own record, so changes through it stay there; it is good
    // only as long as that user is.
    const Ref<PemboNetworkUser> user = PemboNetworkUser::Current();
    return user ? &user->UserTelemetry() : nullptr;
}

// "true" and "false" here, unlike elsewhere.
std::string SmallText(bool value) { return value ? "true" : "false"; }

// A first install needs an id that was made just now, at most one install and at most one launch.
void DecideFirstInstall(PemboNetworkTracking& record)
{
    // An id that was found rather than made points to an earlier install which the count has
    // missed: 1 becomes 2. A count of 0 becomes 1 and is still a reinstall, since PemboIDCreated
    // is false.
    if (!record.PemboIDCreated && record.TotalNbInstall <= 1)
        ++record.TotalNbInstall;
    *s_IsFirstInstall = record.PemboIDCreated && record.TotalNbInstall < 2 && record.TotalNbLaunch < 2;
}

void ForgetFirstInstallLater(const PemboNetworkTracking& record)
{
    if (record.TotalNbInstall > 1 || record.TotalNbLaunch > 1)
        *s_IsFirstInstall = false;
}

// What is told of a player who came by an advertisement.
TelemetryParameters DescribeSource(const PemboNetworkTracking& record)
{
    ForgetFirstInstallLater(record);
    TelemetryParameters parameters = PemboNetworkTelemetry::DescribePlayer(record);
    parameters["type"] = "UA";
    parameters["source"] = "SearchAds";
    parameters["icloud_enabled"] = TelemetryText(record.iCloudEnabled);
    parameters["reinstall"] = SmallText(!*s_IsFirstInstall);
    parameters["install_date"] = record.InitialInstallDate;
    return parameters;
}

// Cuts off and doesn't round: 0.999 gives "99%".
std::string Percent(double fraction) { return std::to_string(std::int64_t(fraction * 100)) + "%"; }

// Whole units of 1,048,576 bytes, so 1,572,864 gives "1".
std::string Megabytes(std::int64_t bytes) { return std::to_string(bytes >> 20); }
}

TelemetryParameters PemboNetworkTelemetry::DescribePlayer(const PemboNetworkTracking& record)
{
    // The player stands here as a mark; ProductAnalyticsWrapper puts its own id in its place when
    // it sends.
    return {
        {"projectID", record.ProjectID}, {"pemboID", PemboTelemetry::PLAYER}, {"total_nb_install", std::to_string(record.TotalNbInstall)}};
}

void PemboNetworkTelemetry::LogInstall()
{
    PemboNetworkTracking* const record = Record();
    if (!record || !SaveManager::Instance()->IsFirstLaunch())
        return;
    // Before DescribePlayer, because it may raise the install count that is told there.
    DecideFirstInstall(*record);
    record->InitialInstallDate = Timestamp::Today();
    TelemetryParameters parameters = DescribePlayer(*record);
    parameters["icloud_enabled"] = TelemetryText(record->iCloudEnabled);
    parameters["reinstall"] = SmallText(!*s_IsFirstInstall);
    parameters["install_date"] = record->InitialInstallDate;
    SetConnectionStatus(parameters);
    PemboTelemetry::LogEvent(*s_IsFirstInstall ? "FirstInstall" : "Reinstall", parameters);
}

void PemboNetworkTelemetry::Launch()
{
    PemboNetworkTracking* const record = Record();
    if (record && !SaveManager::IsInstanceNull())
    {
        const bool isFirst = SaveManager::Instance()->IsFirstLaunch();
        // A launch implies an install, so a count of 0 is raised in the record before it is told.
        record->TotalNbInstall = std::max(record->TotalNbInstall, 1);
        TelemetryParameters parameters = DescribePlayer(*record);
        parameters["initial_launch_date"] = InitialLaunchDate();
        parameters["total_nb_launch"] = std::to_string(record->TotalNbLaunch);
        // In the first launch exactly one of these two is "true"; in later ones both are "false".
        parameters["launch_from_first_install"] = SmallText(isFirst && *s_IsFirstInstall);
        parameters["launch_from_reinstall"] = SmallText(isFirst && !*s_IsFirstInstall);
        SetConnectionStatus(parameters);
        PemboTelemetry::LogEvent("Launch", parameters);
    }
    SetHardwareInfoProperties();
}

std::string PemboNetworkTelemetry::InitialLaunchDate()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // Written once, so later launches get the first day back and not the present one.
    if (!saves->ContainsKey(FIRST_LAUNCH_DATE_KEY))
        saves->Save(FIRST_LAUNCH_DATE_KEY, Timestamp::Today());
    return saves->Load(FIRST_LAUNCH_DATE_KEY, "");
}

void PemboNetworkTelemetry::SetConnectionStatus(TelemetryParameters& parameters)
{
    const eNetwork connection = Network::Connection();
    parameters["connection_status"] = connection == eNetwork::NONE ? "offline" : "online";
    // Whatever is neither NONE nor MOBILE is told as "wifi".
    parameters["connection_type"] = connection == eNetwork::NONE ? "No Connection" : connection == eNetwork::MOBILE ? "cellular" : "wifi";
}

// Search ads

void PemboNetworkTelemetry::LogIdentifySource()
{
    const PemboNetworkTracking* const record = Record();
    const Ref<SaveManager> saves = SaveManager::Instance();
    if (!record || saves->Load(IS_SOURCE_LOGGED_KEY, false))
        return;
    PemboTelemetry::LogEvent("IdentifySource", DescribeSource(*record));
    // Saved once the event is logged: a second call, in this run or a later one, stops at the
    // check above.
    saves->Save(IS_SOURCE_LOGGED_KEY, true);
}

void PemboNetworkTelemetry::PostAttributionTokenEvent(const std::string& token)
{
    const PemboNetworkTracking* const record = Record();
    const auto settings = FrameworkSettings::Of<PemboTelemetryWrapperSettings>();
    // Tokens go out until the server has accepted one; without an address nothing is sent.
    if (!record || settings->NetworkApiUrl().empty() || SaveManager::Instance()->Load(IS_TOKEN_SENT_KEY, false))
        return;
    TelemetryParameters body = DescribeSource(*record);
    body["token"] = token;
    body["is_dev"] = TelemetryText(Device::IsInternal());
    // This goes straight over HTTP, so the mark from DescribePlayer has to be replaced here. The
    // address serves as the key, which gives this server a name of its own for the player.
    body["pemboID"] = MakeReportedId(settings->NetworkApiUrl(), true);
    const bool isDevelopment = record->ProjectID == settings->DevelopmentProjectId();
    // The id is taken from the body and not made again: MakeReportedId may give a new one on each
    // call, and address and body would differ.
    Http::Send({.m_Url = settings->NetworkApiUrl() + (isDevelopment ? DEVELOPMENT_ATTRIBUTION_PATH : ATTRIBUTION_PATH) +
                         "?id=" + PercentEncode(body["pemboID"]) + "&app=" + PercentEncode(record->ProjectID),
                .m_Method = "POST",
                .m_Headers = {{"Content-Type", "application/json"}},
                .m_Body = PemboJson::toJson(body)},
               [](const HttpRequest& request)
               {
                   // Only a 200 sets the flag, so after any other outcome a later call sends
                   // again. The save manager may be gone by the time the answer comes.
                   if (!request.Error().empty())
                       Depembo::Log("SearchAds", "The token could not be sent: " + request.Error());
                   else if (request.Status() == 200 && !SaveManager::IsInstanceNull())
                       SaveManager::Instance()->Save(IS_TOKEN_SENT_KEY, true);
               });
}

// The device

bool PemboNetworkTelemetry::GetIsLandscape()
{
    const eOrientation screen = Orientation().m_Screen;
    return screen == eOrientation::LANDSCAPE_LEFT || screen == eOrientation::LANDSCAPE_RIGHT;
}

std::string PemboNetworkTelemetry::GetAudioOutputEntry()
{
    const std::string output = Utils::GetDeviceAudioOutput();
    if (output == "Speakers" || output == "Speaker")
        return "Device";
    // The first kind found wins: a name with both words gives "Bluetooth". Other names pass
    // unchanged.
    for (const char* const kind : {"Bluetooth", "Headphone"})
        if (output.find(kind) != output.npos)
            return kind;
    return output.empty() ? UNKNOWN : output;
}

void PemboNetworkTelemetry::SetHardwareInfoProperties()
{
    const sDeviceFacts& device = DeviceFacts();
    const std::int64_t total = Utils::GetTotalDeviceSpace(), free = Utils::GetAvailableFreeSpace();
    const std::string architecture = Utils::GetAndroidDeviceArchitecture();
    // A battery at 1, which is 100%, while charging is told as "Full".
    const bool isFull = device.m_BatteryState == "Charging" && device.m_Battery == 1;
    // A total of 0 or less gives "Unknown" and so avoids the division; 16 free of 64 gives "25%".
    // A battery level of -1 is told as "NoBattery" and must not reach Percent.
    PemboTelemetry::SetUserProperties({
        {"DEVICE_RAM", device.m_Megabytes < 1 ? UNKNOWN : std::to_string(device.m_Megabytes)},
        {"DEVICE_ARCHITECTURE", architecture.empty() ? UNKNOWN : architecture},
        {"DEVICE_TOTAL_STORAGE", total > 0 ? Megabytes(total) : UNKNOWN},
        {"DEVICE_CURRENT_STORAGE", Megabytes(free)},
        {"DEVICE_REMAINING_STORAGE", total > 0 ? Percent(double(free) / double(total)) : UNKNOWN},
        {"DEVICE_TIMEZONE", "UTC" + DurationText(LocalOffset(ValidatedTime::UtcTime()))},
        {"DEVICE_BATTERY_STATE", isFull ? "Full" : device.m_BatteryState},
        {"DEVICE_BATTERY_LEVEL", device.m_Battery == -1 ? "NoBattery" : Percent(device.m_Battery)},
        {"DEVICE_ASPECTRATIO", PemboNetworkHardwareSettings::GetAspectRatio()},
        {"DEVICE_VOLUME_SOURCE", GetAudioOutputEntry()},
        {"DEVICE_VOLUME_LEVEL", Percent(Utils::GetDeviceVolume())},
    });
}
}
