/*
 * Keeps a chain of cubic curves and answers questions about places along it. PreCalculatePoints
 * turns the control points into a line of path points with their running distances, and lookups by
 * ratio then search those distances instead of working out the curve. The methods that edit
 * control points renew the length but not that line, so PreCalculatePoints has to run again before
 * lookups follow the new shape. VisitPoints is the common source of points, both for that line and
 * for finding the place where an anchor is added.
 */
#include "core/maths/BezierPath.h"

#include "core/maths/Bezier.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(BezierPath, m_CurveDefinition, m_SegmentCount, m_PointDistance, m_ExtendOffset, m_Points, m_Precision)

namespace
{
Vector3 At(const BezierPath::CubicPoints& curve, float t) { return Bezier::Cubic(t, curve[0], curve[1], curve[2], curve[3]); }
}

void BezierPath::OnCreate()
{
    // This measures the length only if it had to put points in, so a path that has its own still
    // needs the call below.
    CreateDefaultControlPoints();
    UpdateLength();
}

void BezierPath::OnDestroy() { m_OnBezierUpdated.Clear(); }

void BezierPath::CreateDefaultControlPoints()
{
    if (!m_Points.empty())
        return;
    m_Points = {{0, 0, 0}, {0.25f, 1, 0}, {0.75f, 1, 0}, {1, 0, 0}};
    UpdateLength();
}

// The start is the index of an anchor: 0, 3, 6 and so on. at() throws when fewer than three
// control points follow it.
BezierPath::CubicPoints BezierPath::Segment(std::size_t start) const
{
    return {m_Points.at(start), m_Points.at(start + 1), m_Points.at(start + 2), m_Points.at(start + 3)};
}

std::vector<Vector3> BezierPath::PathWorldPoints() const
{
    std::vector<Vector3> points = m_PathPoints;
    for (Vector3& point : points)
        point = Owner()->ToWorld(point);
    return points;
}

// The chord up to each segment's end anchor is left out. The speed of every train is tuned to this length.
float BezierPath::GetSegmentLength(int startIndex, int endIndex) const
{
    float length = 0;
    // With 7 control points and an end index of 6, the starts are 0 and 3. A straight segment 10
    // long with evenly spaced handles measures 9.9 at a precision of 100.
    for (int start = startIndex; start + int(BEZIER_INCREMENT) <= endIndex; start += BEZIER_INCREMENT)
    {
        const CubicPoints curve = Segment(start);
        Vector3 previous = curve[0];
        for (int i = 1; i < m_Precision; ++i)
        {
            const Vector3 point = At(curve, float(i) / float(m_Precision));
            length += Vector3::Distance(previous, point);
            previous = point;
        }
    }
    return length;
}

void BezierPath::UpdateLength() { m_Length = GetSegmentLength(0, int(m_Points.size()) - 1); }

void BezierPath::OnPathUpdated() { UpdateLength(); }

void BezierPath::PreCalculatePoints()
{
    // The visitor gets neither end of the path, so both are put in here. at() throws on a path
    // without control points.
    m_PathPoints.assign(1, m_Points.at(0));
    VisitPoints([this](Vector3 point, int, float) { m_PathPoints.push_back(point); });
    m_PathPoints.push_back(m_Points.back());

    // Runs in parallel to the path points: gaps of 3 and 4 give 0, 3, 7. LocalPointOnPath relies
    // on these never falling.
    m_PathDistances.assign(1, 0);
    for (std::size_t i = 1; i < m_PathPoints.size(); ++i)
        m_PathDistances.push_back(m_PathDistances.back() + Vector3::Distance(m_PathPoints[i - 1], m_PathPoints[i]));
}

void BezierPath::VisitPoints(const PointVisitor& visitor)
{
    if (m_CurveDefinition == eCurveDefinition::LEGACY)
        return LegacyForPointPerSegment(visitor);
    if (m_CurveDefinition == eCurveDefinition::SEGMENT)
        m_PointDistance = GetSegmentLength(0, int(m_Points.size()) - 1) / float(m_SegmentCount);
    ForPointPerDistance(visitor);
}

void BezierPath::LegacyForPointPerSegment(const PointVisitor& visitor) const
{
    for (std::size_t start = 0; start + BEZIER_INCREMENT < m_Points.size(); start += BEZIER_INCREMENT)
        for (int i = 1; i < m_SegmentCount; ++i)
        {
            const float t = float(i) / float(m_SegmentCount);
            visitor(At(Segment(start), t), int(start), t);
        }
}

// The loop goes by the count of m_Points, so the list passed in must be at least as long, or at()
// throws.
std::vector<Vector3> BezierPath::GeneratePointsForPerDistance(const std::vector<Vector3>& points) const
{
    std::vector<Vector3> samples;
    for (std::size_t start = 0; start + BEZIER_INCREMENT < m_Points.size(); start += BEZIER_INCREMENT)
        for (int i = 0; i < m_Precision; ++i)
            samples.push_back(Bezier::Cubic(float(i) / float(m_Precision), points.at(start), points.at(start + 1), points.at(start + 2),
                                            points.at(start + 3)));
    return samples;
}

