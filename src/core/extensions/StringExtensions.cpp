/*
 * Rewrites texts, character by character or part by part, and returns the result.
 */
#include "core/extensions/StringExtensions.h"

namespace game
{
std::string ToTitleCaseInvariant(std::string_view text, char delimiter)
{
    std::string result;
    // Starts as a delimiter, so that the first letter counts as the beginning of a word.
    char32_t previous = char32_t(delimiter);
    for (const char32_t character : engine::ToCharacters(text))
    {
        const bool isWordBeginning = previous == char32_t(delimiter) && character != char32_t(delimiter);
        previous = isWordBeginning ? engine::ToUpper(character) : engine::ToLower(character);
        engine::AppendCharacter(result, previous);
    }
    return result;
}

std::string ReplaceAll(std::string text, std::string_view part, std::string_view with)
{
    // Goes on behind the inserted text, so replacing "a" by "aa" comes to an end. An empty part
    // changes nothing.
    for (std::size_t at = text.find(part); at != text.npos && !part.empty(); at = text.find(part, at + with.size()))
        text.replace(at, part.size(), with);
    return text;
}
}
