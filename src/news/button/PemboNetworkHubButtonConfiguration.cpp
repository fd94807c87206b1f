/*
 * Reads the button's settings from a JSON table and hands out what the manager needs: apps,
 * screens, picture addresses and animation names. On loading, the app list is reordered, filtered
 * and cut in a fixed order, as each step works on what the last one left. The animation getters
 * remember whose turn it is, so calling one changes what the next call returns. An override that
 * empties the list of screens also takes away the button on display.
 */
#include "news/button/PemboNetworkHubButtonConfiguration.h"

#include "engine/base/Random.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "news/catalogue/AppFilter.h"
#include "news/catalogue/PemboNetworkCreativesConfiguration.h"
#include "news/catalogue/PemboNetworkDistribution.h"
#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonConfiguration)

using LocationEntry = PemboNetworkHubButtonConfiguration::LocationEntry;

// The entry's own defaults serve as fallbacks, so a table with just "EnabledForPaidUser" gives 5
// and 10 seconds, no offset and the kind "Complex".
LocationEntry LocationEntry::FromHashtable(const Hashtable& table)
{
    LocationEntry entry;
    entry.AppCycleTimeInSecs = ReadSetting(table, "AppCycleTimeInSecs", entry.AppCycleTimeInSecs);
    entry.CycleStartDelayInSecs = ReadSetting(table, "CycleStartDelayInSecs", entry.CycleStartDelayInSecs);
    entry.EnabledForFreeUser = ReadSetting(table, "EnabledForFreeUser", false);
    entry.EnabledForPaidUser = ReadSetting(table, "EnabledForPaidUser", false);
    entry.ButtonOffsetPercentage = table.GetText("ButtonOffsetPercentage", entry.ButtonOffsetPercentage);
    // Anything but a list leaves the default kind. An empty list does replace it, and then
    // GetAnimationType() finds no kind to use.
    if (table.FindAs<ArrayList>("ButtonTypes"))
        entry.ButtonTypes = table.GetTexts("ButtonTypes");
    return entry;
}

std::vector<LocationEntry> PemboNetworkHubButtonConfiguration::GetLocationEntries(const Hashtable& table)
{
    std::vector<LocationEntry> entries;
    // The names of the screens are dropped, and values that aren't tables are skipped.
    for (const auto& [name, location] : table)
        if (const auto* const entry = location.As<Hashtable>())
            entries.push_back(LocationEntry::FromHashtable(*entry));
    return entries;
}

void PemboNetworkHubButtonConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document changes nothing, so the defaults or the values loaded before stay in
    // force.
    if (values.empty())
        return;
    m_ShowExitGate = ReadSetting(values, "ShowExitGate", true);
    m_UseButtonAgeGate = ReadSetting(values, "UseButtonAgeGate", false);
    m_StandardImageResolution = ReadSetting(values, "StandardImageResolution", 128);
    // Never less than an hour: 0 or a negative number becomes 1.
    m_FetchFromServerInHours = std::max(1, ReadSetting(values, "FetchFromServerInHours", 24));
    m_CycleType = PemboNetworkHubCycle::CycleType(values.GetText("CycleType"));
    m_Mask = values.GetText("Mask");
    m_Outline = values.GetText("Outline");
    // The lists of apps and animations keep their old values when their key is absent, unlike the
    // screens further down.
    if (values.ContainsKey("Apps"))
        LoadApps(values);
    if (values.ContainsKey("SimpleAnimations"))
    {
        // The marks of what has been used go with the old names, so a reload starts a new round.
        m_SimpleAnimations.clear();
        for (const std::string& name : values.GetTexts("SimpleAnimations"))
            m_SimpleAnimations.push_back({name});
    }
    if (values.ContainsKey("ComplexAnimations"))
        m_ComplexAnimations = values.GetTexts("ComplexAnimations");
    // Cleared even when the document has no "Locations": then no screen has the button. Pointers
    // from FindLocation() end here, too.
    m_Locations.clear();
    if (const auto* const locations = values.FindAs<Hashtable>("Locations"))
        for (const auto& [name, location] : *locations)
            if (const auto* const table = location.As<Hashtable>())
                m_Locations[name] = LocationEntry::FromHashtable(*table);
}

