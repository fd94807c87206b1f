#pragma once

#include "engine/base/Vector.h"

#include <optional>

namespace engine
{
// Part of a line, from a point on in one direction of length 1.
struct Ray
{
    Vector3 m_Origin, m_Direction{0, 0, 1};

    constexpr Vector3 At(float distance) const { return m_Origin + m_Direction * distance; }

    // How far away it meets the plane through a point. None when it runs along it or away from it.
    std::optional<float> MeetPlane(Vector3 point, Vector3 normal) const
    {
        const float distance = Vector3::Dot(point - m_Origin, normal) / Vector3::Dot(m_Direction, normal);
        return distance >= 0 && std::isfinite(distance) ? std::optional(distance) : std::nullopt;
    }
};
}
