#pragma once

#include "news/catalogue/PemboNetworkCreativesConfiguration.h"
#include "news/hub/configuration/PemboNetworkHubCycle.h"

namespace game
{
// Which of the maker's other games are shown where, and in which order they take turns.
class PemboNetworkHubCampaignConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboNetworkHubCampaignConfiguration, FilterableConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetworkHubCampaign";

    // One campaign.
    struct LocationEntry
    {
        // Its name.
        std::string Type;
        // Codes of games, and the places of advertisements that it serves.
        std::vector<std::string> Apps, Locations;
        int MaxNbIconToShow = 0;
        // Once a grown-up has passed the gate, the card asks no more until it closes.
        bool SuppressExitGate = true;

        // The game whose turn it is; only for campaigns that have any.
        const std::string& GetApp();
        int AppIndex() const { return m_AppIndex; }
        // A game was shown, or can't be: the next time it is another's turn.
        void SaveAppCyclePosition();
        void LoadAppCyclePosition();

        PemboNetworkHubCycle::eType m_CycleType = PemboNetworkHubCycle::eType::ResumeCycle;

    private:
        std::string SaveKey() const { return Type + "_PEMBO_NETWORK_CAMPAIGN_INDEX"; }
        void SetNextIndex() { m_AppIndex = Apps.empty() ? 0 : (m_AppIndex + 1) % int(Apps.size()); }

        int m_AppIndex = 0;
    };
    // Whoever is being served by one keeps it over a new document.
    using LocationEntryRef = std::shared_ptr<LocationEntry>;

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;

    const std::vector<LocationEntryRef>& Locations() const { return m_Locations; }
    // The first that serves a place; none without.
    LocationEntryRef GetLocationServing(std::string_view location) const;
    // By its name.
    LocationEntryRef GetLocationByType(std::string_view type) const;

private:
    LocationEntryRef ReadCampaign(const std::string& name, const Hashtable& table) const;

    bool m_RePrioritizeInstalledApps = true, m_ShowInstalledApps = false;
    std::vector<LocationEntryRef> m_Locations;
};
using HubCampaignRef = PemboNetworkHubCampaignConfiguration::LocationEntryRef;
}
