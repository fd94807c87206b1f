#pragma once

#include "engine/Engine.h"

namespace game
{
// Finds the nearest point of a long path without trying all: the points are parted into short stretches, and only those around
// the nearest stretch are looked at.
class PathSegmentsHandler
{
public:
    // The points lie this far apart.
    void GeneratePathSegments(const std::vector<Vector3>& pathPoints, float pointDistance);
    bool IsEmpty() const { return m_PathSegments.empty(); }

    // The place of the nearest one among the points that the stretches were made of.
    std::size_t FindNearestPoint(const std::vector<Vector3>& pathPoints, Vector3 point) const;
    // Whether the middle of a stretch is that near.
    bool IsPointWithinBounds(Vector3 point, float maxDistance) const;

private:
    // Neighbours share their border point.
    struct sPathSegment
    {
        std::size_t m_StartIndex, m_EndIndex;
        Vector3 m_MiddlePoint;
    };
    std::size_t FindClosestSegment(Vector3 point) const;

    std::vector<sPathSegment> m_PathSegments;
};
}
