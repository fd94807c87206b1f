#pragma once

#include "engine/base/Bounds.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ray.h"

#include <array>
#include <optional>

namespace engine
{
// Where a ray enters something.
struct sRayEntry
{
    float m_Distance = 0;
    Vector3 m_Normal;
};

// The space that a collider takes up: a turned box, or a ball around its centre when it has a radius.
struct sVolume
{
    Vector3 m_Centre;
    // Of length 1, and how far the box reaches along each.
    std::array<Vector3, 3> m_Axes{Vector3{1, 0, 0}, Vector3{0, 1, 0}, Vector3{0, 0, 1}};
    Vector3 m_Reach;
    float m_Radius = 0;

    Bounds Box() const;
    // A list shows its empty slots as boxes without width and height; nothing meets those. A flat sheet is something.
    bool IsNothing() const;

    // None when the ray begins inside.
    std::optional<sRayEntry> Meet(const Ray& ray) const;
    // 0 inside.
    float DistanceTo(Vector3 point) const;
    // Also when they come closer than the gap.
    bool Overlaps(const sVolume& other, float gap = 0) const;
};

// The distances at which a ray enters and leaves a box along the axes. None when it passes by.
std::optional<std::array<float, 2>> Cross(const Ray& ray, const Bounds& box);
}
