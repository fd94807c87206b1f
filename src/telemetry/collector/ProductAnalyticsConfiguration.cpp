#include "telemetry/collector/ProductAnalyticsConfiguration.h"

namespace game
{
ENGINE_FIELDS(ProductAnalyticsConfiguration)

namespace
{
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
    if (values.empty())
        return;
    const auto flag = [&](std::string_view key, bool otherwise) { return values.TryGetValue<bool>(key).value_or(otherwise); };
    const auto text = [&](std::string_view key) { return values.TryGetValue<std::string>(key).value_or(""); };
    m_Enabled = flag("Enabled", false);
    m_ApiKey = text("ApiKey");
    m_InternalDevApiKey = text("InternalDevApiKey");
    m_DebugLogging = flag("DebugLogging", false);
    m_TrackSessionEvents = flag("TrackSession", false);
    m_TelemetryEnabled = flag("TelemetryEnabled", false);
    m_UseID = flag("UseID", true);
    m_TelemetryWhitelist = values.GetTexts("TelemetryWhitelist");
    m_TelemetryBlacklist = values.GetTexts("TelemetryBlacklist");
    m_ServerUrlOverride = text("ServerUrlOverride");

    const JsonValue* const member = values.Find("TrackingOptions");
    if (const Hashtable* const options = member ? member->As<Hashtable>() : nullptr)
        for (const auto& [option, value] : *options)
            if (const auto isOn = options->TryGetValue<bool>(option); isOn && !option.empty())
                (*s_TrackingOptions)[option] = *isOn;
}
}
