#pragma once

#include "engine/base/Maths.h"

namespace game
{
// The two axes that a flat shape lies along.
enum class PlaneType
{
    XY,
    YZ,
    XZ,
};

struct Plane
{
    // The point seen along the third axis.
    static constexpr engine::Vector2 ToVector2(engine::Vector3 point, PlaneType type)
    {
        return {type == PlaneType::YZ ? point.y : point.x, type == PlaneType::XY ? point.y : point.z};
    }
};
}