// Walks along close samples of the curve and stops every m_PointDistance.
void BezierPath::ForPointPerDistance(const PointVisitor& visitor) const
{
    // A distance of 0 would keep the loop below from ever moving on.
    if (m_PointDistance <= 0)
        return;
    std::vector<Vector3> samples = GeneratePointsForPerDistance(m_Points);
    samples.push_back(m_Points.back());

    Vector3 current = samples[0];
    // The way since the last stop.
    float carry = 0;
    for (std::size_t i = 0; i + 1 < samples.size(); ++i)
    {
        const Vector3 from = samples[i], to = samples[i + 1];
        // At a precision of 100, sample 250 lies in segment 2 between the ratios 0.5 and 0.51, and
        // the visitor gets control point 6.
        const int segment = int(i) / m_Precision;
        const float ratio = float(int(i) % m_Precision) / float(m_Precision);
        const float nextRatio = float(int(i) % m_Precision + 1) / float(m_Precision);
        const bool isLast = i + 2 == samples.size();

        // One gap between samples may hold several stops or none. With stops 1 apart and samples
        // every 0.4 on a straight line, 0.8 is carried into the third gap, the stop falls 0.2 into
        // it, and the 0.2 left over is carried on.
        while (Vector3::Distance(current, to) >= m_PointDistance - carry)
        {
            // The end of the path is a point already.
            if (isLast && Vector3::Distance(current, to) - (m_PointDistance - carry) < 1e-5f)
                break;
            current += (to - current).Normalized() * (m_PointDistance - carry);
            const float along = Vector3::Distance(from, current) / Vector3::Distance(from, to);
            visitor(current, segment * int(BEZIER_INCREMENT), Lerp(ratio, nextRatio, along));
            carry = 0;
        }
        carry += Vector3::Distance(current, to);
        current = to;
    }
}

Vector3 BezierPath::GetPointOnPath(float ratio, eSpace space) const
{
    const Vector3 point = LocalPointOnPath(ratio);
    return space == eSpace::WORLD ? Owner()->ToWorld(point) : point;
}

Vector3 BezierPath::LocalPointOnPath(float ratio) const
{
    const Vector3 first = m_PathPoints.at(0);
    // The length leaves out the last chord of each segment, so length times 1 could fall short of
    // the end.
    if (ratio >= 1)
        return m_PathPoints.back();
    const float distance = m_Length * ratio;
    if (distance <= 0)
        return first;
    // Finds the first path point at or beyond the distance. Starting at the second entry means
    // there is one before it, and that one lies strictly nearer, so the division below is never by
    // 0. With distances 0, 3, 7 and a distance of 5, the result is (5 - 3) / (7 - 3) = 0.5 between
    // the last two points.
    const auto next = std::lower_bound(m_PathDistances.begin() + 1, m_PathDistances.end(), distance);
    // Widely spaced path points cut corners, so their line can be shorter than the measured
    // length.
    if (next == m_PathDistances.end())
        return m_PathPoints.back();
    const std::size_t i = next - m_PathDistances.begin();
    const float before = m_PathDistances[i - 1];
    return Lerp(m_PathPoints[i - 1], m_PathPoints[i], (distance - before) / (*next - before));
}

float BezierPath::GetNearestPoint(Vector3 point, float ratioIncrement, eSpace space) const
{
    assert(ratioIncrement > 0);
    float nearest = 0, least = std::numeric_limits<float>::infinity();
    // Runs one step past 1 so that the end is tried even if the steps miss it: 0.3 gives 0.9, then
    // 1.2, which stands for the end and is returned as 1. On a tie the earlier ratio stays.
    for (float ratio = 0; ratio < 1 + ratioIncrement; ratio += ratioIncrement)
    {
        const Vector3 away = GetPointOnPath(ratio, space) - point;
        if (const float squared = Vector3::Dot(away, away); squared < least)
        {
            least = squared;
            nearest = std::min(ratio, 1.0f);
        }
    }
    return nearest;
}

float BezierPath::GetPointDistance(float ratio, float ratioIncrement) const
{
    assert(ratioIncrement > 0);
    float distance = 0;
    for (float r = ratioIncrement; r <= ratio; r += ratioIncrement)
        distance += Vector3::Distance(GetPointOnPath(r - RATIO_INCREMENT, eSpace::WORLD), GetPointOnPath(r, eSpace::WORLD));
    return distance;
}

// Compares the visited points only, so the result is as fine as their spacing. The index is that
// of a control point, not of a path point.
std::pair<int, float> BezierPath::GetIndexBeforePoint(Vector3 point)
{
    std::pair<int, float> found{-1, 0};
    float least = std::numeric_limits<float>::max();
    VisitPoints(
        [&](Vector3 candidate, int index, float ratio)
        {
            if (const float distance = Vector3::Distance(point, candidate); distance < least)
            {
                least = distance;
                found = {index, ratio};
            }
        });
    return found;
}

