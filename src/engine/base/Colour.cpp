/*
 * Converts colours between hexadecimal text, bytes, floats and linear light.
 */
#include "engine/base/Colour.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine
{
namespace
{
std::uint8_t ToByte(float part) { return std::uint8_t(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); }
// The sRGB curve: a straight line near black, a power above it. 0.5 becomes about 0.214.
float ToLightPart(float part) { return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f); }
}

std::optional<Colour> Colour::Parse(std::string_view text)
{
    text.remove_prefix(text.starts_with('#') ? 1 : 0);
    std::uint32_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
    // The whole text must be digits, and the length is checked too, since a shorter number would
    // also parse.
    if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8))
        return {};
    // Without alpha it is opaque: FFC93C becomes FFC93CFF.
    if (text.size() == 6)
        number = number << 8 | 0xFF;
    return Colour32{std::uint8_t(number >> 24), std::uint8_t(number >> 16), std::uint8_t(number >> 8), std::uint8_t(number)};
}

Colour32 Colour::ToBytes() const { return {ToByte(r), ToByte(g), ToByte(b), ToByte(a)}; }

Colour Colour::ToLight() const { return {ToLightPart(r), ToLightPart(g), ToLightPart(b), a}; }
}
