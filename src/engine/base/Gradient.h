#pragma once

#include "engine/base/Colour.h"

#include <vector>

namespace engine
{
struct sGradientStop
{
    float m_Place = 0;
    Colour m_Colour;
};

// Colours that run into each other along a way from 0 to 1. Before the first and after the last they stay the same.
struct Gradient
{
    // In the order of their places. Two at one place make a hard edge.
    std::vector<sGradientStop> m_Stops;

    // White without any stop.
    Colour At(float place) const;
};

// A list of places and colours: [[0, "FFC93C"], [1, [1, 0.5, 0]]].
void ReadValue(const Source& source, Gradient& value);
}
