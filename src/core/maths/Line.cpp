/*
 * Straight lines in the plane, kept in slope form with a separate case for vertical ones. The
 * constructor fills either M and B or Constant and leaves the rest as not a number. IsVertical()
 * reads that choice back, and GetY(), GetX() and GetIntersection() branch on it before they use
 * the slope.
 */
#include "core/maths/Line.h"

#include <algorithm>

namespace game
{
namespace
{
constexpr float NONE = std::numeric_limits<float>::quiet_NaN();
}

Line::Line(Vector2 p1, Vector2 p2) : P1(p1), P2(p2)
{
    // Two equal points end up here too and count as a vertical line.
    if (p1.x == p2.x)
    {
        Constant = p1.x;
        return;
    }
    M = (p2.y - p1.y) / (p2.x - p1.x);
    B = p1.y - M * p1.x;
}

float Line::GetY(float x) const
{
    if (IsVertical())
        return x == Constant ? std::numeric_limits<float>::infinity() : NONE;
    return M * x + B;
}

float Line::GetX(float y) const { return IsVertical() ? Constant : (y - B) / M; }

bool Line::IsWithinSegment(Vector2 start, Vector2 end, Vector2 P)
{
    return P.x >= std::min(start.x, end.x) && P.x <= std::max(start.x, end.x) && P.y >= std::min(start.y, end.y) &&
           P.y <= std::max(start.y, end.y);
}

Vector2 Line::GetNormalIntersectOnLine(Vector2 A, Vector2 B, Vector2 P)
{
    const float m = (B.y - A.y) / (B.x - A.x), n = -1 / m;
    // Sets the line equal to its perpendicular through P. For A (0, 0), B (2, 2) and P (2, 0), m
    // is 1 and n is -1, which gives the point (1, 1).
    const float x = ((m * A.x - A.y) - (n * P.x - P.y)) / (m - n);
    return {x, n * x - (n * P.x - P.y)};
}

Vector2 Line::GetIntersection(const Line& line1, const Line& line2)
{
    if (line1.IsVertical() && !line2.IsVertical())
        return {line1.Constant, line2.GetY(line1.Constant)};
    if (line2.IsVertical() && !line1.IsVertical())
        return {line2.Constant, line1.GetY(line2.Constant)};
    // A single vertical line was dealt with above, so here both are vertical or both slopes are
    // equal. Identical lines also end here, as they share no single point.
    if (line1.IsVertical() || line1.M == line2.M)
        return {NONE, NONE};
    const float x = (line2.B - line1.B) / (line1.M - line2.M);
    return {x, line2.GetY(x)};
}

float Line::Dot(const Line& line1, const Line& line2)
{
    return Vector2::Dot((line1.P2 - line1.P1).Normalized(), (line2.P2 - line2.P1).Normalized());
}
}
