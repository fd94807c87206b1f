/*
 * Cuts a list of points into stretches with a middle each, and answers questions of nearness from
 * those middles. FindNearestPoint picks the closest stretch and then tries only the points in it
 * and its neighbours. The stretches hold indices, so it has to be given the same points that
 * GeneratePathSegments was given.
 */
#include "game/track/PathSegmentsHandler.h"

#include "game/track/TrackConfig.h"

namespace game
{
void PathSegmentsHandler::GeneratePathSegments(const std::vector<Vector3>& pathPoints, float pointDistance)
{
    m_PathSegments.clear();
    const std::size_t count = pathPoints.size(), last = count - 1;
    const float targetCount = std::ceil(float(count) * pointDistance / TrackConfig::SEGMENT_DISTANCE_PER_UNIT);
    // For 22 points 0.1 apart, 2.2 / 0.25 asks for 9 stretches, and 22 / 9 rounds up to 3 points
    // in each. Two is the least, because a stretch of one point would end where it starts and the
    // loop would not move on.
    const std::size_t pointsPerSegment = std::max(std::size_t(std::ceil(float(count) / targetCount)), std::size_t(2));

    for (std::size_t start = 0, end; start < last; start = end)
    {
        // With those 22 points the last stretch starts at 18 and would end at 20. Only point 21
        // would be left over, so it runs on to 21.
        end = std::min(start + pointsPerSegment - 1, last);
        // The next stretch would be left with a single point.
        if (end + 1 == last)
            end = last;
        const std::size_t middle = start + (end - start) / 2;
        // An odd number of steps has no point in its middle: from 18 to 21 it is the mean of
        // points 19 and 20.
        const bool isBetweenTwo = (end - start) % 2 != 0;
        m_PathSegments.push_back({start, end, isBetweenTwo ? (pathPoints[middle] + pathPoints[middle + 1]) / 2 : pathPoints[middle]});
    }
}

std::size_t PathSegmentsHandler::FindClosestSegment(Vector3 point) const
{
    std::size_t closest = 0;
    float least = std::numeric_limits<float>::infinity();
    for (std::size_t i = 0; i < m_PathSegments.size(); ++i)
        if (const float distance = (m_PathSegments[i].m_MiddlePoint - point).SquaredLength(); distance < least)
        {
            least = distance;
            closest = i;
        }
    return closest;
}

std::size_t PathSegmentsHandler::FindNearestPoint(const std::vector<Vector3>& pathPoints, Vector3 point) const
{
    // The neighbours are searched too, since a place near a border can be closest to the middle of
    // one stretch and to a point of the next. There must be at least one stretch, which IsEmpty
    // tells.
    const std::size_t segment = FindClosestSegment(point);
    const std::size_t from = m_PathSegments[segment > 0 ? segment - 1 : 0].m_StartIndex;
    const std::size_t to = m_PathSegments[std::min(segment + 1, m_PathSegments.size() - 1)].m_EndIndex;

    std::size_t nearest = from;
    float least = std::numeric_limits<float>::infinity();
    for (std::size_t i = from; i <= to; ++i)
        if (const float distance = (pathPoints[i] - point).SquaredLength(); distance < least)
        {
            least = distance;
            nearest = i;
        }
    return nearest;
}

bool PathSegmentsHandler::IsPointWithinBounds(Vector3 point, float maxDistance) const
{
    // Only middles are measured, so a point on the path itself can be refused when maxDistance is
    // shorter than the way to the nearest middle.
    return std::ranges::any_of(m_PathSegments,
                               [&](const sPathSegment& segment) { return Vector3::Distance(segment.m_MiddlePoint, point) <= maxDistance; });
}
}
