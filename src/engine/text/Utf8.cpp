/*
 * Translates between UTF-8 bytes and characters. Reading takes one character at a time off the
 * front of a view, and at least one byte goes each time, so the loop ends for broken input too.
 * Writing does not check its characters.
 */
#include "engine/text/Utf8.h"

namespace engine
{
namespace
{
constexpr char32_t BROKEN = 0xFFFD;

// Takes one character off the text.
char32_t Take(std::string_view& text)
{
    const auto byte = [&](std::size_t i) { return char32_t(static_cast<unsigned char>(text[i])); };
    const char32_t first = byte(0);
    // Bytes from 0x80 to 0xC1 cannot begin a character and get length 0.
    const std::size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC2 ? 2 : 0;
    constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};

    char32_t character = length == 1 ? first : first & (0x7F >> length);
    std::size_t taken = 1;
    // Stops before a byte that does not continue the character: 0xE2 0x41 gives U+FFFD, then A.
    for (; taken < length && taken < text.size() && (byte(taken) & 0xC0) == 0x80; ++taken)
        character = character << 6 | (byte(taken) & 0x3F);
    // Also broken are characters written longer than needed, and 0xD800 to 0xDFFF, which shifted
    // by 11 give 0x1B.
    const bool isBroken =
        taken < length || length == 0 || character < SMALLEST[length] || character > 0x10FFFF || (character >> 11) == 0x1B;
    text.remove_prefix(taken);
    return isBroken ? BROKEN : character;
}
}

std::u32string ToCharacters(std::string_view text)
{
    std::u32string characters;
    characters.reserve(text.size());
    while (!text.empty())
        characters.push_back(Take(text));
    return characters;
}

std::string ToUtf8(std::u32string_view characters)
{
    std::string text;
    text.reserve(characters.size());
    for (const char32_t c : characters)
    {
        const int more = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        constexpr unsigned char MARKS[] = {0, 0xC0, 0xE0, 0xF0};
        // U+00E9 becomes 0xC0 | 3 = 0xC3, then 0x80 | 0x29 = 0xA9.
        text.push_back(char(MARKS[more] | c >> (6 * more)));
        for (int i = more; i-- > 0;)
            text.push_back(char(0x80 | (c >> (6 * i) & 0x3F)));
    }
    return text;
}
}
