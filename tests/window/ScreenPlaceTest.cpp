/*
 * Checks how wide the screen gets for a given shape, and where a window of another shape places
 * it: centred, with equal bars on two sides.
 */
#include "window/ScreenPlace.h"

#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"

namespace game
{
class ScreenPlaceTest : public GameTest
{
};

TEST_F(ScreenPlaceTest, TheShapeIsTakenWithinLimits)
{
    // The width is 720 times the shape, kept between 960 and 1560: 4:3 gives 960, while 1.0 would
    // give 720 and is raised.
    for (const auto& [shape, width] : {std::pair(16 / 9.0f, 1280), std::pair(4 / 3.0f, 960), std::pair(1.0f, 960),
                                       std::pair(2340 / 1080.0f, 1560), std::pair(3.0f, 1560)})
    {
        Screen::SetShape(shape);
        EXPECT_EQ(Screen::Width(), width);
    }
}

TEST_F(ScreenPlaceTest, TheScreenKeepsItsShapeInAnyWindow)
{
    struct sCase
    {
        int m_Width, m_Height;
        sPixelRect m_Place;
    };
    // A window of 1280 x 1000 has 280 rows to spare, 140 on each side. At 641 x 361 the shape is
    // off by less than a pixel, so no bar appears.
    for (const sCase& one : {sCase{1280, 720, {0, 0, 1280, 720}},
                             {2560, 1440, {0, 0, 2560, 1440}},
                             {1280, 1000, {0, 140, 1280, 720}},
                             {2000, 720, {360, 0, 1280, 720}},
                             {641, 361, {0, 0, 641, 361}},
                             {1, 1, {0, 0, 1, 1}}})
    {
        const ScreenPlace place(one.m_Width, one.m_Height);
        SCOPED_TRACE(one.m_Width);
        EXPECT_EQ(place.m_Pixels.m_X, one.m_Place.m_X);
        EXPECT_EQ(place.m_Pixels.m_Y, one.m_Place.m_Y);
        EXPECT_EQ(place.m_Pixels.m_Width, one.m_Place.m_Width);
        EXPECT_EQ(place.m_Pixels.m_Height, one.m_Place.m_Height);
    }
    const ScreenPlace tall(640, 1000);
    // The picture is 640 x 360 with 320 rows above it. Window rows count from the top, so row 680
    // is its lower edge, which is 0 on the screen.
    EXPECT_EQ(tall.ToScreen({0, 680}), Vector2(0, 0));
    EXPECT_EQ(tall.ToScreen({320, 500}), Vector2(640, 360));
}
}
