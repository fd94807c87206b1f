#pragma once

#include "engine/base/Maths.h"

#include <limits>

namespace game
{
using engine::Vector2;

// The endless line through two points: y = M x + B, or x = Constant where it is vertical. What doesn't apply is not a
// number, and so is a point that doesn't exist.
class Line
{
public:
    Line(Vector2 p1, Vector2 p2);

    bool IsVertical() const { return !std::isnan(Constant); }
    // Infinite where a vertical line stands.
    float GetY(float x) const;
    float GetX(float y) const;

    // Whether P lies in the box around both points.
    static bool IsWithinSegment(Vector2 start, Vector2 end, Vector2 P);
    static bool IsWithinSegment(const Line& line, Vector2 P) { return IsWithinSegment(line.P1, line.P2, P); }
    // The point of the line AB that is nearest to P. The line must not run along an axis.
    static Vector2 GetNormalIntersectOnLine(Vector2 A, Vector2 B, Vector2 P);
    static Vector2 GetIntersection(const Line& line1, const Line& line2);
    static Vector2 GetIntersection(Vector2 A, Vector2 B, Vector2 C, Vector2 D) { return GetIntersection(Line(A, B), Line(C, D)); }
    // The cosine of the angle between them.
    static float Dot(const Line& line1, const Line& line2);

    Vector2 P1, P2;
    float M = std::numeric_limits<float>::quiet_NaN();
    float B = std::numeric_limits<float>::quiet_NaN();
    float Constant = std::numeric_limits<float>::quiet_NaN();
};
}
