/*
 * Decodes and encodes UTF-8 one code point at a time, and builds on that the conversions to UTF-32
 * and UTF-16, the change of case and trimming. The loops share NextCharacter, which reads and
 * moves the place on, and AppendCharacter, which writes. Broken input doesn't stop them but
 * becomes U+FFFD. Classes and case come from ICU.
 */
#include "engine/data/Characters.h"

#include <unicode/uchar.h>

#include <algorithm>

namespace engine
{
namespace
{
constexpr char32_t BROKEN = 0xFFFD;

constexpr bool IsSurrogate(char32_t unit) { return unit >= 0xD800 && unit < 0xE000; }

template <class Map>
std::string MapCharacters(std::string_view text, const Map& map)
{
    std::string mapped;
    mapped.reserve(text.size());
    for (std::size_t place = 0; place < text.size();)
        AppendCharacter(mapped, map(NextCharacter(text, place)));
    return mapped;
}
}

char32_t NextCharacter(std::string_view text, std::size_t& place)
{
    // The place must lie before the end of the text. It moves by one byte at once, so every early
    // return leaves it just behind the broken byte, and loops get on.
    const auto first = static_cast<unsigned char>(text[place++]);
    if (first < 0x80)
        return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // The smallest code point for each count of further bytes. Less than that is an overlong form,
    // such as E0 80 80 for 0.
    static constexpr char32_t SMALLEST[] = {0, 0x80, 0x800, 0x10000};
    // 0x80 to 0xC1 can't begin a character: they are following bytes, or would begin overlong
    // forms. Above 0xF4 the result would pass U+10FFFF.
    if (first < 0xC2 || first > 0xF4 || text.size() - place < std::size_t(more))
        return BROKEN;
    // Keeps the bits that belong to the character. For é, C3 A9, that is 3, and the next byte
    // makes it 3 << 6 | 0x29 = 0xE9.
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i)
    {
        const auto next = static_cast<unsigned char>(text[place + std::size_t(i)]);
        if ((next & 0xC0) != 0x80)
            return BROKEN;
        character = character << 6 | (next & 0x3F);
    }
    if (character < SMALLEST[more] || character > 0x10FFFF || IsSurrogate(character))
        return BROKEN;
    place += std::size_t(more);
    return character;
}

char32_t JoinHalves(char32_t first, char32_t second)
{
    const bool isPair = first >= 0xD800 && first < 0xDC00 && second >= 0xDC00 && second < 0xE000;
    // 0xD83D and 0xDE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
    return isPair ? 0x10000 + ((first - 0xD800) << 10) + (second - 0xDC00) : 0;
}

void AppendCharacter(std::string& text, char32_t character)
{
    if (character < 0x80)
    {
        text += char(character);
        return;
    }
    if (character > 0x10FFFF || IsSurrogate(character))
        character = BROKEN;
    const int more = character >= 0x10000 ? 3 : character >= 0x800 ? 2 : 1;
    static constexpr int FIRST[] = {0, 0xC0, 0xE0, 0xF0};
    // The first byte tells the length and holds the highest bits: U+20AC becomes E2, then 82 and
    // AC.
    text += char(FIRST[more] | int(character >> (6 * more)));
    for (int i = more - 1; i >= 0; --i)
        text += char(0x80 | (character >> (6 * i) & 0x3F));
}

std::u32string ToCharacters(std::string_view text)
{
    std::u32string characters;
    characters.reserve(text.size());
    for (std::size_t place = 0; place < text.size();)
        characters += NextCharacter(text, place);
    return characters;
}

std::string ToText(std::u32string_view characters)
{
    std::string text;
    for (const char32_t character : characters)
        AppendCharacter(text, character);
    return text;
}

std::u16string ToUnits(std::string_view text)
{
    std::u16string units;
    units.reserve(text.size());
    for (std::size_t place = 0; place < text.size();)
    {
        const char32_t character = NextCharacter(text, place);
        // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 in the same step: U+1F600 gives
        // 0xD83D and 0xDE00.
        if (character >= 0x10000)
            units += {char16_t(0xD7C0 + (character >> 10)), char16_t(0xDC00 | (character & 0x3FF))};
        else
            units += char16_t(character);
    }
    return units;
}

std::string ToText(std::u16string_view units)
{
    std::string text;
    for (std::size_t i = 0; i < units.size(); ++i)
    {
        const bool isPair = (units[i] & 0xFC00) == 0xD800 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
        // A half without its partner goes on alone, and AppendCharacter writes U+FFFD for it.
        AppendCharacter(text, isPair ? (char32_t(units[i]) - 0xD7C0) << 10 | (units[i + 1] & 0x3FF) : units[i]);
        i += isPair;
    }
    return text;
}

bool IsWhiteSpace(char32_t character) { return u_isUWhiteSpace(UChar32(character)); }
bool IsLetter(char32_t character) { return u_isalpha(UChar32(character)); }
bool IsDigit(char32_t character) { return u_isdigit(UChar32(character)); }
bool IsUpper(char32_t character) { return u_isupper(UChar32(character)); }

char32_t ToUpper(char32_t character) { return char32_t(u_toupper(UChar32(character))); }
char32_t ToLower(char32_t character) { return char32_t(u_tolower(UChar32(character))); }
std::string ToUpper(std::string_view text)
{
    return MapCharacters(text, [](char32_t character) { return ToUpper(character); });
}
std::string ToLower(std::string_view text)
{
    return MapCharacters(text, [](char32_t character) { return ToLower(character); });
}

std::string_view Trim(std::string_view text)
{
    for (std::size_t next = 0; !text.empty() && IsWhiteSpace(NextCharacter(text, next)); next = 0)
        text.remove_prefix(next);
    while (!text.empty())
    {
        // Back to where the last character begins.
        std::size_t last = text.size() - 1;
        while (last > 0 && (text[last] & 0xC0) == 0x80)
            --last;
        std::size_t next = last;
        // If the character ends before the text does, broken bytes follow it. They are no white
        // space, so trimming stops there.
        if (!IsWhiteSpace(NextCharacter(text, next)) || next != text.size())
            break;
        text = text.substr(0, last);
    }
    return text;
}
}
