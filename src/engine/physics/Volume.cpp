/*
 * Holds turned boxes against rays, points, balls and each other. Most of it works by projecting
 * onto a box's own axes, where the box is just a reach to both sides of 0; this needs axes of
 * length 1 that are upright to each other. BoxRay prepares a ray once for quick tests against many
 * upright boxes.
 */
#include "engine/physics/Volume.h"

namespace engine
{
namespace
{
constexpr float NOTHING = 1e-6f;

std::array<float, 3> Parts(Vector3 v) { return {v.x, v.y, v.z}; }
Vector3 Absolute(Vector3 v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

// Two boxes are apart when their shadows on some line are: on one of the six axes, or on one that is upright to an axis of each.
bool AreBoxesApart(const sVolume& a, const sVolume& b, float gap)
{
    const Vector3 way = b.m_Centre - a.m_Centre;
    const auto reach = [](const sVolume& volume, Vector3 line)
    {
        return std::abs(Vector3::Dot(volume.m_Axes[0], line)) * volume.m_Reach.x +
               std::abs(Vector3::Dot(volume.m_Axes[1], line)) * volume.m_Reach.y +
               std::abs(Vector3::Dot(volume.m_Axes[2], line)) * volume.m_Reach.z;
    };
    // The line must have length 1: the distance and both reaches grow with it, but the gap does
    // not.
    const auto isGapOn = [&](Vector3 line) { return std::abs(Vector3::Dot(way, line)) > reach(a, line) + reach(b, line) + gap; };
    for (const Vector3 axis : a.m_Axes)
        if (isGapOn(axis))
            return true;
    for (const Vector3 axis : b.m_Axes)
        if (isGapOn(axis))
            return true;
    for (const Vector3 one : a.m_Axes)
        for (const Vector3 other : b.m_Axes)
            // Parallel ones give no line of their own.
            if (const Vector3 line = Vector3::Cross(one, other); line.SquaredLength() > NOTHING && isGapOn(line.Normalized()))
                return true;
    return false;
}
}

Bounds sVolume::Box() const
{
    // Each axis adds its share to each side. A square of reach 1, turned by 45 degrees, reaches
    // 0.71 + 0.71 = 1.41.
    const Vector3 reach = Absolute(m_Axes[0]) * m_Reach.x + Absolute(m_Axes[1]) * m_Reach.y + Absolute(m_Axes[2]) * m_Reach.z;
    return {m_Centre - reach, m_Centre + reach};
}

bool sVolume::IsNothing() const
{
    const int thin = (m_Reach.x < NOTHING) + (m_Reach.y < NOTHING) + (m_Reach.z < NOTHING);
    return thin > 1;
}

std::optional<sRayEntry> sVolume::Meet(const Ray& ray) const
{
    if (IsNothing())
        return {};

    // In the box's own axes it lies between three pairs of walls; the ray is inside between the last entry and the first exit.
    const Vector3 way = ray.m_Origin - m_Centre;
    const auto reach = Parts(m_Reach);
    sRayEntry entry{-INFINITY, {}};
    float exit = INFINITY;
    for (std::size_t i = 0; i < 3; ++i)
    {
        const float place = Vector3::Dot(way, m_Axes[i]), speed = Vector3::Dot(ray.m_Direction, m_Axes[i]);
        if (std::abs(speed) < NOTHING)
        {
            if (std::abs(place) > reach[i])
                return {};
            continue;
        }
        const float side = speed > 0 ? 1 : -1;
        // With place -5, speed 1 and reach 1 it enters at 4 and leaves at 6. From place 0 the
        // entry is -1, behind the beginning, which ends as no hit.
        const float in = (-side * reach[i] - place) / speed, out = (side * reach[i] - place) / speed;
        if (in > entry.m_Distance)
            entry = {in, m_Axes[i] * -side};
        exit = std::min(exit, out);
    }
    return entry.m_Distance >= 0 && entry.m_Distance <= exit ? std::optional(entry) : std::nullopt;
}

float sVolume::DistanceTo(Vector3 point) const
{
    const Vector3 way = point - m_Centre;
    const Vector3 own{Vector3::Dot(way, m_Axes[0]), Vector3::Dot(way, m_Axes[1]), Vector3::Dot(way, m_Axes[2])};
    // An axis on which the point is within reach counts 0. A point at (4, 5, 0) with reach 1
    // everywhere leaves (3, 4, 0), so 5.
    return Vector3::Max(Absolute(own) - m_Reach, {}).Length();
}

bool sVolume::Overlaps(const sVolume& other, float gap) const
{
    return !IsNothing() && !other.IsNothing() && !AreBoxesApart(*this, other, gap);
}

BoxRay::BoxRay(const Ray& ray)
{
    static constexpr float Vector3::* PARTS[] = {&Vector3::x, &Vector3::y, &Vector3::z};
    for (std::size_t i = 0; i < 3; ++i)
    {
        const float speed = ray.m_Direction.*PARTS[i];
        // A level ray gets 0 in place of a division by 0, and Cross goes by the flag instead. At
        // speed 0.5 a wall 3 away is met after 6.
        m_Axes[i] = {PARTS[i], ray.m_Origin.*PARTS[i], speed == 0 ? 0 : 1 / speed, speed == 0};
    }
}
}
