#include "core/extensions/StringExtensions.h"

namespace game
{
std::string ToTitleCaseInvariant(std::string_view text, char delimiter)
{
    std::string result;
    char32_t previous = char32_t(delimiter);
    for (const char32_t character : engine::ToCharacters(text))
    {
        const bool isWordBeginning = previous == char32_t(delimiter) && character != char32_t(delimiter);
        previous = isWordBeginning ? engine::ToUpper(character) : engine::ToLower(character);
        engine::AppendCharacter(result, previous);
    }
    return result;
}
}
