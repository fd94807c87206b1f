/*
 * Keeps corrected texts by locale ID. Each load replaces them all and skips members that are not
 * tables. Get looks up the exact ID, without fallbacks.
 */
#include "localization/OverridesConfiguration.h"

namespace game
{
ENGINE_FIELDS(OverridesConfiguration)

void OverridesConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    m_Content.clear();
    for (const auto& [locale, texts] : document.Values())
        if (const auto* const table = texts.As<Hashtable>())
            m_Content[locale] = ToTexts(*table);
}

TextTable OverridesConfiguration::Get(const std::string& localeID) const
{
    const auto found = m_Content.find(localeID);
    return found == m_Content.end() ? TextTable() : found->second;
}
}
