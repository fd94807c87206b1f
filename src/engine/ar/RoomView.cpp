/*
 * Finds where a line of sight meets a flat, bounded surface: first the distance to its plane, then
 * whether that point lies within the corners.
 */
#include "engine/ar/RoomView.h"

namespace engine
{
std::optional<float> sSurface::Meet(const Ray& sight) const
{
    const auto distance = sight.MeetPlane(m_Place.m_Position, m_Place.m_Rotation * Vector3{0, 1, 0});
    if (!distance)
        return {};
    // Turned back into the surface's own space, where its normal is y and the corners lie in x and
    // z.
    const Vector3 at = m_Place.m_Rotation.Inverse() * (sight.At(*distance) - m_Place.m_Position);
    // Inside, all corners follow each other around the point the same way.
    bool isLeft = false, isRight = false;
    for (std::size_t i = 0; i < m_Corners.size(); ++i)
    {
        const Vector2 corner = m_Corners[i], next = m_Corners[(i + 1) % m_Corners.size()];
        const float side = Vector2::Cross(next - corner, Vector2{at.x, at.z} - corner);
        isLeft |= side > 0;
        isRight |= side < 0;
    }
    return isLeft && isRight ? std::nullopt : distance;
}
}
