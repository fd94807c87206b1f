/*
 * Turns the drawer's document into rules, screens and an ordered list of games. The rules are read
 * first, because the choice and order of the games depend on them. Loading may run again on the
 * same document, so the counts of a screen and the drawn icon of a game are carried over by name.
 * The index of the game that comes first is worked out during loading and stored by
 * SaveAppCycleSettings, which has to follow the load whose list it counts.
 */
#include "news/drawer/CrossPromoConfiguration.h"

#include "news/catalogue/AppFilter.h"
#include "persistence/configuration/ReadSetting.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(CrossPromoConfiguration)

void CrossPromoAppData::CalculateWeightedCreative()
{
    // A game that has left the catalogue keeps the picture name it had.
    if (const AppMetadataRef app = AppMetadata())
        TrayIconImagePath = app->SetWeightSelectedURI(app->IconURIInfo);
}

CrossPromoRules CrossPromoRules::FromHashtable(const Hashtable& values)
{
    CrossPromoRules rules;
    // The member's initial value goes along with the key and its type picks the template, so a new
    // rule needs a member with an initial value and one line below.
    const auto read = [&values]<class T>(const char* key, T& value) { value = ReadSetting(values, key, value); };
    read("Enabled", rules.Enabled);
    read("SkipLandingPage", rules.SkipLandingPage);
    read("ShowAgeGate", rules.ShowAgeGate);
    read("ShowAgeGateImage", rules.ShowAgeGateImage);
    read("AgeGateMessageDisplayDelay", rules.AgeGateMessageDisplayDelay);
    read("SuppressExitGateOnSuccess", rules.SuppressExitGate);
    read("AutoOpenTime", rules.AutoOpenTime);
    read("AutoScrollingEnabled", rules.AutoScrollingEnabled);
    read("StandardImageResolution", rules.StandardImageResolution);
    read("CrossPromoSceneFadeInTime", rules.CrossPromoSceneFadeInTime);
    read("TrayTargetAspectRatio", rules.TrayTargetAspectRatio);
    read("TrayScaler", rules.TrayScaler);
    read("TrayPopUpTime", rules.TrayPopUpTime);
    read("AdTextLocalizationKey", rules.AdTextLocalizationKey);
    read("AdText", rules.AdText);
    read("AdTextPosition", rules.AdTextPosition);
    read("Mask", rules.MaskImagePath);
    read("Highlight", rules.HighlightImagePath);
    read("HideTrayIfNoContent", rules.HideTrayIfNoContent);
    read("DisableAppButtonUntilLoaded", rules.DisableAppButtonUntilLoaded);
    read("ShowInstalledApps", rules.ShowInstalledApps);
    read("ReprioritizeInstalledApps", rules.ReprioritizeInstalledApps);
    read("MaxNbIconToShow", rules.MaxNbIconInTray);
    read("DestroyCrossPromoOnDisable", rules.DestroyCrossPromoOnDisable);
    rules.CycleType = PemboNetworkHubCycle::CycleType(values.GetText("CycleType"));
    return rules;
}

void CrossPromoConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document leaves the rules, screens and games of the last load in place.
    if (values.empty())
        return;
    m_Rules = CrossPromoRules::FromHashtable(values);
    LoadLocations(values);
    LoadApps(values.GetTexts("AppDetails"));
}

// A screen that was there before goes on counting.
void CrossPromoConfiguration::LoadLocations(const Hashtable& values)
{
    // The old screens are moved out whole and die at the end of this method. A pointer from
    // FindLocation must therefore not be kept over a load.
    const auto before = std::exchange(m_Locations, {});
    const auto* const locations = values.FindAs<Hashtable>("Locations");
    if (!locations)
        return;
    for (const auto& [name, value] : *locations)
    {
        const auto* const table = value.As<Hashtable>();
        if (!table)
            continue;
        CrossPromoLocation& location = m_Locations[name] = CrossPromoLocation(*table);
        if (const auto known = before.find(name); known != before.end())
        {
            location.CurrentCountTrayStartedOpen = known->second.CurrentCountTrayStartedOpen;
            location.CurrentCountTrayWasAvailable = known->second.CurrentCountTrayWasAvailable;
        }
    }
}

