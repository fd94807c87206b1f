#pragma once

#include <concepts>
#include <numbers>

namespace engine
{
// The game counts angles in degrees, sines and tangents in radians.
template <std::floating_point T>
constexpr T ToRadians(T degrees)
{
    return degrees * (std::numbers::pi_v<T> / 180);
}
template <std::floating_point T>
constexpr T ToDegrees(T radians)
{
    return radians * (180 / std::numbers::pi_v<T>);
}
}
