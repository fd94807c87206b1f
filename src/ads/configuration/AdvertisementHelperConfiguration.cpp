/*
 * Loads the general rules for advertisements. LoadFromJsonFile reads plain settings through one
 * small lambda and leaves the intervals, services and conditions to a method each. The wait
 * between advertisements depends on how often the game was launched, and it is worked out once per
 * load, not at each query. Loading also reaches outside the object, since it passes the adulthood
 * age on to PlayerAge.
 */
#include "ads/configuration/AdvertisementHelperConfiguration.h"

#include "core/log/Depembo.h"
#include "engine/data/Characters.h"
#include "persistence/configuration/ReadSetting.h"
#include "settings/gates/PlayerAge.h"
#include "telemetry/player/PemboNetworkUser.h"

namespace game
{
ENGINE_FIELDS(AdvertisementHelperConfiguration)

namespace
{
// Of the game on this device. The launch that asks counts, whether or not it has been recorded yet.
int LaunchCount()
{
    // Without a user, or with a count of 0, this is launch 1, the first key of the default steps.
    const Ref<PemboNetworkUser> user = PemboNetworkUser::Current();
    return std::max(user ? user->UserTelemetry().TotalNbLaunch : 0, 1);
}
}

std::vector<std::string> AdvertisementHelperConfiguration::DisabledAtFirst()
{
    return {"Parent", "Generic_AllTabs", "Generic_Settings", "Generic_StoreBanner", "Generic_Store", "Generic_FAQ"};
}

void AdvertisementHelperConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    if (values.empty())
        return;
    const auto read = [&](const char* key, auto& field, auto otherwise) { field = ReadSetting(values, key, otherwise); };
    read("Enabled", m_Enabled, false);
    LoadIntervals(values);
    read("AdvertisementWarningEnabled", m_AdvertisementWarningEnabled, false);
    read("AdvertisementWarningShowOnce", m_AdvertisementWarningShowOnce, false);
    read("AdvertisementWarningFrequency", m_AdvertisementWarningFrequency, 1);
    read("WarningViewAction", m_WarningViewAction, AdvertisementAdConfig::eWarningViewAction::NONE);
    read("ChallengeType", m_ChallengeType, AgeGate::eChallengeType::DEFAULT);
    read("ExitOnAdvertisementAgeGateFail", m_ExitOnAdvertisementAgeGateFail, false);
    read("RemoveAdvertisementOnAgeGateFail", m_RemoveAdvertisementOnAgeGateFail, false);
    LoadServices(values);
    // An empty list is a valid answer and disables nothing; only a missing value or one that is no
    // list brings back DisabledAtFirst.
    m_ListOfDisabledLocations =
        values.FindAs<ArrayList>("ListOfDisabledLocations") ? values.GetTexts("ListOfDisabledLocations") : DisabledAtFirst();
    m_ListOfEnabledTelemetryLocations = values.GetTexts("ListOfEnabledTelemetryLocations");
    const auto* const filters = values.FindAs<Hashtable>("FilterActions");
    m_FilterActions = filters ? *filters : Hashtable();
    LoadConditions(values);
    read("AdulthoodAge", m_AdulthoodAge, 14);
    // AdulthoodAge returns a reference, so this assignment changes the age for others who ask
    // PlayerAge.
    PlayerAge::AdulthoodAge() = m_AdulthoodAge;
    read("IntroAdvertisementTimeOutTime", m_IntroAdvertisementTimeOutTime, 5);
    read("CanToggleAdvertisement", m_CanToggleAdvertisement, false);
    read("CheckCacheStatusEverySession", m_CheckCacheStatusEverySession, false);
    read("HourlyIntervalToCheckCacheStatus", m_HourlyIntervalToCheckCacheStatus, 0.0);
}

// {"1": 60, "5": 90}: from the fifth start on, 90 seconds.
void AdvertisementHelperConfiguration::LoadIntervals(const Hashtable& values)
{
    std::map<int, int> steps{{1, 60}};
    if (const auto* const intervals = values.FindAs<Hashtable>("CooldownIntervals"))
    {
        steps.clear();
        // The keys are texts, so key and value each go through a table of one member to be read as
        // an int; what can't be read becomes 0.
        for (const auto& [launches, seconds] : *intervals)
            steps[Hashtable{{"n", launches}}.TryGetValue<int>("n").value_or(0)] =
                Hashtable{{"n", seconds}}.TryGetValue<int>("n").value_or(0);
    }
    // The search finds the first step beyond this launch, and the one before it applies. With {1:
    // 60, 5: 90}, launch 3 finds 5 and steps back to 60; launch 7 finds the end and steps back to
    // 90.
    const auto after = steps.upper_bound(LaunchCount());
    // When the steps all begin later than this launch, or there are none, the earlier value stays.
    if (after != steps.begin())
        m_SecondsBetweenInterstitials = std::prev(after)->second;
    // With neither setting in the document, the single step {1: 60} applies and this is 60 + 60 =
    // 120 seconds.
    m_TimedAdInterval = ReadSetting(values, "BaseTimedAdCooldown", 60) + m_SecondsBetweenInterstitials;
}

void AdvertisementHelperConfiguration::LoadServices(const Hashtable& values)
{
    constexpr const char* KEY = "ListOfAdServices";
    if (values.FindAs<Hashtable>(KEY))
    {
        Depembo::LogError("ListOfAdservices changed from Hashtable to List, refer above link to fix it");
        m_AdServices = {"DefaultService"};
    }
    else
        m_AdServices = values.FindAs<ArrayList>(KEY) ? CapitalTexts(values, KEY) : std::vector<std::string>{"DEFAULTSERVICE"};
    // The names in the enum PriorityType are in capitals, so "cycle" in a document is found as
    // CYCLE.
    m_PriorityType = ToUpper(ReadSetting(values, "PriorityType", "WATERFALL"));
}

// Without any, those of the last document stay.
void AdvertisementHelperConfiguration::LoadConditions(const Hashtable& values)
{
    const auto* const list = values.FindAs<ArrayList>("ConditionalLocations");
    if (!list || list->empty())
        return;
    m_ConditionalLocations.clear();
    // An item that isn't a table still takes its place, as a rule with three empty lists instead
    // of the placeholders.
    for (const JsonValue& item : *list)
        m_ConditionalLocations.push_back(item.As<Hashtable>() ? AdvertisementAdConfig::ConditionalRule::FromHashtable(*item.As<Hashtable>())
                                                              : AdvertisementAdConfig::ConditionalRule{{}, {}, {}});
}
}
