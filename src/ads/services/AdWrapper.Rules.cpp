/*
 * Decides whether a service may show something at a place, and answers with the refusals joined by
 * OR. CanShowInterstitial collects the enabled entries of the place, runs ServiceRules and then
 * LocationRules over them, and leaves the survivors in the caller's list. The service rules add up
 * their refusals, while the place rules narrow the list step by step and stop at the first that
 * refuses. The daily count and the start of its day live in the saves, the times for each place in
 * m_LocationTimer, which HandleAd fills.
 */
#include "ads/services/AdWrapper.h"

#include "ads/AdUtils.h"
#include "ads/AdvertisementHelper.h"
#include "ads/PlayTimeTracker.h"
#include "ads/debugging/AdvertisementConsole.h"
#include "ads/services/AdvertisementStatusHandler.h"
#include "ads/telemetry/RewardAdsTelemetry.h"
#include "device/PemboInternetReachability.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "persistence/time/ValidatedTime.h"

// Whether something may be shown now: first what holds for the whole service, then what holds at the place.

namespace game
{
namespace
{
constexpr const char* FIRST_SHOWN_DAILY_AD = "FirstShownDailyAd";

// Keeps the entries that a rule allows. False when none is left.
template <class Rule>
bool Keep(AdConfig::Entries& entries, Rule&& isAllowed)
{
    // Erases in the caller's own list, so the next rule sees only what this one left.
    std::erase_if(entries, [&](const AdConfig::AdEntry& entry) { return !isAllowed(entry); });
    return !entries.empty();
}

bool IsWhiteListed(const AdConfig::AdEntry& entry) { return entry.IsWhiteListed; }

bool Has(const std::vector<std::string>& texts, std::string_view text) { return std::ranges::find(texts, text) != texts.end(); }
}

AdConfig::Entries AdWrapper::EnabledEntries(const std::string& location) const
{
    AdConfig::Entries entries;
    if (m_Configuration)
        std::ranges::copy_if(m_Configuration->Locations(), std::back_inserter(entries),
                             [&](const AdEntry& entry) { return entry.Enabled && entry.Location == location; });
    return entries;
}

int AdWrapper::CanShowInterstitial(const std::string& location, const std::string& locationPrefix, AdConfig::Entries& entries,
                                   int frequency, bool ignoreTimers)
{
    entries = EnabledEntries(location);
    // The place is checked even when the service has refused, so the log can name both: offline
    // and with no enabled entry gives INTERNET_UNREACHABLE and NO_ADS_IN_LOCATION_ENABLED.
    const int result = LocationRules(ServiceRules(SUCCESS, ignoreTimers), location, locationPrefix, entries, frequency);
    if (result != SUCCESS)
        NoteRefusal(location, RefusalNames(result));
    // A filter that refuses has emptied the list, and then nothing is reported. After the daily
    // limit or a refusal by the service alone, entries are left and the player counts as not
    // eligible.
    if (!entries.empty() && entries.front().Type == "Reward")
        RewardAdsTelemetry::UpdateRewardedAdsEligibility(result == SUCCESS);
    return result;
}

void AdWrapper::NoteRefusal(const std::string& location, const std::string& reason) const
{
    AdvertisementConsole::LogMessage(AdvertisementConsole::eLevel::INFO, location + " refused by " + m_ModuleKey + ": " + reason);
}

int AdWrapper::ServiceRules(int result, bool ignoreTimer) const
{
    const AdConfig::AdType type = AdvertisementHelper::CurrentAdType();
    // These two kinds are exempt from the rule about the first launch below.
    const bool isForFirstRun = type == AdConfig::AdType::None || type == AdConfig::AdType::HubButton;
    if (!m_Configuration->Enabled())
        result |= ADVERTISEMENT_DISABLED;
    if (!PemboInternetReachability::Instance()->IsInternetReachable())
        result |= INTERNET_UNREACHABLE;
    if (m_IsFirstLaunch && !m_Configuration->InterstitialsFirstRun() && !isForFirstRun)
        result |= FIRST_LAUNCH_CHECK_FAILED;
    // Only the waiting times are skipped; the switch, the connection and the first launch count
    // regardless.
    if (ignoreTimer)
        return result;
    if (SaveManager::Instance()->Load(PlayTimeTracker::TOTAL_PLAY_TIME, 0) < m_Configuration->MinutesBeforeFirstAd())
        result |= SHOW_MINUTES_BEFORE_FIRST_AD_FAILED;
    if (AdUtils::GetSecondsSinceInitialization(m_InitializationTime) < m_Configuration->SecondsBeforeFirstAdForSession())
        result |= SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED;
    if (AdUtils::GetSecondsSinceDisplayed(AdvertisementHelper::LastShownTime()) <
        AdvertisementHelper::Configuration()->SecondsBetweenInterstitials())
        result |= GLOBAL_TIMER_FAILED;
    return result;
}

// The first that refuses says so.
int AdWrapper::LocationRules(int result, const std::string& location, const std::string& locationPrefix, AdConfig::Entries& entries,
                             int frequency) const
{
    if (entries.empty())
        return result | NO_ADS_IN_LOCATION_ENABLED;
    if (MaxAdsPerDayShown(entries))
        return result | MAX_ADS_SHOWN_TODAY;
    // An entry without a prefix fits whatever prefix is asked for, and an empty prefix asked for
    // skips the rule.
    if (!locationPrefix.empty() &&
        !Keep(entries, [&](const AdEntry& entry) { return entry.LocationPrefix.empty() || entry.LocationPrefix == locationPrefix; }))
        return result | LOCATION_PREFIX_UNDEFINED;
    if (AdvertisementHelper::AreSwitchedOffByParents() && !Keep(entries, IsWhiteListed))
        return result | PROMO_TOGGLE_DISABLED;
    if (IsConditionalLocation(entries))
        return result | CONDITIONAL_LOCATION_SHOWN;
    if (!Keep(entries, [&](const AdEntry& entry) { return FrequencyCheck(entry, frequency, location); }))
        return result | FREQUENCY_CHECK_FAILED;
    if (!Keep(entries, [&](const AdEntry& entry) { return TimerCheck(entry); }))
        return result | AD_TIMER_FAILED;
    if (!Keep(entries, [](const AdEntry& entry) { return entry.CheckRequiredKeys(); }))
        return result | REQUIRED_KEY_CHECK_FAILED;
    return result;
}

bool AdWrapper::IsConditionalLocation(AdConfig::Entries& entries) const
{
    // A rule applies when it names this service or none, when one of its places has been shown
    // already, and when the place being shown now is among those to skip. That place comes from
    // AdvertisementHelper, not from the entries. White-listed entries survive; if there are some,
    // the remaining rules are still checked with them.
    for (const auto& rule : AdvertisementHelper::Configuration()->ConditionalLocations())
    {
        const bool isMeant = rule.ServicesToCheck.empty() || Has(rule.ServicesToCheck, m_ModuleKey);
        const auto wasShown = [&](const std::string& one)
        { return AdvertisementStatusHandler::DidShowAdAtLocation(one, rule.ServicesToCheck); };
        // Keep stands last because it erases: the conditions before it must hold first, or a rule
        // that doesn't apply would cost entries.
        if (isMeant && std::ranges::any_of(rule.LocationsCheckedForCondition, wasShown) &&
            Has(rule.SkipDisplayForTheseLocations, AdvertisementHelper::LocationBeingShown()) && !Keep(entries, IsWhiteListed))
            return true;
    }
    return false;
}

bool AdWrapper::FrequencyCheck(const AdEntry& ad, int attemptFrequency, const std::string&) const
{
    // With a PaidFrequency of 3 the attempts 3 and 6 pass, 4 and 5 don't, and attempt 0 passes
    // too. Zero means never, and testing it first avoids a division by zero.
    return ad.PaidFrequency != 0 && attemptFrequency % ad.PaidFrequency == 0;
}

bool AdWrapper::TimerCheck(const AdEntry& ad) const
{
    const auto last = m_LocationTimer.find(ad.Location);
    // A place without a recorded time passes. With 60 seconds between two, one begun 40 seconds
    // ago refuses and one begun exactly 60 seconds ago passes.
    return Has(m_Configuration->IgnoreTimeLocations(), ad.Location) || last == m_LocationTimer.end() ||
           AdUtils::GetSecondsSinceDisplayed(last->second) >= ad.SecondsBetweenInterstitials;
}

// An entry without a limit ends the search, as does the first with a reward. The day may be over since the last one.
bool AdWrapper::MaxAdsPerDayShown(const AdConfig::Entries& entries)
{
    for (const AdEntry& entry : entries)
        if (entry.MaxAdsPerDay == 0)
            return false;
        else if (entry.Type == "Reward")
        {
            // Has to come before the count is read, since it sets the count to zero once the day
            // is over.
            UpdateMaxAdsTimeStamp(AdConfig::AdType::Reward);
            return SaveManager::Instance()->Load(AdvertisementHelper::ADS_SHOWN_TODAY_COUNT, 0) >= entry.MaxAdsPerDay;
        }
    return false;
}

void AdWrapper::UpdateMaxAdsTimeStamp(AdConfig::AdType type)
{
    if (type != AdConfig::AdType::Reward)
        return;
    constexpr auto FULL_DAY = std::chrono::hours(24);
    const Ref<SaveManager> saves = SaveManager::Instance();
    const float now = AdUtils::GetValidatedUnixTimestamp();
    // While nothing is counted, each check moves the start of the day to now, so the 24 hours
    // don't begin long before the first one counted.
    if (saves->Load(AdvertisementHelper::ADS_SHOWN_TODAY_COUNT, 0) == 0)
        saves->Save(FIRST_SHOWN_DAILY_AD, now);
    // The day is 24 hours from the saved start, not a calendar day.
    if (ValidatedTime::UtcTime() - AdUtils::FromUnixTimeStamp(saves->Load(FIRST_SHOWN_DAILY_AD, now)) < FULL_DAY)
        return;
    saves->Save(FIRST_SHOWN_DAILY_AD, now);
    saves->Save(AdvertisementHelper::ADS_SHOWN_TODAY_COUNT, 0);
}

std::string RefusalNames(int result)
{
    std::string names;
    for (const auto refusal : AllMembers<AdWrapper::eShowInterstitialResult>())
        if (refusal & result)
            names += (names.empty() ? "" : ", ") + std::string(NameOf(refusal));
    return names;
}
}
