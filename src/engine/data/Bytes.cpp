/*
 * Turns bytes into hexadecimal, Base64 or ASCII text, and Base64 back into bytes. Both Base64
 * functions work in groups of 24 bits, which are three bytes or four digits.
 */
#include "engine/data/Bytes.h"

#include "engine/data/Characters.h"

#include <cstdint>

namespace engine
{
namespace
{
constexpr std::string_view BASE64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToHex(std::string_view bytes)
{
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const unsigned char byte : bytes)
        text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    return text;
}

std::string ToBase64(std::string_view bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3)
    {
        std::uint32_t three = 0;
        // Bytes past the end count as zero, so that the last group is full too.
        for (std::size_t j = i; j < i + 3; ++j)
            three = three << 8 | (j < bytes.size() ? static_cast<unsigned char>(bytes[j]) : 0);
        for (int shift = 18; shift >= 0; shift -= 6)
            text += BASE64[three >> shift & 63];
    }
    // One byte left over gives two signs, two give one: "A" becomes "QQ==".
    if (const std::size_t rest = bytes.size() % 3)
        text.replace(text.size() - (3 - rest), 3 - rest, 3 - rest, '=');
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    std::string bytes;
    std::uint32_t bits = 0;
    int digits = 0, padding = 0;
    for (const char character : text)
    {
        if (character == ' ' || character == '\t' || character == '\r' || character == '\n')
            continue;
        const auto value = BASE64.find(character);
        // After the first '=' only blanks and one more '=' may follow; a digit there or a
        // character outside the alphabet gives none.
        if (character == '=' ? ++padding > 2 : padding > 0 || value == BASE64.npos)
            return {};
        bits = bits << 6 | std::uint32_t(character == '=' ? 0 : value);
        if (++digits % 4 == 0)
            bytes += {char(bits >> 16), char(bits >> 8), char(bits)};
    }
    if (digits % 4)
        return {};
    // Padding was decoded as zero bits: "QQ==" gave three bytes, of which one stays. Any padding
    // in full groups of four means at least three bytes, so this can't fall below zero.
    bytes.resize(bytes.size() - std::size_t(padding));
    return bytes;
}

std::string ToAscii(std::string_view text)
{
    std::string ascii;
    for (const char16_t unit : ToUnits(text))
        ascii += unit < 0x80 ? char(unit) : '?';
    return ascii;
}
}
