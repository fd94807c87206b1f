#pragma once

#include <string>
#include <string_view>

namespace game
{
// Older versions of the game wrote languages as "EN_US".
class LegacyLocaleUtility
{
public:
    // "en-US". Empty for a blank id.
    static std::string GetProperLanguageString(std::string_view oldLanguageId);
    // Whether it is written in the old way.
    static bool IsLegacyLanguageCode(std::string_view language);
};
}
