/*
 * Checks the plane geometry helpers with figures small enough to work out by hand: crossings and
 * directions of lines, points in a triangle, and the flattening of a point in space to two
 * coordinates. Where lines have no single crossing, the answer is NaN and not an error.
 */
#include "core/maths/Line.h"

#include "core/maths/Plane.h"
#include "core/maths/Triangle.h"
#include "tests/support/GameTest.h"

namespace game
{
TEST(LineTest, MeetsOthers)
{
    const Line vertical({1, 1}, {1, 5}), rising({0, 0}, {1, 1});
    EXPECT_TRUE(vertical.IsVertical());
    // At its own x a vertical line has no single y and gives infinity; at another x it gives NaN.
    EXPECT_EQ(vertical.GetY(1), INFINITY);
    EXPECT_TRUE(std::isnan(vertical.GetY(2)));
    EXPECT_EQ(vertical.GetX(77), 1);
    EXPECT_EQ(rising.GetX(3), 3);

    EXPECT_EQ(Line::GetIntersection({0, 0}, {1, 1}, {0, 1}, {1, 0}), (Vector2{0.5f, 0.5f}));
    // Asked both ways round, because only one of the two lines has a slope to work with.
    EXPECT_EQ(Line::GetIntersection(vertical, rising), (Vector2{1, 1}));
    EXPECT_EQ(Line::GetIntersection(rising, vertical), (Vector2{1, 1}));
    EXPECT_TRUE(std::isnan(Line::GetIntersection({0, 0}, {1, 1}, {0, 1}, {1, 2}).x));
    EXPECT_TRUE(std::isnan(Line::GetIntersection(vertical, vertical).x));

    EXPECT_EQ(Line::GetNormalIntersectOnLine({0, 0}, {1, 1}, {0, 2}), (Vector2{1, 1}));
    EXPECT_TRUE(Line::IsWithinSegment(Line({2, 0}, {0, 3}), {0, 3}));
    EXPECT_FALSE(Line::IsWithinSegment({2, 0}, {0, 3}, {1, 3.1f}));
    EXPECT_NEAR(Line::Dot(rising, Line({0, 1}, {1, 0})), 0, 1e-6f);
    // The second line is three times as long, yet the result is -1: only directions count.
    EXPECT_NEAR(Line::Dot(rising, Line({5, 5}, {2, 2})), -1, 1e-6f);
}

TEST(TriangleTest, HoldsItsRandomPoints)
{
    const Vector2 A{0, 0}, B{4, 0}, C{0, 2};
    // This point lies on the slanted edge, 2/4 + 1/2 = 1, and counts as inside; with y = 1.01 the
    // sum is 1.005.
    EXPECT_TRUE(Triangle::IsInside(A, B, C, {2, 1}));
    EXPECT_FALSE(Triangle::IsInside(A, B, C, {2, 1.01f}));
    EXPECT_FALSE(Triangle::IsInside(A, C, B, {1, 0.5f})) << "corners that run with the clock";
    // The triangle asked about is slightly larger than the one that is drawn from, so rounding at
    // an edge cannot fail the test.
    for (int i = 0; i < 100; ++i)
        EXPECT_TRUE(Triangle::IsInside({-0.001f, -0.001f}, {4.01f, -0.001f}, {-0.001f, 2.01f}, Triangle::GetRandomPoint(A, B, C)));
}

TEST(PlaneTest, ShowsPointsFromOneSide)
{
    EXPECT_EQ(Plane::ToVector2({1, 2, 3}, PlaneType::XY), (Vector2{1, 2}));
    EXPECT_EQ(Plane::ToVector2({1, 2, 3}, PlaneType::YZ), (Vector2{2, 3}));
    EXPECT_EQ(Plane::ToVector2({1, 2, 3}, PlaneType::XZ), (Vector2{1, 3}));
}
}
