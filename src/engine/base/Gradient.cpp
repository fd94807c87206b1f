/*
 * Blends the colours of the two stops around a place.
 */
#include "engine/base/Gradient.h"

#include "engine/base/Numbers.h"

#include <algorithm>

namespace engine
{
Colour Gradient::At(float place) const
{
    if (m_Stops.empty())
        return WHITE;
    const auto next = std::ranges::upper_bound(m_Stops, place, {}, &sGradientStop::m_Place);
    if (next == m_Stops.begin())
        return next->m_Colour;
    const sGradientStop& before = next[-1];
    if (next == m_Stops.end())
        return before.m_Colour;
    // Never divides by zero: next lies beyond place, before doesn't. Place 0.3 between 0.2 and 0.6
    // gives 0.25.
    return Lerp(before.m_Colour, next->m_Colour, (place - before.m_Place) / (next->m_Place - before.m_Place));
}
}
