/*
 * Keeps addresses by key and picks one by the key that a subclass names, or else by DEFAULT.
 */
#include "persistence/configuration/UrlMap.h"

namespace game
{
void UrlMap::Load(const Hashtable& urls)
{
    m_UrlMap.clear();
    for (const auto& [key, value] : urls)
        if (const std::string* const url = value.As<std::string>(); url && !url->empty() && !key.empty())
            m_UrlMap[key] = *url;
}

const std::string* UrlMap::GetValue(std::string_view key) const
{
    const auto found = m_UrlMap.find(key);
    return found == m_UrlMap.end() ? nullptr : &found->second;
}

std::string UrlMap::GetUrl() const
{
    // With just DEFAULT loaded, the first turn finds null and the second returns the default.
    for (const std::string& key : {GetKey(), std::string("DEFAULT")})
        if (const std::string* const url = GetValue(key))
            return *url;
    return {};
}
}
