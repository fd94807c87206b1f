/*
 * Checks blends of rotations and directions, among them amounts outside 0 to 1, which stop at the
 * ends.
 */
#include "engine/base/Maths.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(TurnTest, BlendedTurnsTakeTheShorterWay)
{
    const Quaternion from = Quaternion::FromAngles({0, 350, 0}), to = Quaternion::FromAngles({0, 30, 0});
    // From 350 to 30 is 40 degrees through zero, so half way is 10.
    EXPECT_NEAR(Slerp(from, to, 0.5f).ToAngles().y, 10, 1e-3);
    EXPECT_EQ(Slerp(from, to, -1).ToAngles().y, 350);
    EXPECT_EQ(Slerp(from, to, 7).ToAngles().y, 30);
    EXPECT_EQ(Slerp(Vector3{2, 0, 0}, Vector3{0, 0, 4}, 0.5f), (Vector3{1, 0, 1}.Normalized() * 3));
    EXPECT_EQ(Quaternion::FromTo({1, 0, 0}, {-1, 0, 0}) * Vector3({1, 0, 0}), (Vector3{-1, 0, 0}));
}
}
