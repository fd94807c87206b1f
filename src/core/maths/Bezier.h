#pragma once

#include "engine/base/Maths.h"

namespace game
{
// Points on single curves, flat or in space. The ratio may lie outside 0 to 1.
struct Bezier
{
    template <class Vector>
    static constexpr Vector Quadratic(float t, Vector p0, Vector p1, Vector p2)
    {
        const float u = 1 - t;
        return p0 * (u * u) + p1 * (2 * u * t) + p2 * (t * t);
    }

    template <class Vector>
    static constexpr Vector Cubic(float t, Vector p0, Vector p1, Vector p2, Vector p3)
    {
        const float u = 1 - t;
        return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
    }
};
}
