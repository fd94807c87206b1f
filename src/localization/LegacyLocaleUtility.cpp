/*
 * Rewrites old language ids as tags by looking for pieces in the lowercased id. Latin American
 * Spanish and Chinese are settled before the general rule.
 */
#include "localization/LegacyLocaleUtility.h"

#include "engine/data/Characters.h"
#include "localization/LocaleCodes.h"

namespace game
{
using engine::ToLower, engine::ToUpper;

std::string LegacyLocaleUtility::GetProperLanguageString(std::string_view oldLanguageId)
{
    if (engine::Trim(oldLanguageId).empty())
        return "";
    const std::string id = ToLower(oldLanguageId);
    const auto has = [&](std::string_view part) { return id.find(part) != id.npos; };
    if (has("es") && has("la"))
        return "es-419";
    if (has("zh"))
        return has("hans") ? "zh-Hans" : has("hant") ? "zh-Hant" : "zh";
    const std::size_t gap = id.find('_');
    if (gap == id.npos)
        return id;
    // For "en_us_x" this is "us". Without a second underscore the count is huge, and substr stops
    // at the end of the id.
    const std::string region = id.substr(gap + 1, id.find('_', gap + 1) - gap - 1);
    return id.substr(0, gap) + "-" + ToUpper(region);
}

bool LegacyLocaleUtility::IsLegacyLanguageCode(std::string_view language)
{
    return engine::MemberNamed<LanguageCodes::ISO6391::Alpha2>(language.substr(0, language.find('_'))).has_value();
}
}
