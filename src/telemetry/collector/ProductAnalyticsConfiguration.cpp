/*
 * Reads the settings of product analytics from a document. Ordinary fields are set anew by each
 * document that has values, with a default for what is missing. The tracking options work
 * differently: they lie outside the object, shared by its instances, and a document changes only
 * those it names.
 */
#include "telemetry/collector/ProductAnalyticsConfiguration.h"

#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(ProductAnalyticsConfiguration)

namespace
{
// Each listed option starts as true, so what it disables stays off until a document says
// otherwise.
PerRun<std::map<std::string, bool>> s_TrackingOptions(
    []
    {
        return std::map<std::string, bool>{{"disableRegion", true}, {"disableCity", true},   {"disableLatLng", true},
                                           {"disableIDFA", true},   {"disableDMA", true},    {"disableIPAddress", true},
                                           {"disableADID", true},   {"disableCarrier", true}};
    });
}

const std::map<std::string, bool>& ProductAnalyticsConfiguration::TrackingOptions() const { return *s_TrackingOptions; }

void ProductAnalyticsConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document leaves the earlier values and options as they are.
    if (values.empty())
        return;
    m_Enabled = ReadSetting(values, "Enabled", false);
    m_ApiKey = ReadSetting(values, "ApiKey", "");
    m_InternalDevApiKey = ReadSetting(values, "InternalDevApiKey", "");
    m_DebugLogging = ReadSetting(values, "DebugLogging", false);
    m_TrackSessionEvents = ReadSetting(values, "TrackSession", false);
    m_TelemetryEnabled = ReadSetting(values, "TelemetryEnabled", false);
    m_UseID = ReadSetting(values, "UseID", true);
    m_TelemetryWhitelist = values.GetTexts("TelemetryWhitelist");
    m_TelemetryBlacklist = values.GetTexts("TelemetryBlacklist");
    m_ServerUrlOverride = ReadSetting(values, "ServerUrlOverride", "");

    const JsonValue* const member = values.Find("TrackingOptions");
    // {"disableCity": false} changes that option alone, and the other seven keep their values.
    // Entries that aren't a bool or have no name are passed over, while an unlisted name is added.
    if (const Hashtable* const options = member ? member->As<Hashtable>() : nullptr)
        for (const auto& [option, value] : *options)
            if (const auto isOn = options->TryGetValue<bool>(option); isOn && !option.empty())
                (*s_TrackingOptions)[option] = *isOn;
}
}
