/*
 * Finds the name of a language as its own speakers write it. GetEndonym picks the full ID or the
 * bare language tag, and FindKey turns that into the key of a localized text. FindKey knows a
 * fixed set of tags, compared letter by letter, and gives an empty key for others.
 */
#include "settings/screen/sections/LanguageData.h"

#include "core/extensions/FixedMap.h"
#include "engine/data/Characters.h"
#include "localization/GetLocalizedText.h"

#include <algorithm>

namespace game
{
namespace
{
constexpr std::string_view LANGUAGES[] = {"af", "ar", "be", "bg", "ca", "cs", "da", "de", "el", "en", "es", "et", "eu",     "fi", "fo",
                                          "fr", "he", "hi", "hr", "hu", "id", "is", "it", "ja", "ko", "lt", "lv", "ms",     "nb", "nl",
                                          "pl", "pt", "ro", "ru", "sk", "sl", "sv", "th", "tr", "uk", "vi", "zh", "zh-Hant"};
constexpr auto OTHERS = MakeFixedMap<std::string_view, std::string_view>({{"en-US", "LANGUAGE_EN_US"},
                                                                          {"en-GB", "LANGUAGE_EN_GB"},
                                                                          {"es-419", "LANGUAGE_ES_LA"},
                                                                          {"fr-FR", "LANGUAGE_FR_EU"},
                                                                          {"fr-CA", "LANGUAGE_FR_CA"},
                                                                          {"pt-BR", "LANGUAGE_NAME_PT"},
                                                                          {"zh-Hans", "LANGUAGE_NAME_ZH"}});
}

std::string LanguageData::FindKey(const std::string& id)
{
    // Asked first, since these keys don't follow the pattern below: pt-BR shares LANGUAGE_NAME_PT
    // with the bare pt, and en-US has LANGUAGE_EN_US.
    if (OTHERS.contains(id))
        return std::string(OTHERS.at(id));
    if (std::ranges::find(LANGUAGES, id) == std::end(LANGUAGES))
        return {};
    // The tag de gives LANGUAGE_NAME_DE, and zh-Hant gives LANGUAGE_NAME_ZH_HANT, as the keys have
    // underscores in place of hyphens.
    std::string key = "LANGUAGE_NAME_" + engine::ToUpper(id);
    std::ranges::replace(key, '-', '_');
    return key;
}

std::string LanguageData::GetEndonym(const Locale& locale, bool isQualified)
{
    return GetLocalizedText(FindKey(isQualified ? locale.ID() : locale.GetLanguage().GetTag()), "");
}
}