CrossPromoLocation* CrossPromoConfiguration::FindLocation(const std::string& name)
{
    const auto found = m_Locations.find(name);
    return found == m_Locations.end() ? nullptr : &found->second;
}

// Games

void CrossPromoConfiguration::LoadApps(std::vector<std::string> apps)
{
    AppFilter::FilterApps(apps, m_Rules.ShowInstalledApps, false);
    std::vector<std::string> shown;
    // A code that the catalogue doesn't know is dropped, and a repeated one counts at its first
    // place: A, B, A, X with X unknown gives A, B. Before there is a catalogue nothing is left,
    // and a later Refresh has to fill the list.
    for (const std::string& app : apps)
        if (PemboNetworkCreativesConfiguration::GetAppMetadata(app) && std::ranges::find(shown, app) == shown.end())
            shown.push_back(app);
    // The limit cuts before installed games are moved back, so it goes by the order so far. Of 5
    // games a limit of 3 leaves 3, one of 9 leaves 5, and a negative one none.
    if (m_Rules.MaxNbIconInTray != 0)
        shown.resize(std::min(shown.size(), std::size_t(std::max(0, m_Rules.MaxNbIconInTray))));
    if (m_Rules.ReprioritizeInstalledApps)
        AppFilter::MoveInstalledAppsBack(shown);
    // The turn is taken modulo the number of games, so an empty list must not get there.
    if (!shown.empty())
        FilterAppsByCycleType(shown);

    std::vector<CrossPromoAppData> details;
    for (const std::string& app : shown)
    {
        // This points into the old list, so the entry is copied before that list is replaced
        // below. A known game keeps the icon that was drawn for it.
        const CrossPromoAppData* const known = Find(app);
        details.push_back(known ? *known : CrossPromoAppData{app});
    }
    m_AppDetails = std::move(details);
}

void CrossPromoConfiguration::FilterAppsByCycleType(std::vector<std::string>& apps)
{
    using eCycle = PemboNetworkHubCycle::eType;
    const int count = int(apps.size());
    if (m_Rules.CycleType == eCycle::NoCycle)
        m_AppIndex = 0;
    else if (m_Rules.CycleType == eCycle::SessionCycle)
        m_AppIndex = (m_AppIndex + 1) % count;
    else
        m_AppIndex = SaveManager::Instance()->Load(APP_POSITION_SAVE_KEY, m_AppIndex);
    // A stored index may come from a longer list: 5 with 4 games begins again at 0.
    if (m_AppIndex < 0 || m_AppIndex >= count)
        m_AppIndex = 0;
    // With A, B, C, D and index 2 the order becomes C, D, A, B.
    std::ranges::rotate(apps, apps.begin() + m_AppIndex);
    AppFilter::PlaceTheBand(apps);
}

void CrossPromoConfiguration::SaveAppCycleSettings()
{
    // The list in use stays as it is; the new index counts at the next load. With 4 games, 3 is
    // followed by 0. Other cycles store the index unchanged.
    if (m_Rules.CycleType == PemboNetworkHubCycle::eType::ResumeCycle && !m_AppDetails.empty())
        m_AppIndex = (m_AppIndex + 1) % int(m_AppDetails.size());
    SaveManager::Instance()->Save(APP_POSITION_SAVE_KEY, m_AppIndex);
}

const CrossPromoAppData* CrossPromoConfiguration::Find(std::string_view app) const
{
    const auto found = std::ranges::find(m_AppDetails, app, &CrossPromoAppData::AppAcronym);
    return found == m_AppDetails.end() ? nullptr : &*found;
}

std::vector<std::string> CrossPromoConfiguration::GetRemoteTextureUris() const
{
    std::vector<std::string> uris;
    // The whole icon info goes in, not just the icon drawn last, since each filling of the drawer
    // draws anew.
    for (const CrossPromoAppData& data : m_AppDetails)
        if (const AppMetadataRef app = data.AppMetadata())
            URIExtensions::BuildAssetURI(app->IconURIInfo, uris);
    for (const std::string& picture : {m_Rules.MaskImagePath, m_Rules.HighlightImagePath})
        if (!picture.empty())
            uris.push_back(URIExtensions::BuildAssetURI(picture));
    return uris;
}
}
