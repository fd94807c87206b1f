#pragma once

#include "engine/base/Colour.h"

#include <span>

namespace game
{
using engine::Colour;

// A colour by hue (degrees from 0 to 360), saturation, lightness and alpha (0 to 1).
class HSLColor
{
public:
    // What lies outside the ranges is brought to their ends.
    HSLColor(float h, float s, float l, float a = 1);
    HSLColor(Colour colour) : HSLColor(FromRGBA(colour)) {}
    operator Colour() const { return ToRGBA(*this); }

    float h() const { return m_h; }
    float s() const { return m_s; }
    float l() const { return m_l; }
    float a() const { return m_a; }

    static HSLColor FromRGBA(Colour colour);
    static Colour ToRGBA(const HSLColor& hslColor);

private:
    float m_h, m_s, m_l, m_a;
};

struct HSLUtility
{
    // Blends each part by itself: from hue 350 to 10 it goes the long way.
    static HSLColor Average(const HSLColor& color1, const HSLColor& color2, float t);
    // The middle of all, on the colour circle. There must be one.
    static HSLColor Average(std::span<const HSLColor> colors);
    // White for none.
    static Colour AverageColor(std::span<const Colour> colors);
};
}
