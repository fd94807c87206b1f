/*
 * Converts colours between RGB and HSL and averages them in HSL. The constructor clamps each part,
 * so the formulas can rely on the ranges. AverageColor converts its colours, averages them and
 * converts the result back, all implicitly.
 */
#include "core/colour/HSLColor.h"

#include "engine/base/Angles.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace game
{
namespace
{
// One of red, green and blue: the hue lies this far from it on the circle.
float Value(float n1, float n2, float hue)
{
    // One turn is enough, as callers pass a hue from 0 to 360 shifted by at most 120: 300 + 120
    // becomes 60.
    hue = hue < 0 ? hue + 360 : hue >= 360 ? hue - 360 : hue;
    if (hue < 60)
        return n1 + (n2 - n1) * hue / 60;
    if (hue < 180)
        return n2;
    return hue < 240 ? n1 + (n2 - n1) * (240 - hue) / 60 : n1;
}
}

HSLColor::HSLColor(float h, float s, float l, float a)
    : m_h(std::clamp(h, 0.0f, 360.0f)), m_s(std::clamp(s, 0.0f, 1.0f)), m_l(std::clamp(l, 0.0f, 1.0f)), m_a(std::clamp(a, 0.0f, 1.0f))
{
}

HSLColor HSLColor::FromRGBA(Colour colour)
{
    const auto [r, g, b, a] = colour;
    const float max = std::max({r, g, b}), min = std::min({r, g, b}), range = max - min;
    const float l = (max + min) / 2;
    // Grey has no hue, and the divisions below need a range above 0.
    if (range == 0)
        return {0, 0, l, a};
    const float s = range / (l <= 0.5f ? max + min : 2 - max - min);
    // The largest part sets the third of the circle: pure blue gives 0 + 4, so 240 degrees. Red
    // with more blue than green comes out negative and is wrapped below.
    const float sector = max == r ? (g - b) / range : max == g ? (b - r) / range + 2 : (r - g) / range + 4;
    return {sector < 0 ? sector * 60 + 360 : sector * 60, s, l, a};
}

Colour HSLColor::ToRGBA(const HSLColor& hslColor)
{
    const auto [h, s, l, a] = hslColor;
    // The strongest and the weakest part: s = 1 and l = 0.5 give 1 and 0.
    const float m2 = l <= 0.5f ? l * (1 + s) : l + s - l * s, m1 = 2 * l - m2;
    if (s == 0)
        return {l, l, l, a};
    return {Value(m1, m2, h + 120), Value(m1, m2, h), Value(m1, m2, h - 120), a};
}

HSLColor HSLUtility::Average(const HSLColor& color1, const HSLColor& color2, float t)
{
    const auto blend = [t](float from, float to) { return from + t * (to - from); };
    return {std::fmod(blend(color1.h(), color2.h()), 360.0f), blend(color1.s(), color2.s()), blend(color1.l(), color2.l()),
            blend(color1.a(), color2.a())};
}

HSLColor HSLUtility::Average(std::span<const HSLColor> colors)
{
    float sine = 0, cosine = 0, s = 0, l = 0, a = 0;
    for (const HSLColor& color : colors)
    {
        // Hues are added as directions, so 350 and 10 meet near 0 and not at 180.
        sine += std::sin(ToRadians(color.h()));
        cosine += std::cos(ToRadians(color.h()));
        s += color.s();
        l += color.l();
        a += color.a();
    }
    const float hue = ToDegrees(std::atan2(sine, cosine)), count = float(colors.size());
    return {hue < 0 ? hue + 360 : hue, s / count, l / count, a / count};
}

Colour HSLUtility::AverageColor(std::span<const Colour> colors)
{
    // The average divides by the count, so an empty list must not get there.
    if (colors.empty())
        return engine::WHITE;
    return Average(std::vector<HSLColor>(colors.begin(), colors.end()));
}
}
