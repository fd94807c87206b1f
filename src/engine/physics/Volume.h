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

// The space that a collider takes up: a turned box.
struct sVolume
{
    Vector3 m_Centre;
    // Of length 1, and how far it reaches along each.
    std::array<Vector3, 3> m_Axes{Vector3{1, 0, 0}, Vector3{0, 1, 0}, Vector3{0, 0, 1}};
    Vector3 m_Reach;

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

// A ray that is held against many boxes.
class BoxRay
{
public:
    explicit BoxRay(const Ray& ray);

    // The distances at which it enters and leaves a box. None when it passes by; a wall belongs to the box.
    std::optional<std::array<float, 2>> Cross(const Bounds& box) const
    {
        float in = 0, out = INFINITY;
        for (const sAxis& axis : m_Axes)
        {
            const float toMin = box.m_Min.*axis.m_Part - axis.m_Origin, toMax = box.m_Max.*axis.m_Part - axis.m_Origin;
            // Along the walls it stays inside or outside.
            if (axis.m_IsLevel)
            {
                if (toMin > 0 || toMax < 0)
                    return {};
                continue;
            }
            const float a = toMin * axis.m_Slowness, b = toMax * axis.m_Slowness;
            in = std::max(in, std::min(a, b));
            out = std::min(out, std::max(a, b));
        }
        return in <= out ? std::optional(std::array{in, out}) : std::nullopt;
    }

private:
    struct sAxis
    {
        float Vector3::* m_Part;
        float m_Origin;
        // How far the ray runs for one unit along this axis.
        float m_Slowness;
        bool m_IsLevel;
    };
    std::array<sAxis, 3> m_Axes;
};
}
