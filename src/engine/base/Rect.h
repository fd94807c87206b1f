#pragma once

#include "engine/base/Vector.h"

namespace engine
{
// A rectangle along the axes: its lowest corner and its size.
struct Rect
{
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect Around(Vector2 centre, Vector2 size) { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }
    static constexpr Rect Between(Vector2 lowest, Vector2 highest)
    {
        return {lowest.x, lowest.y, highest.x - lowest.x, highest.y - lowest.y};
    }

    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }

    // The upper edges belong to the next one, so that rectangles side by side share no point.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    constexpr bool operator==(const Rect&) const = default;
};
}
