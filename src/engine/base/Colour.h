#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace engine
{
class Source;

// As pictures store it: one byte for each part.
struct Colour32
{
    std::uint8_t r = 0, g = 0, b = 0, a = 255;

    constexpr bool operator==(const Colour32&) const = default;
};

// Parts from 0 to 1, as screens take them. Alpha 0 is fully clear.
struct Colour
{
    float r = 0, g = 0, b = 0, a = 1;

    constexpr Colour() = default;
    constexpr Colour(float red, float green, float blue, float alpha = 1) : r(red), g(green), b(blue), a(alpha) {}
    constexpr Colour(Colour32 bytes) : Colour(bytes.r / 255.0f, bytes.g / 255.0f, bytes.b / 255.0f, bytes.a / 255.0f) {}
    // "FFC93C" or "#FFC93C80".
    static std::optional<Colour> Parse(std::string_view text);

    constexpr Colour operator+(Colour o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Colour operator-(Colour o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Colour operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr bool operator==(const Colour&) const = default;
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // Rounded to the nearest; what lies outside counts as 0 or 1.
    Colour32 ToBytes() const;
    // Amounts of light, which can be added and multiplied as light is. Alpha stays.
    Colour ToLight() const;
};

inline constexpr Colour WHITE{1, 1, 1}, BLACK{0, 0, 0}, CLEAR{0, 0, 0, 0};

// [red, green, blue], [red, green, blue, alpha] or a text such as "FFC93C".
void ReadValue(const Source& source, Colour& value);
void ReadValue(const Source& source, Colour32& value);
}
