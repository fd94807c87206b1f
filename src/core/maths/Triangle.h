#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Random.h"

namespace game
{
struct Triangle
{
    // For corners that run against the clock; the edges belong to it.
    static constexpr bool IsInside(engine::Vector2 A, engine::Vector2 B, engine::Vector2 C, engine::Vector2 P)
    {
        using engine::Vector2;
        return Vector2::Cross(C - B, P - B) >= 0 && Vector2::Cross(A - C, P - C) >= 0 && Vector2::Cross(B - A, P - A) >= 0;
    }

    // Every part of it is equally likely.
    static engine::Vector2 GetRandomPoint(engine::Vector2 A, engine::Vector2 B, engine::Vector2 C)
    {
        float r1 = engine::GlobalRandom().Float(), r2 = engine::GlobalRandom().Float();
        // Beyond the long side lies the other half of a parallelogram.
        if (r1 + r2 >= 1)
            r1 = 1 - r1, r2 = 1 - r2;
        return A + (B - A) * r1 + (C - A) * r2;
    }
};
}
