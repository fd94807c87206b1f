/*
 * Holds the allowed and the denied domains and hands each list out as one text joined by commas.
 * An empty list counts as none, which callers ask before they use it.
 */
#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Which domains the pages inside the game may come from.
class NativeWebViewConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(NativeWebViewConfiguration, FilterableConfiguration)

public:
    static constexpr const char *CONFIG_FILENAME = "NativeWebView", *DEBUG_TAG = "NativeWebViewConfiguration";

    std::string Key() const override { return CONFIG_FILENAME; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // With commas between them.
    std::string Whitelist() const { return Join(m_WhiteList); }
    std::string Blacklist() const { return Join(m_BlackList); }
    bool HasWhitelist() const { return !m_WhiteList.empty(); }
    bool HasBlacklist() const { return !m_BlackList.empty(); }

private:
    static void PopulateList(const JSONFile& document, const char* key, std::vector<std::string>& list);
    static std::string Join(const std::vector<std::string>& domains);

    // Loading replaces a list only if the document has its key; an empty array there empties it.
    std::vector<std::string> m_WhiteList, m_BlackList;
};
}
