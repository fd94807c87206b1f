/*
 * Checks the small number helpers: angles, rounding, blending, smoothing, gradients and rays. Most
 * cases are about edges, such as half a turn, a value that is not a number, a frame without time
 * or a plane behind the ray.
 */
#include "engine/base/Bounds.h"
#include "engine/base/Gradient.h"
#include "engine/base/Maths.h"

#include <gtest/gtest.h>

#include <map>

namespace engine
{
TEST(NumbersTest, AnglesTakeTheShorterWay)
{
    const struct
    {
        // From -90 to 180 is 270, which is -90 the shorter way. At exactly half a turn both ways
        // are equal, and the sign of the plain difference stays.
        float m_From, m_To, m_Way;
    } cases[] = {{350, 10, 20}, {10, 350, -20}, {0, 180, 180}, {0, -180, 180}, {720, 90, 90}, {-90, 180, -90}};
    for (const auto& [from, to, way] : cases)
    {
        EXPECT_EQ(DeltaAngle(from, to), way) << from << " to " << to;
        EXPECT_EQ(LerpAngle(from, to, 0.5f), from + way / 2);
    }
    // Adding 360 to so small a number gives 360 itself as a float, which lies outside the range.
    EXPECT_EQ(WrapAngle(-1e-10f), 0);
    EXPECT_NEAR(Vector2::SignedAngle({1, 0}, {0, -2}), -90, 1e-4f);
}

TEST(NumbersTest, HalvesAreRoundedToTheEvenNumber)
{
    // Values beyond the range of int stop at its ends, and NAN becomes 0.
    const std::pair<double, int> cases[] = {
        {0.5, 0}, {1.5, 2}, {2.5, 2}, {-0.5, 0}, {-1.5, -2}, {2.4, 2}, {1e300, INT32_MAX}, {-1e300, INT32_MIN}, {NAN, 0}};
    for (const auto& [value, whole] : cases)
        EXPECT_EQ(RoundToInt(value), whole) << value;
}

TEST(NumbersTest, BlendsEndExactlyAndKeepWhatIsNoNumber)
{
    // Compared exactly, since a + (b - a) * t can miss b by a rounding error.
    EXPECT_EQ(Lerp(0.1f, 0.7f, 1), 0.7f);
    EXPECT_EQ(Lerp(0.1f, 0.7f, 3), 0.7f);
    EXPECT_EQ(Lerp(0.1f, 0.7f, -3), 0.1f);
    EXPECT_TRUE(std::isnan(Lerp(1.0f, 2.0f, NAN)));
    EXPECT_EQ(MoveTowards(1.0f, -5.0f, 2), -1);
    EXPECT_EQ(MoveTowards(Vector3{0, 0, 1}, Vector3{0, 0, 2}, 5).z, 2);
}

// As cameras and speeds follow their targets.
TEST(NumbersTest, SmoothedValuesArriveWithoutSwinging)
{
    for (const float frameTime : {0.001f, 0.02f, 0.1f})
    {
        float value = 0, velocity = 0, time = 0, halfWay = 0;
        for (; time < 3; time += frameTime)
        {
            const float before = value;
            // The velocity is carried from call to call, so it has to live outside the loop.
            value = SmoothDamp(value, 10, velocity, 0.3f, frameTime);
            EXPECT_GE(value, before);
            EXPECT_LE(value, 10);
            // This keeps the start of the last frame that ended below half way, hence the added
            // frame time in the check below.
            halfWay = value < 5 ? time : halfWay;
        }
        EXPECT_NEAR(value, 10, 1e-3f);
        // (1 + 2t / 0.3) e^(-2t / 0.3) = 1/2, whatever the frame rate.
        EXPECT_NEAR(halfWay + frameTime, 0.252f, frameTime);
    }

    float velocity = 100;
    EXPECT_EQ(SmoothDamp(9, 10, velocity, 1, 0.1f), 10) << "it was too fast to stop in time";
    EXPECT_EQ(velocity, 0);
    EXPECT_EQ(SmoothDamp(9, 10, velocity, 0.3f, 0), 9) << "a frame without time";
    EXPECT_NEAR(SmoothDamp(0, 10, velocity, 0, 0.02f), 10, 1e-4f) << "no smoothing time";

    Vector3 place, speed;
    for (int i = 0; i < 50; ++i)
    {
        const Vector3 before = place;
        // A top speed of 5 allows 0.1 for each step of 0.02 s. The target lies at 30 to 40, so x *
        // 4 = z * 3 holds as long as the path is straight.
        place = SmoothDamp(place, {30, 0, 40}, speed, 0.3f, 0.02f, 5);
        EXPECT_LE(Vector3::Distance(before, place), 5 * 0.02f + 1e-4f);
        EXPECT_NEAR(place.x * 4, place.z * 3, 1e-3f);
    }
}

TEST(NumbersTest, AGradientBlendsBetweenItsStops)
{
    // Two stops share 0.5, which makes a hard edge: just before it the colour nears clear green,
    // and at it the later stop wins. 0.375 is half way from 0.25 to 0.5.
    const Gradient gradient{{{0.25f, {1, 0, 0}}, {0.5f, {0, 1, 0, 0}}, {0.5f, {0, 0, 1}}}};
    EXPECT_EQ(gradient.At(0), Colour(1, 0, 0));
    EXPECT_EQ(gradient.At(0.375f), Colour(0.5f, 0.5f, 0, 0.5f));
    EXPECT_EQ(gradient.At(0.5f), Colour(0, 0, 1));
    EXPECT_EQ(gradient.At(7), Colour(0, 0, 1));
    EXPECT_EQ(Gradient().At(0.5f), WHITE);
}

TEST(NumbersTest, RaysMeetPlanesBeforeThem)
{
    const Ray down{{1, 5, 1}, {0, -1, 0}};
    EXPECT_EQ(down.MeetPlane({0, 2, 0}, {0, 1, 0}), 3);
    EXPECT_FALSE(down.MeetPlane({0, 6, 0}, {0, 1, 0}));
    EXPECT_FALSE(down.MeetPlane({0, 2, 0}, {1, 0, 0}));
}
}
