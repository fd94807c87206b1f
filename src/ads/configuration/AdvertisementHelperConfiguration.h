/*
 * Holds the general advertisement settings for code that decides whether, where and how often
 * something is shown. The queries only read members; a few of them search a list or turn a text
 * into an enum value at each call. LoadFromJsonFile writes the members, with three private helpers
 * for the parts that need more than one step. The initial values apply until the first document
 * that isn't empty. Lists are returned by reference, so a later load changes what a caller still
 * holds.
 */
#pragma once

#include "ads/configuration/AdvertisementAdConfig.h"
#include "persistence/configuration/FilterableConfiguration.h"
#include "settings/gates/AgeGate.h"

namespace game
{
// When advertisements may be shown at all, and what parents are told first. It counts only when the data server has answered.
class AdvertisementHelperConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(AdvertisementHelperConfiguration, FilterableConfiguration)

public:
    // In which order the services are tried.
    enum class PriorityType
    {
        NONE,
        // Each time another one begins.
        CYCLE,
        WATERFALL,
    };

    std::string Key() const override { return "AdvertisementHelper"; }
    bool IsCacheEnabled() const override { return false; }
    // An empty document leaves everything as it is; another one sets each absent plain setting
    // back to its default.
    void LoadFromJsonFile(const JSONFile& document) override;

    bool Enabled() const { return m_Enabled; }
    // In capitals, in the order in which they are tried.
    const std::vector<std::string>& AdServices() const { return m_AdServices; }
    // The comparison is exact, and names from a document's list are put in capitals, so the name
    // asked for has to be in capitals too.
    bool HasService(std::string_view name) const { return std::ranges::find(m_AdServices, name) != m_AdServices.end(); }
    // A text that names no member, such as a misspelt one, counts as WATERFALL.
    PriorityType AdPriorityType() const { return MemberNamed<PriorityType>(m_PriorityType).value_or(PriorityType::WATERFALL); }
    const std::vector<std::string>& ListOfDisabledLocations() const { return m_ListOfDisabledLocations; }
    bool IsLocationDisabled(std::string_view location) const
    {
        // Case matters here, since these names aren't put in capitals.
        return std::ranges::find(m_ListOfDisabledLocations, location) != m_ListOfDisabledLocations.end();
    }
    // Events that bring an advertisement with them.
    const std::vector<std::string>& ListOfEnabledTelemetryLocations() const { return m_ListOfEnabledTelemetryLocations; }
    const Hashtable& FilterActions() const { return m_FilterActions; }
    const std::vector<AdvertisementAdConfig::ConditionalRule>& ConditionalLocations() const { return m_ConditionalLocations; }
    // Between any two, by how often the game has been started.
    int SecondsBetweenInterstitials() const { return m_SecondsBetweenInterstitials; }
    // In seconds as well: BaseTimedAdCooldown plus SecondsBetweenInterstitials, such as 60 + 90 =
    // 150.
    int TimedAdInterval() const { return m_TimedAdInterval; }

    bool AdvertisementWarningEnabled() const { return m_AdvertisementWarningEnabled; }
    bool AdvertisementWarningShowOnce() const { return m_AdvertisementWarningShowOnce; }
    int AdvertisementWarningFrequency() const { return m_AdvertisementWarningFrequency; }
    AdvertisementAdConfig::eWarningViewAction WarningViewAction() const { return m_WarningViewAction; }
    AgeGate::eChallengeType ChallengeType() const { return m_ChallengeType; }
    bool ExitOnAdvertisementAgeGateFail() const { return m_ExitOnAdvertisementAgeGateFail; }
    bool RemoveAdvertisementOnAgeGateFail() const { return m_RemoveAdvertisementOnAgeGateFail; }
    int AdulthoodAge() const { return m_AdulthoodAge; }
    int IntroAdvertisementTimeOutTime() const { return m_IntroAdvertisementTimeOutTime; }
    bool CanToggleAdvertisement() const { return m_CanToggleAdvertisement; }
    bool CheckCacheStatusEverySession() const { return m_CheckCacheStatusEverySession; }
    // A double, so that parts of an hour are possible: 0.5 is thirty minutes.
    double HourlyIntervalToCheckCacheStatus() const { return m_HourlyIntervalToCheckCacheStatus; }

private:
    // Uses the launch count at the time of the load, so a new count has no effect until the next
    // load.
    void LoadIntervals(const Hashtable& values);
    void LoadServices(const Hashtable& values);
    void LoadConditions(const Hashtable& values);

    bool m_Enabled = false;
    // Empty before the first load, so HasService finds nothing then; a load without a list puts in
    // a default name.
    std::vector<std::string> m_AdServices;
    std::string m_PriorityType = "WATERFALL";
    std::vector<std::string> m_ListOfDisabledLocations = DisabledAtFirst(), m_ListOfEnabledTelemetryLocations;
    static std::vector<std::string> DisabledAtFirst();
    Hashtable m_FilterActions;
    std::vector<AdvertisementAdConfig::ConditionalRule> m_ConditionalLocations;
    // Before a load there is no interval to add, so the second is the base of 60 alone.
    int m_SecondsBetweenInterstitials = 0, m_TimedAdInterval = 60;

    bool m_AdvertisementWarningEnabled = false, m_AdvertisementWarningShowOnce = false;
    int m_AdvertisementWarningFrequency = 1;
    AdvertisementAdConfig::eWarningViewAction m_WarningViewAction = AdvertisementAdConfig::eWarningViewAction::NONE;
    AgeGate::eChallengeType m_ChallengeType = AgeGate::eChallengeType::DEFAULT;
    bool m_ExitOnAdvertisementAgeGateFail = false, m_RemoveAdvertisementOnAgeGateFail = false;
    int m_AdulthoodAge = 14;
    int m_IntroAdvertisementTimeOutTime = 5;
    bool m_CanToggleAdvertisement = false;
    bool m_CheckCacheStatusEverySession = false;
    double m_HourlyIntervalToCheckCacheStatus = 0;
};
}
