/*
 * Fills the rules and entries of one advertising service from its document. LoadFromJsonFile reads
 * the single settings first, then has LoadLocations build m_Locations, and takes the lists last. A
 * single setting that is absent goes back to its default at each load, whereas absent lists and
 * locations keep what was there. AddLocation adds entries from elsewhere, but a later load with a
 * list of locations drops them.
 */
#include "ads/configuration/AdWrapperConfiguration.h"

#include "ads/configuration/AdvertisementAdConfig.h"
#include "core/log/Depembo.h"
#include "persistence/configuration/ReadSetting.h"
#include "persistence/dataserver/DataServerClient.h"

namespace game
{
ENGINE_FIELDS(AdWrapperConfiguration)

void AdWrapperConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document changes nothing, so the values from before stay in force.
    if (values.empty())
        return;
    m_Enabled = ReadSetting(values, "Enabled", false);
    m_SDKPrimaryID = ReadSetting(values, "SDKPrimaryID", "");
    m_SDKSecondaryID = ReadSetting(values, "SDKSecondaryID", "");
    m_TestModeEnabled = ReadSetting(values, "TestModeEnabled", false);
    m_PreloadRequired = ReadSetting(values, "PreloadRequired", true);
    m_PreloadOnInitialize = ReadSetting(values, "PreloadOnInitialize", false);
    m_MinutesBeforeFirstAd = ReadSetting(values, "MinutesBeforeFirstAd", 0);
    m_SecondsBeforeFirstAdForSession = ReadSetting(values, "SecondsBeforeFirstAdForSession", 0);
    m_UseAdvertisementButton = ReadSetting(values, "UseAdvertisementButton", false);
    m_ShowExitGate = ReadSetting(values, "ShowExitGate", true);
    // Older documents spell it without the first "t".
    m_InterstitialsFirstRun = ReadSetting(values, "InterstitialsFirstRun", ReadSetting(values, "IntersitialsFirstRun", false));
    // Only a document with the old spelling alone is reported; where both are present, the new one
    // wins.
    if (!values.ContainsKey("InterstitialsFirstRun") && values.ContainsKey("IntersitialsFirstRun"))
        Depembo::LogWarning("One of your AdWrapper configs (AppLovin, Chartboost, MoPub, Vungle) is using the old, incorrect spelling of "
                            "'IntersitialsFirstRun'. Please correct it to 'InterstitialsFirstRun'.");
    m_AdHandlerWaitTime = ReadSetting(values, "AdHandlerWaitTime", 10);
    m_AdHandlerCleanupTimer = ReadSetting(values, "AdHandlerCleanupTimer", 30);
    // This must come after m_ShowExitGate is read, because each entry receives a copy of it.
    LoadLocations(values);
    constexpr std::pair<const char*, std::vector<std::string> AdWrapperConfiguration::*> LISTS[] = {
        {"AlwaysShowLocations", &AdWrapperConfiguration::m_AlwaysShowLocations},
        {"IgnoreTimeLocations", &AdWrapperConfiguration::m_IgnoreTimeLocations},
        {"IgnoreFrequencies", &AdWrapperConfiguration::m_IgnoreFrequencies},
        {"Parameters", &AdWrapperConfiguration::m_Parameters},
    };
    for (const auto& [key, list] : LISTS)
        if (values.ContainsKey(key))
            this->*list = values.GetTexts(key);
}

void AdWrapperConfiguration::LoadLocations(const Hashtable& values)
{
    // Three cases differ: a missing key keeps the entries, null leaves one default entry, and a
    // list replaces them all, even when it is empty.
    const JsonValue* const locations = values.Find("Locations");
    if (!locations)
        return;
    if (locations->IsNull())
        m_Locations = {AdConfig::AdEntry()};
    const ArrayList* const list = locations->As<ArrayList>();
    if (!list)
        return;
    // CapitalTexts puts the document's codes in capitals, so "ca" there matches a client code of
    // "CA".
    const std::vector<std::string> stillCountries = CapitalTexts(values, "ShowStaticInterstitialsOnly");
    const bool showsOnlyStills = std::ranges::find(stillCountries, DataServerClient::ClientCountryCode()) != stillCountries.end();
    m_Locations.clear();
    for (const JsonValue& item : *list)
    {
        const Hashtable* const table = item.As<Hashtable>();
        AdConfig::AdEntry entry = table ? AdConfig::AdEntry::FromHashtable(*table) : AdConfig::AdEntry();
        entry.ShowExitGate = m_ShowExitGate;
        entry.EntryPoint = "Interstitial";
        // This overrides the document's own Type, so a Video entry becomes an Interstitial in
        // these countries.
        if (showsOnlyStills)
            entry.Type = "Interstitial";
        m_Locations.push_back(std::move(entry));
    }
}

void AdWrapperConfiguration::AddLocation(const AdConfig::AdEntry& newLocation)
{
    // Only Location is compared: a second entry for "Default" is dropped even if its Id differs.
    if (std::ranges::find(m_Locations, newLocation.Location, &AdConfig::AdEntry::Location) == m_Locations.end())
        m_Locations.push_back(newLocation);
}
}
