/*
 * Reads the campaigns from a JSON document, finds the one for a place or type, and keeps track of
 * which of its games is next. Each list of games is filtered, arranged and cut to length while it
 * is read, and only then is the saved position loaded. Whoever shows or skips a game calls
 * SaveAppCyclePosition to pass the turn on.
 */
#include "news/hub/configuration/PemboNetworkHubCampaignConfiguration.h"

#include "news/catalogue/AppFilter.h"
#include "news/catalogue/PemboNetworkDistribution.h"
#include "persistence/configuration/ReadSetting.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubCampaignConfiguration)

using eType = PemboNetworkHubCycle::eType;

void PemboNetworkHubCampaignConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document leaves the earlier settings and campaigns in force.
    if (values.empty())
        return;
    // Both settings are read before the campaigns, because ReadCampaign filters by them.
    m_RePrioritizeInstalledApps = ReadSetting(values, "ReprioritizeInstalledApps", true);
    m_ShowInstalledApps = ReadSetting(values, "ShowInstalledApps", false);
    m_Locations.clear();
    // A campaign may be named after a game, and follows its rules then.
    if (const auto* const campaigns = values.FindAs<Hashtable>("Campaigns"))
        for (const auto& [name, campaign] : *campaigns)
            if (const auto* const table = campaign.As<Hashtable>(); table && PemboNetworkDistributionUtility::IsAppAvailable(name))
                m_Locations.push_back(ReadCampaign(name, *table));
}

HubCampaignRef PemboNetworkHubCampaignConfiguration::ReadCampaign(const std::string& name, const Hashtable& table) const
{
    const auto campaign = std::make_shared<LocationEntry>();
    campaign->Type = name;
    campaign->Locations = table.GetTexts("Locations");
    campaign->m_CycleType = PemboNetworkHubCycle::CycleType(table.GetText("CycleType", "ResumeCycle"));
    campaign->MaxNbIconToShow = ReadSetting(table, "MaxNbIconToShow", 0);
    campaign->SuppressExitGate = ReadSetting(table, "SuppressExitGateOnSuccess", true);
    // A list is taken as it is, while a value of another kind stands for "Default". Without the
    // key, Apps isn't touched here.
    if (table.ContainsKey("Apps"))
        campaign->Apps = table.FindAs<ArrayList>("Apps") ? table.GetTexts("Apps") : std::vector<std::string>{"Default"};
    AppFilter::FilterApps(campaign->Apps, m_ShowInstalledApps, m_RePrioritizeInstalledApps);
    AppFilter::PlaceTheBand(campaign->Apps);
    // Cut after the filter, so that the limit counts games that are left: with a limit of 3, five
    // games become the first three. 0 means no limit.
    if (campaign->MaxNbIconToShow > 0 && campaign->Apps.size() > std::size_t(campaign->MaxNbIconToShow))
        campaign->Apps.resize(std::size_t(campaign->MaxNbIconToShow));
    // Comes last, as the position is checked against the final number of games.
    campaign->LoadAppCyclePosition();
    return campaign;
}

HubCampaignRef PemboNetworkHubCampaignConfiguration::GetLocationServing(std::string_view location) const
{
    const auto serves = [&](const LocationEntryRef& entry)
    { return std::ranges::find(entry->Locations, location) != entry->Locations.end(); };
    // When several campaigns name the place, the first one read wins; with none, the result is
    // null.
    const auto found = std::ranges::find_if(m_Locations, serves);
    return found == m_Locations.end() ? nullptr : *found;
}

HubCampaignRef PemboNetworkHubCampaignConfiguration::GetLocationByType(std::string_view type) const
{
    const auto found = std::ranges::find(m_Locations, type, [](const LocationEntryRef& entry) -> std::string_view { return entry->Type; });
    return found == m_Locations.end() ? nullptr : *found;
}

// Whose turn it is

const std::string& PemboNetworkHubCampaignConfiguration::LocationEntry::GetApp()
{
    if (m_AppIndex >= int(Apps.size()))
        m_AppIndex = 0;
    // Throws std::out_of_range when the campaign has no games, so ask only when there is one.
    return Apps.at(std::size_t(m_AppIndex));
}

void PemboNetworkHubCampaignConfiguration::LocationEntry::LoadAppCyclePosition()
{
    m_AppIndex = m_CycleType == eType::ResumeCycle ? SaveManager::Instance()->Load(SaveKey(), m_AppIndex) : 0;
    // The list may be shorter than when the position was saved: a saved 4 with three games starts
    // again at 0.
    if (m_AppIndex < 0 || m_AppIndex >= int(Apps.size()))
        m_AppIndex = 0;
}

void PemboNetworkHubCampaignConfiguration::LocationEntry::SaveAppCyclePosition()
{
    // Stays on the first game and saves nothing.
    if (m_CycleType == eType::NoCycle)
    {
        m_AppIndex = 0;
        return;
    }
    SetNextIndex();
    // Other cycles move on in memory only and begin at 0 when they are loaded again.
    if (m_CycleType == eType::ResumeCycle)
        SaveManager::Instance()->Save(SaveKey(), m_AppIndex);
}
}
