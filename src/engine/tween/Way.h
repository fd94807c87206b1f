#pragma once

#include "engine/base/Vector.h"

#include <vector>

namespace engine
{
// A line through some points that can be walked at an even speed.
class Way
{
public:
    // Points that lie on one another count once. A curved one is made of ten short lines between two points.
    Way(const std::vector<Vector3>& points, bool isCurved);

    float Length() const { return m_Corners.empty() ? 0 : m_Corners.back().m_Distance; }
    // From 0 at the beginning to 1 at the end; what lies beyond goes on in the same direction.
    Vector3 At(double part) const;

private:
    struct sCorner
    {
        Vector3 m_Place;
        // From the beginning.
        float m_Distance;
    };
    void Add(Vector3 place);

    std::vector<sCorner> m_Corners;
};
}
