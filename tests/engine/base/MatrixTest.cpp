/*
 * Checks matrices, colours and boxes against values worked out by hand. Points are sent through a
 * projection and back, or from the edges of the view to the range from -1 to 1.
 */
#include "engine/base/Matrix.h"

#include "engine/base/Bounds.h"
#include "engine/base/Colour.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(MatrixTest, APointComesBackThroughPlacementAndView)
{
    const Matrix view = Matrix::Perspective(60, 16 / 9.0f, 0.1f, 1000) *
                        Matrix::Placed({3, 5, -7}, Quaternion::FromAngles({40, 200, 10}), {1, 2, 0.5f}).Inverse();
    for (const Vector3 point : {Vector3{0, 0, -30}, Vector3{4, 1, -9}})
        EXPECT_LT(Vector3::Distance(view.Inverse().Point(view.Point(point)), point), 0.01f) << point.x;

    // With 90 degrees from top to bottom, half the height equals the distance, and an aspect of 2
    // doubles the width: at distance 1 the corner is (2, 1). The flat one has half a height of 5
    // and so half a width of 10.
    const Matrix perspective = Matrix::Perspective(90, 2, 1, 9), flat = Matrix::Orthographic(5, 2, 1, 9);
    // The edges of what is seen, near and far.
    EXPECT_EQ(perspective.Point({2, 1, 1}), (Vector3{1, 1, -1}));
    EXPECT_EQ(perspective.Point({-18, 9, 9}), (Vector3{-1, 1, 1}));
    EXPECT_EQ(flat.Point({10, -5, 1}), (Vector3{1, -1, -1}));
    EXPECT_EQ(flat.Point({0, 0, 9}), (Vector3{0, 0, 1}));
}

TEST(ColourTest, IsReadFromTextAndRoundedToBytes)
{
    EXPECT_EQ(Colour::Parse("FFC93C"), Colour(Colour32{255, 201, 60}));
    EXPECT_EQ(Colour::Parse("#ffc93c80")->ToBytes(), (Colour32{255, 201, 60, 128}));
    // Wrong lengths, letters that are not hexadecimal and a sign all give no colour.
    for (const char* text : {"", "red", "FFC93", "FFC93CZZ", "-FC93C"})
        EXPECT_FALSE(Colour::Parse(text)) << text;
    EXPECT_EQ(Colour(255, -1, 0.5f, NAN).ToBytes().r, 255);
    EXPECT_EQ(Colour(0, -1, 0.5f).ToBytes(), (Colour32{0, 0, 128}));
}

TEST(BoundsTest, AnEmptyBoxAddsNothing)
{
    Bounds all;
    EXPECT_TRUE(all.IsEmpty());
    all.Add(Bounds());
    EXPECT_EQ(all.Size(), Vector3());
    all.Add(Bounds::Around({1, 1, 1}, {2, 2, 2}));
    all.Add(Vector3{4, 0, 0});
    // The box around (1, 1, 1) goes from 0 to 2, and the point stretches it to 4 along x.
    EXPECT_EQ(all.Centre(), (Vector3{2, 1, 1}));
    EXPECT_TRUE(all.Contains({4, 2, 2}));
    EXPECT_FALSE(all.Meets(Bounds::Around({5, 0, 0}, {1, 1, 1})));
}
}