void PemboNetworkHubButtonConfiguration::LoadApps(const Hashtable& values)
{
    m_Apps = values.GetTexts("Apps");
    if (ReadSetting(values, "ReprioritizeInstalledApps", true))
    {
        // Where there are enough others, they are left out.
        const std::size_t others = AppFilter::MoveInstalledAppsBack(m_Apps);
        // Of 8 apps with 3 installed, 5 others remain; that reaches the default of 5, and the list
        // is cut to them. With 4 installed only 4 others remain, and all 8 stay, the installed
        // ones last.
        if (int(others) >= ReadSetting(values, "IconCountToReprioritizeInstalledApps", 5))
            m_Apps.resize(others);
    }
    // Comes after the count above, so apps that aren't available still count towards it.
    std::erase_if(m_Apps, [](const std::string& app) { return !PemboNetworkDistributionUtility::IsAppAvailable(app); });
    // 0 means no limit. With 12 apps a limit of 10 leaves the first 10, and a negative one leaves
    // none.
    if (const int most = ReadSetting(values, "MaxNbIconToShow", 0); most != 0)
        m_Apps.resize(std::min(m_Apps.size(), std::size_t(std::max(0, most))));
}

void PemboNetworkHubButtonConfiguration::ApplyOverrides(JSONFile& document, const Hashtable& overrides)
{
    // The base goes first, since the check below is about the document as it stands afterwards. A
    // document without "Locations" doesn't remove the button; only an empty table does.
    FilterableConfiguration::ApplyOverrides(document, overrides);
    const auto* const locations = document.Values().FindAs<Hashtable>("Locations");
    if (locations && locations->empty() && !PemboNetworkHubButtonManager::IsInstanceNull())
        PemboNetworkHubButtonManager::Instance()->RemovePemboNetworkHubButton(true);
}

const LocationEntry* PemboNetworkHubButtonConfiguration::FindLocation(const std::string& name) const
{
    // The pointer leads into m_Locations, so it must not be kept beyond the next load.
    const auto found = m_Locations.find(name);
    return found == m_Locations.end() ? nullptr : &found->second;
}

// Pictures

std::vector<std::string> PemboNetworkHubButtonConfiguration::GetRemoteTextureUris(const std::vector<std::string>& apps,
                                                                                  const std::string& mask, const std::string& outline)
{
    std::vector<std::string> uris;
    for (const std::string& code : apps)
    {
        // An app without metadata adds no icon address.
        if (const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(code))
            URIExtensions::BuildAssetURI(app->IconURIInfo, uris);
        for (const std::string& frame : {mask, outline})
            if (!frame.empty())
                uris.push_back(URIExtensions::BuildAssetURI(frame));
    }
    return uris;
}

std::string PemboNetworkHubButtonConfiguration::ExpandIconName(std::string_view code)
{
    const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(code);
    return app ? app->SetWeightSelectedURI(app->IconURIInfo) : "";
}

// Animations

std::string PemboNetworkHubButtonConfiguration::GetComplexAnimation()
{
    // The index only grows, and the remainder picks the name: with two names 0, 1, 2 give the
    // first, the second and the first again. A reload with another number of names needs no reset.
    return m_ComplexAnimations.empty() ? "" : m_ComplexAnimations[m_ComplexAnimationIndex++ % m_ComplexAnimations.size()];
}

std::string PemboNetworkHubButtonConfiguration::GetRandomSimpleAnimation()
{
    if (m_SimpleAnimations.empty())
        return "";
    // A new round begins when all have been used, which also makes sure that the draw below has
    // something to choose from.
    if (std::ranges::all_of(m_SimpleAnimations, &ButtonType::IsUsed))
        for (ButtonType& type : m_SimpleAnimations)
            type.IsUsed = false;
    // Moves the used ones to the front and returns the rest. With A used and B and C not, the draw
    // is between B and C; if C comes, only B is left for the next call. The order of the list
    // changes on the way.
    const auto unused = std::ranges::partition(m_SimpleAnimations, &ButtonType::IsUsed);
    ButtonType& drawn = unused[std::size_t(Random::Unpredictable().Int(0, int(unused.size())))];
    drawn.IsUsed = true;
    return drawn.Name;
}
}
