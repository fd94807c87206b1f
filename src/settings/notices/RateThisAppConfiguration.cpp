/*
 * Fills the rating rules from a JSON document and hands out the store page cut down to its path. A
 * key that is absent takes the default given beside it here.
 */
#include "settings/notices/RateThisAppConfiguration.h"

#include "persistence/configuration/ReadSetting.h"

namespace game
{
ENGINE_FIELDS(RateThisAppConfiguration)

void RateThisAppConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    if (const JsonValue* const urls = values.Find("Url"); urls && urls->As<Hashtable>())
        m_PlatformUrl.Load(*urls->As<Hashtable>());
    m_LookUpUrl = ReadSetting(values, "LookUpUrl", std::string());
    m_ShowToPaid = ReadSetting(values, "ShowToPaid", true);
    m_MinLoopsSession = ReadSetting(values, "MinLoopsSession", 2);
    m_MinLoopsLifetime = ReadSetting(values, "MinLoopsLifetime", 6);
    m_MaxPerSession = ReadSetting(values, "MaxPerSession", 1);
    m_UseAgeGate = ReadSetting(values, "UseAgeGate", false);
}

std::string RateThisAppConfiguration::Url() const
{
    std::string url = m_PlatformUrl.GetUrl();
    // The '?' goes first, then a '{' in what is left: "page?id={0}" ends as "page". A mark at the
    // very start cuts nothing.
    for (const char end : {'?', '{'})
        if (const std::size_t at = url.find(end); at != url.npos && at > 0)
            url.resize(at);
    return url;
}
}
