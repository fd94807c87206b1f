#pragma once

#include "engine/Engine.h"

namespace game
{
enum class eSpace
{
    WORLD,
    SELF,
};

// How a path's curve becomes a line of points.
enum class eCurveDefinition
{
    // So many samples on each segment.
    LEGACY,
    // So many points over the whole path, equally far apart.
    SEGMENT,
    // Points a set distance apart.
    DISTANCE,
};

// A way through space that things travel on: trains on their track, the flame on the wick of a bomb.
//
// Its control points are a chain of cubic curves: anchor, handle, handle, anchor, handle, handle, anchor. They are turned
// once into a line of path points, which answers all questions; whoever uses a path calls PreCalculatePoints() first.
// Ratios run from 0 to 1 along the path.
class BezierPath : public Component
{
    ENGINE_CLASS(BezierPath, Component)

public:
    // The fewest control points of a path, and those from one segment's start to the next.
    static constexpr std::size_t MIN_POINT_COUNT = 4;
    static constexpr std::size_t BEZIER_INCREMENT = 3;
    static constexpr float RATIO_INCREMENT = 0.01f;

    using CubicPoints = std::array<Vector3, 4>;
    // Receives a point of the curve, the index of the control point that starts its segment, and its ratio within that.
    using PointVisitor = std::function<void(Vector3 point, int pointIndex, float quadRatio)>;

    // In the path's own space. Call OnPathUpdated() after changing them.
    std::vector<Vector3>& Points() { return m_Points; }
    const std::vector<Vector3>& Points() const { return m_Points; }
    // In the path's own space: the first control point, points along the curve, the last control point.
    const std::vector<Vector3>& PathPoints() const { return m_PathPoints; }
    std::vector<Vector3> PathWorldPoints() const;
    bool IsPreCalculated() const { return !m_PathPoints.empty(); }
    float Length() const { return m_Length; }
    float GetSegmentLength(int startIndex, int endIndex) const;

    virtual void PreCalculatePoints();
    virtual Vector3 GetPointOnPath(float ratio, eSpace space) const;
    // Tries the ratios 0, increment, 2 × increment and so on. The increment is above 0.
    virtual float GetNearestPoint(Vector3 point, float ratioIncrement, eSpace space) const;
    // The way from the start to a ratio; right for an increment of RATIO_INCREMENT only.
    virtual float GetPointDistance(float ratio, float ratioIncrement) const;

    virtual void UpdateLength();
    // Keeps the length in step with the control points. The path points stay until they are calculated again.
    virtual void OnPathUpdated();
    virtual void CreateDefaultControlPoints();

    // Puts an anchor where the curve comes nearest to a point of its own space. The curve keeps its shape.
    void Add(Vector3 point);
    // Adds a segment that leads on from the end.
    void Extend();
    // Puts an anchor with level handles into the last segment.
    void Extend(float ratio);
    // Takes the last segment away, unless it is the only one.
    void Reduce();
    // Makes one arc from the first node to the last: over the middle one, or so high above the middle of two.
    void GenerateFourPointBezier(const std::vector<Vector3>& nodes, float apexHeight, eSpace space);

    // Calls the visitor for the points between the first and the last, in the way that the curve definition says.
    void VisitPoints(const PointVisitor& visitor);
    // The segment and the ratio within it where the curve comes nearest to a point of its own space; -1 when there is none.
    std::pair<int, float> GetIndexBeforePoint(Vector3 point);

    // The part of a curve before a ratio, and both parts.
    static CubicPoints SplitBezier(const CubicPoints& curve, float t);
    static std::pair<CubicPoints, CubicPoints> SplitBezierInTwo(const CubicPoints& curve, float t);

    // Tools raise it after they have changed the path.
    void OnBezierFinishedUpdatedInEditor() { m_OnBezierUpdated.Raise(); }
    Event<> m_OnBezierUpdated;

protected:
    void OnCreate() override;
    void OnDestroy() override;

    // Close samples of the curve through these control points, m_Precision for each segment. The last anchor is not among them.
    virtual std::vector<Vector3> GeneratePointsForPerDistance(const std::vector<Vector3>& points) const;

    eCurveDefinition m_CurveDefinition = eCurveDefinition::LEGACY;
    int m_SegmentCount = 50;
    float m_PointDistance = 1;
    float m_ExtendOffset = 1;
    std::vector<Vector3> m_Points;
    int m_Precision = 100;

private:
    CubicPoints Segment(std::size_t start) const;
    Vector3 LocalPointOnPath(float ratio) const;
    void LegacyForPointPerSegment(const PointVisitor& visitor) const;
    void ForPointPerDistance(const PointVisitor& visitor) const;

    std::vector<Vector3> m_PathPoints;
    // How far along the line each path point lies.
    std::vector<float> m_PathDistances;
    float m_Length = 0;
};
}