// De Casteljau's construction: the first point of each round of blending is a control point of the
// front part. On a line with 0, 1, 2, 3 and a ratio of 0.5 it gives 0, 0.5, 1, 1.5.
BezierPath::CubicPoints BezierPath::SplitBezier(const CubicPoints& curve, float t)
{
    const Vector3 a = Lerp(curve[0], curve[1], t), b = Lerp(curve[1], curve[2], t), c = Lerp(curve[2], curve[3], t);
    const Vector3 ab = Lerp(a, b, t), bc = Lerp(b, c, t);
    return {curve[0], a, ab, Lerp(ab, bc, t)};
}

std::pair<BezierPath::CubicPoints, BezierPath::CubicPoints> BezierPath::SplitBezierInTwo(const CubicPoints& curve, float t)
{
    // The rear part is the front part of the reversed curve, turned round again. For 0, 1, 2, 3
    // and 0.25, the parts are 0, 0.25, 0.5, 0.75 and 0.75, 1.5, 2.25, 3.
    CubicPoints rest = SplitBezier({curve[3], curve[2], curve[1], curve[0]}, 1 - t);
    std::reverse(rest.begin(), rest.end());
    return {SplitBezier(curve, t), rest};
}

void BezierPath::Add(Vector3 point)
{
    const auto [start, ratio] = GetIndexBeforePoint(point);
    if (start < 0)
        return;
    const auto [left, right] = SplitBezierInTwo(Segment(start), ratio);
    // Four control points become seven: the old anchors stay, both handles are replaced, and three
    // points go between them. The second handle is written before the insertion moves it from
    // start + 2 to start + 5.
    m_Points[start + 1] = left[1];
    m_Points[start + 2] = right[2];
    m_Points.insert(m_Points.begin() + start + 2, {left[2], left[3], right[1]});
    OnPathUpdated();
}

void BezierPath::Extend()
{
    if (m_Points.size() < MIN_POINT_COUNT)
        return;
    const Vector3 end = m_Points.back(), direction = (end - m_Points[m_Points.size() - 2]).Normalized();
    // The offset runs along the path's own x axis. From an end at (0, 0, 0) with its handle at (0,
    // -1, 0) and an offset of 1, the new points are (-1, 1, 0), (-1, 2, 0) and (-2, 3, 0).
    const Vector3 aside{-m_ExtendOffset, 0, 0};
    const Vector3 first = end + direction + aside, second = first + direction;
    m_Points.insert(m_Points.end(), {first, second, second + direction + aside});
    OnPathUpdated();
}

void BezierPath::Extend(float ratio)
{
    if (m_Points.size() < MIN_POINT_COUNT)
        return;
    // Reads the calculated path points, so PreCalculatePoints must have run. The ratio is one of
    // the whole path, yet the anchor joins the last segment whatever it is.
    const Vector3 anchor = GetPointOnPath(ratio, eSpace::SELF), aside{m_ExtendOffset, 0, 0};
    // Inserting before the last handle and the end anchor keeps the order of anchors and handles:
    // the old first handle now serves the new anchor's segment, the old second one the segment
    // after it.
    m_Points.insert(m_Points.end() - 2, {anchor - aside, anchor, anchor + aside});
    OnPathUpdated();
}

void BezierPath::Reduce()
{
    // Removal needs at least 7 control points, which leaves 4.
    if (m_Points.size() < MIN_POINT_COUNT + BEZIER_INCREMENT)
        return;
    m_Points.resize(m_Points.size() - BEZIER_INCREMENT);
    OnPathUpdated();
}

void BezierPath::GenerateFourPointBezier(const std::vector<Vector3>& nodes, float apexHeight, eSpace space)
{
    if (nodes.size() < 2)
        return LogError("There are not enough nodes in the list to generate a bezier curve (minimum of 2 nodes required).");
    if (nodes.size() > 3)
        return LogWarning("The node list has a valid count for a bezier curve; no node generation is required.");

    const Vector3 start = nodes.front(), end = nodes.back();
    // The height counts from the start node, not from the higher of the two.
    const Vector3 apex = nodes.size() == 3 ? nodes[1] : Vector3{(start.x + end.x) / 2, start.y + apexHeight, (start.z + end.z) / 2};
    const Vector3 origin = space == eSpace::WORLD ? Owner()->Position() : Vector3();

    // Two thirds of the way to the apex make the cubic equal to the quadratic curve with the apex as its one handle.
    constexpr float HANDLE = 2.0f / 3;
    // This comes first because at() throws if there are fewer than four control points, before any
    // has changed.
    m_Points.at(MIN_POINT_COUNT - 1) = end - origin;
    m_Points[0] = start - origin;
    // For nodes at (0, 0, 0) and (4, 0, 0) and a height of 3, the apex is (2, 3, 0) and the
    // handles lie near (1.33, 2, 0) and (2.67, 2, 0). The curve itself rises to 1.5, half the apex
    // height.
    m_Points[1] = start + (apex - start) * HANDLE - origin;
    m_Points[2] = end + (apex - end) * HANDLE - origin;
    m_Points.resize(MIN_POINT_COUNT);
    UpdateLength();
}
}
