/*
 * Answers for whom advertisements are and when parents are warned, and keeps the number of
 * attempts at each location. The counts lie both in the shared state and in the save. A change of
 * country clears them and makes the player's age be forgotten, so that the gates begin anew. The
 * country filters, the challenge type and the parents' switch are read afresh at each question.
 */
#include "ads/AdvertisementState.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientLocale.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/gates/AgeGateInitializer.h"
#include "settings/gates/PlayerAge.h"
#include "settings/screen/SettingsInitializer.h"

// For whom advertisements are, what parents are told first, and whether they have switched them off.

namespace game
{
namespace
{
// Places are saved by their names. Those that are named after events have names that others may use, too.
std::string AttemptKey(const std::string& location)
{
    // A location from the telemetry list, say X, is saved as LogEvent.X, another under its bare
    // name. The key therefore depends on the configuration in force.
    const auto& events = AdvertisementHelper::Configuration()->ListOfEnabledTelemetryLocations();
    return (std::ranges::find(events, location) == events.end() ? "" : "LogEvent.") + location;
}
}

bool AdvertisementHelper::IsUnderage() { return PlayerAge::IsUnderage(); }
void AdvertisementHelper::UpdateUnderageStatus() { PlayerAge::UpdateUnderageStatus(); }

int AdvertisementHelper::LoadAttempt(const std::string& location)
{
    // The count in memory is just the fallback for a location that has nothing saved.
    return SaveManager::Instance()->Load(AttemptKey(location), AdvertisementState().AttemptsAt(location));
}

int AdvertisementHelper::IncreaseAttempt()
{
    // Copied from the state. When no location is being shown, nothing is counted or saved.
    const std::string location = LocationBeingShown();
    if (location.empty())
        return 0;
    const int attempts = LoadAttempt(location) + 1;
    AdvertisementState().m_LocationAttemptCount[location] = attempts;
    SaveManager::Instance()->Save(AttemptKey(location), attempts);
    return attempts;
}

void AdvertisementHelper::ResetAttemptCount()
{
    for (const auto& [location, attempts] : std::exchange(AdvertisementState().m_LocationAttemptCount, {}))
        SaveManager::Instance()->Remove(AttemptKey(location));
}

bool AdvertisementHelper::ShouldShowAdvertisementWarning()
{
    // Counts before any setting is looked at, so a call moves the count even when warnings are
    // off.
    const int attempt = IncreaseAttempt();
    const Ref<AdvertisementHelperConfiguration> configuration = Configuration();
    if (!configuration->AdvertisementWarningEnabled())
        return false;
    if (configuration->AdvertisementWarningShowOnce())
        return attempt == 1;
    const int frequency = configuration->AdvertisementWarningFrequency();
    // With a frequency of 3 the warning comes at attempts 3, 6 and 9. The test for a positive
    // number comes first, as a remainder by zero is undefined.
    return frequency > 0 && attempt % frequency == 0;
}

std::vector<std::string> AdvertisementHelper::CountriesFilteredByAction(std::string_view action)
{
    // An action that is missing or is not a table gives an empty list, which callers take as no
    // filter.
    const JsonValue* const filter = Configuration()->FilterActions().Find(action);
    const Hashtable* const table = filter ? filter->As<Hashtable>() : nullptr;
    return table ? table->GetTexts("Countries") : std::vector<std::string>();
}

bool AdvertisementHelper::IsAdvertisementMixedAudienceGateEnabledByCountry()
{
    const auto isAmong = [country = DataServerClient::ClientCountryCode()](const std::vector<std::string>& countries)
    { return std::ranges::find(countries, country) != countries.end(); };
    // A filled list of enabled countries decides alone, and the disabled ones are then not looked
    // at. With both lists empty the gate is on everywhere.
    if (const auto enabled = CountriesFilteredByAction("EnabledMixedAudienceAgeGate"); !enabled.empty())
        return isAmong(enabled);
    return !isAmong(CountriesFilteredByAction("DisabledMixedAudienceAgeGate"));
}

bool AdvertisementHelper::IsUnknownCountryCode(std::string_view code)
{
    return code.empty() || DataServerClientLocale::IsUnknownCountryCode(code);
}

void AdvertisementHelper::CheckCountryChange(const std::string& newCountry)
{
    // A country that could not be told changes nothing, neither the counts nor the remembered
    // country.
    if (IsUnknownCountryCode(newCountry) || SaveManager::IsInstanceNull())
        return;
    const Ref<SaveManager> saves = SaveManager::Instance();
    // The new country is also the fallback, so a first run with nothing saved does not count as a
    // change.
    if (saves->Load(LAST_COUNTRY_INITIALIZED, newCountry) != newCountry)
    {
        ResetAttemptCount();
        PlayerAge::Forget();
        saves->Remove("AdvertisementWarningFrequency");
    }
    saves->Save(LAST_COUNTRY_INITIALIZED, newCountry);
}

bool AdvertisementHelper::CanToggleAdvertisement()
{
    // Age matters here under the AGE challenge alone.
    const bool isForAdults = GetChallengeType() == AgeGate::eChallengeType::AGE;
    return HasAdServicesInRegistry() && !IsUsing3rdPartySDK() && !(isForAdults && IsUnderage()) &&
           Configuration()->CanToggleAdvertisement();
}

bool AdvertisementHelper::AreSwitchedOffByParents()
{
    const auto settings = SettingsInitializer::Configuration();
    // A stored "off" counts only where the switch can be reached. If toggling is not possible or
    // its settings section is disabled, the preference is ignored.
    return CanToggleAdvertisement() && (!settings || settings->IsSectionEnabled("ADVERTISEMENTS")) &&
           !UserPreferences::AdvertisementsEnabled();
}

std::string AdvertisementHelper::GetFlowAction()
{
    return GetChallengeType() == AgeGate::eChallengeType::CUSTOM_MIXED_AUDIENCE_GATE ? "GO_TO_MIXED_AUDIENCE_AGE_GATE" : "GO_TO_AGE_GATE";
}

bool AdvertisementHelper::FullScreenCloseButtonEnabled()
{
    const auto gate = AgeGateInitializer::Configuration();
    return !gate || gate->FullScreenCloseButtonEnabled();
}
}
