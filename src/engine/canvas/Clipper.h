#pragma once

#include "engine/canvas/Graphic.h"

namespace engine
{
// Cuts triangles to what is seen through masks. All is in the world, so that masks and what they cover may be turned.
class Clipper
{
public:
    // Everything on one side of a plane is seen.
    struct sPlane
    {
        Vector3 m_Normal;
        float m_Distance = 0;
        float Side(Vector3 point) const { return Vector3::Dot(m_Normal, point) - m_Distance; }
    };
    // A shape whose corners run clockwise.
    static void AddPlanes(std::span<const Vector3> corners, std::vector<sPlane>& planes);

    // Only what is within all of these planes.
    static sShape Cut(const sShape& shape, std::span<const sPlane> planes);
    // Only what a mask covers. Second texture places tell where on its texture each corner lies.
    static sShape Cover(const sShape& shape, const sShape& mask);
};
}
