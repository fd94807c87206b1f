/*
 * Varies colours and turns them into text and back. Lightness and saturation are changed by way of
 * HSLColor, to which a Colour converts implicitly and back again, so that one part moves while the
 * others are passed on. Text that cannot be read gives a fixed colour and a log entry.
 */
#include "core/colour/ColorExtensions.h"

#include "core/colour/HSLColor.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <ranges>

namespace game
{
namespace
{
// From 0.4 toward 1 by 0.5 gives 0.4 + 0.6 * 0.5 = 0.7. An amount above 1 overshoots, which
// HSLColor then clamps.
float Toward(float end, float from, float amount) { return from + (end - from) * amount; }

Colour WithLightness(const HSLColor& hsl, float l) { return HSLColor(hsl.h(), hsl.s(), l, hsl.a()); }
Colour WithSaturation(const HSLColor& hsl, float s) { return HSLColor(hsl.h(), s, hsl.l(), hsl.a()); }
}

Colour ColorExtensions::ToLuminosity(Colour color)
{
    const float grey = 0.21f * color.r + 0.71f * color.g + 0.07f * color.b;
    return {grey, grey, grey, color.a};
}

Colour ColorExtensions::Lighten(Colour color, float amount) { return WithLightness(color, Toward(1, HSLColor(color).l(), amount)); }
Colour ColorExtensions::Darken(Colour color, float amount) { return WithLightness(color, Toward(0, HSLColor(color).l(), amount)); }
Colour ColorExtensions::Saturate(Colour color, float amount) { return WithSaturation(color, Toward(1, HSLColor(color).s(), amount)); }
Colour ColorExtensions::Desaturate(Colour color, float amount) { return WithSaturation(color, Toward(0, HSLColor(color).s(), amount)); }

Colour ColorExtensions::Parse(std::string_view colorString)
{
    // Without a bracket, npos + 1 wraps round to 0 and the text is taken from its beginning. The
    // last character is dropped whatever it is.
    std::string_view parts = colorString.substr(colorString.find('(') + 1);
    if (!parts.empty())
        parts.remove_suffix(1);
    std::vector<float> numbers;
    // A part that is no number becomes NAN, which still counts as one of the four but fails the
    // check below.
    for (const auto part : std::views::split(parts, ','))
        numbers.push_back(float(ParseNumber({part.begin(), part.end()}).value_or(NAN)));
    if (numbers.size() == 4 && std::ranges::none_of(numbers, [](float number) { return std::isnan(number); }))
        return {numbers[0], numbers[1], numbers[2], numbers[3]};
    LogWarning("Invalid color from parsing: " + std::string(colorString) + " returning white instead.");
    return WHITE;
}

Colour ColorExtensions::FromHex(std::string_view hex, float alpha)
{
    const std::optional<Colour> colour = Colour::Parse(hex);
    if (hex.size() == 6 && colour)
        return colour->WithAlpha(alpha);
    LogError("\"" + std::string(hex) + "\" is not a colour of six hexadecimal digits");
    return CLEAR;
}

std::string ColorExtensions::ToHex(Colour color)
{
    std::string hex;
    for (const float part : {color.r, color.g, color.b})
    {
        // Cuts off instead of rounding: 0.5 gives 127, which is "7F".
        const int number = int(part * 255);
        hex += {"0123456789ABCDEF"[number >> 4 & 15], "0123456789ABCDEF"[number & 15]};
    }
    return hex;
}
}
