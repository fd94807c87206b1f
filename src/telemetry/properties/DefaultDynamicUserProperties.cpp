/*
 * Supplies the user properties that have to be asked for anew, as a map from name to a function
 * giving the current text. Preferences and the days since the last launch come from the save
 * manager, the language and region from the localization service. Where one of these isn't there
 * yet, a fallback is given instead.
 */
#include "telemetry/properties/DefaultDynamicUserProperties.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/Dates.h"
#include "localization/ILocalizationService.h"
#include "persistence/device/Device.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "telemetry/TelemetryText.h"
#include "telemetry/properties/TelemetryLocationInfo.h"

namespace game
{
namespace
{
// Empty until the days have been worked out; after that it holds the answer for the rest of the
// run.
PerRun<std::string> s_DaysSinceLastLaunch;

// The properties are also looked at before the save manager stands, and must not make it.
std::string Preference(std::string_view key, bool otherwise)
{
    return TelemetryText(SaveManager::IsInstanceNull() ? otherwise : SaveManager::Instance()->Load(key, otherwise));
}
}

std::map<std::string, UserProperties::Provider> DefaultDynamicUserProperties::KeyValuePairs()
{
    return {
        {"DEVICE_LOCATION", TelemetryLocationInfo::GetNativeCountryCode},
        {"INTERNAL_DEVICE", [] { return TelemetryText(Device::IsInternal()); }},
        {"IS_DEVICE_AUTHENTICATED", [] { return TelemetryText(false); }},
        {"IS_MUSIC_ENABLED", [] { return Preference(UserPreferences::MusicEnabledKey(), true); }},
        {"IS_VOICEOVER_ENABLED", [] { return Preference(UserPreferences::VoiceoversEnabledKey(), true); }},
        {"LANGUAGE", GetLocaleIdentifier},
        {"NB_DAYS_SINCE_LAST_LOGIN", GetDaysSinceLastLaunch},
        {"PLATFORM", [] { return std::string("Google"); }},
    };
}

std::string DefaultDynamicUserProperties::GetLocaleIdentifier()
{
    // Both the service and its locale can be absent, and either way the answer is "Unknown".
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    return locale ? locale->ID() : TelemetryLocationInfo::Locations::UNKNOWN;
}

std::string DefaultDynamicUserProperties::GetDaysSinceLastLaunch()
{
    // The "0" given without a save manager is not kept, so a later question can still find the
    // true number. Once kept, the number must not be worked out again: the saved date is by then
    // that of this run and would give 0.
    if (!s_DaysSinceLastLaunch->empty() || SaveManager::IsInstanceNull())
        return s_DaysSinceLastLaunch->empty() ? "0" : *s_DaysSinceLastLaunch;
    // Written as text and parsed back below, so that both dates have gone through the same format
    // in local time and whole seconds. From 12/20/2026 18:00:00 to 12/23/2026 09:00:00 is 2 days
    // and 15 hours, which gives 2. Without a readable earlier date it is 0.
    const std::string now = DateText(ToLocal(UtcNow()), "MM/dd/yyyy HH:mm:ss");
    const auto last = ParseDate(SaveManager::Instance()->Load(LAST_LAUNCH_DATE_KEY, ""));
    // Less than none when somebody has turned the clock back.
    const auto days = last ? std::chrono::floor<std::chrono::days>(*ParseDate(now) - *last).count() : 0;
    *s_DaysSinceLastLaunch = std::to_string(std::max<std::int64_t>(0, days));
    // Must come after the earlier date is loaded, which it overwrites.
    SaveManager::Instance()->Save(LAST_LAUNCH_DATE_KEY, now);
    return *s_DaysSinceLastLaunch;
}

std::string DefaultDynamicUserProperties::GetStoreLocation() { return TelemetryLocationInfo::GetStoreLocation(); }
std::string DefaultDynamicUserProperties::IsAdvertisementHelperEnabled()
{
    return Preference(UserPreferences::ADVERTISEMENTS_ENABLED_KEY, false);
}
}
