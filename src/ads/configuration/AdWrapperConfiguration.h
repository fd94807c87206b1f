#pragma once

#include "ads/configuration/AdConfig.h"
#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// What one service shows, and by which rules. It counts only when the data server has answered.
class AdWrapperConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(AdWrapperConfiguration, FilterableConfiguration)

public:
    bool IsCacheEnabled() const override { return false; }
    void LoadFromJsonFile(const JSONFile& document) override;
    // Unless there is one for its location.
    void AddLocation(const AdConfig::AdEntry& newLocation);

    bool Enabled() const { return m_Enabled; }
    const std::string& SDKPrimaryID() const { return m_SDKPrimaryID; }
    const std::string& SDKSecondaryID() const { return m_SDKSecondaryID; }
    bool TestModeEnabled() const { return m_TestModeEnabled; }
    // Only what is ready is shown; else the child waits for it.
    bool PreloadRequired() const { return m_PreloadRequired; }
    bool PreloadOnInitialize() const { return m_PreloadOnInitialize; }
    bool UseAdvertisementButton() const { return m_UseAdvertisementButton; }
    // Also in the run in which the service is there for the first time.
    bool InterstitialsFirstRun() const { return m_InterstitialsFirstRun; }
    // Seconds for one entry, and until a reward counts.
    int AdHandlerWaitTime() const { return m_AdHandlerWaitTime; }
    int AdHandlerCleanupTimer() const { return m_AdHandlerCleanupTimer; }
    // Of all play.
    int MinutesBeforeFirstAd() const { return m_MinutesBeforeFirstAd; }
    // Since the service is ready.
    int SecondsBeforeFirstAdForSession() const { return m_SecondsBeforeFirstAdForSession; }
    const AdConfig::Entries& Locations() const { return m_Locations; }
    const std::vector<std::string>& AlwaysShowLocations() const { return m_AlwaysShowLocations; }
    const std::vector<std::string>& IgnoreTimeLocations() const { return m_IgnoreTimeLocations; }
    const std::vector<std::string>& IgnoreFrequencies() const { return m_IgnoreFrequencies; }
    const std::vector<std::string>& Parameters() const { return m_Parameters; }
    bool ShowExitGate() const { return m_ShowExitGate; }

private:
    void LoadLocations(const Hashtable& values);

    bool m_Enabled = false;
    std::string m_SDKPrimaryID, m_SDKSecondaryID;
    bool m_TestModeEnabled = false;
    bool m_PreloadRequired = true;
    bool m_PreloadOnInitialize = false;
    bool m_UseAdvertisementButton = false;
    bool m_InterstitialsFirstRun = false;
    int m_AdHandlerWaitTime = 10, m_AdHandlerCleanupTimer = 30;
    int m_MinutesBeforeFirstAd = 0, m_SecondsBeforeFirstAdForSession = 0;
    AdConfig::Entries m_Locations{AdConfig::AdEntry()};
    std::vector<std::string> m_AlwaysShowLocations, m_IgnoreTimeLocations, m_IgnoreFrequencies, m_Parameters;
    bool m_ShowExitGate = true;
};
}
