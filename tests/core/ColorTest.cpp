/*
 * Converts colours between red-green-blue and hue-saturation-lightness, and to and from text,
 * comparing with values worked out by hand. Results that pass through the hue form are mostly
 * compared with a tolerance, because the conversion rounds. Text that cannot be read gives a fixed
 * colour and a log entry instead of an exception.
 */
#include "core/colour/ColorExtensions.h"
#include "core/colour/HSLColor.h"
#include "tests/support/GameTest.h"

namespace game
{
class ColorTest : public GameTest
{
};

TEST_F(ColorTest, TurnsToHueAndBack)
{
    for (const Colour colour :
         {Colour(1, 0, 0), Colour(0.2f, 0.4f, 0.9f, 0.5f), Colour(0.9f, 0.1f, 0.4f), Colour(0.3f, 0.3f, 0.3f), Colour(0, 1, 0.5f)})
    {
        const Colour back = HSLColor(colour);
        EXPECT_NEAR(back.r, colour.r, 1e-5f);
        EXPECT_NEAR(back.g, colour.g, 1e-5f);
        EXPECT_NEAR(back.b, colour.b, 1e-5f);
        // Alpha takes no part in the conversion, so it must come back exactly.
        EXPECT_EQ(back.a, colour.a);
    }
    const HSLColor red = Colour(1, 0, 0);
    EXPECT_EQ(red.h(), 0);
    EXPECT_EQ(red.s(), 1);
    EXPECT_EQ(red.l(), 0.5f);
}

TEST_F(ColorTest, GetsLighterAndDarker)
{
    const Colour colour = HSLColor(200, 0.4f, 0.2f);
    // Lighten and Saturate go the given share of the way to 1: 0.2 + 0.5 * 0.8 = 0.6 and 0.4 + 0.5
    // * 0.6 = 0.7. Their opposites go towards 0.
    EXPECT_NEAR(HSLColor(ColorExtensions::Lighten(colour, 0.5f)).l(), 0.6f, 1e-5f);
    EXPECT_NEAR(HSLColor(ColorExtensions::Darken(colour, 0.5f)).l(), 0.1f, 1e-5f);
    EXPECT_NEAR(HSLColor(ColorExtensions::Saturate(colour, 0.5f)).s(), 0.7f, 1e-5f);
    EXPECT_NEAR(HSLColor(ColorExtensions::Desaturate(colour, 0.5f)).s(), 0.2f, 1e-5f);
    EXPECT_NEAR(HSLColor(ColorExtensions::Desaturate(colour, 0.5f)).h(), 200, 1e-2f);
}

TEST_F(ColorTest, HasAMiddle)
{
    // Two colours are mixed by plain numbers, (350 + 10) / 2 = 180, whereas a list is averaged
    // around the circle.
    EXPECT_EQ(HSLUtility::Average(HSLColor(350, 1, 1), HSLColor(10, 0, 0), 0.5f).h(), 180);
    const HSLColor reds[] = {{350, 1, 0.5f}, {10, 1, 0.5f}}, warm[] = {{30, 1, 0.5f}, {90, 0, 0.5f}};
    // The middle of 350 and 10 may come out near 0 or near 360; the cosine is 1 for both.
    EXPECT_NEAR(std::cos(HSLUtility::Average(reds).h() * 3.14159f / 180), 1, 1e-5f);
    EXPECT_NEAR(HSLUtility::Average(warm).h(), 60, 1e-3f);
    EXPECT_EQ(HSLUtility::AverageColor({}), WHITE);
}

TEST_F(ColorTest, IsReadAndWritten)
{
    EXPECT_EQ(ColorExtensions::Parse("RGBA(1, 0.5, 0.000, 1.000)"), Colour(1, 0.5f, 0));
    EXPECT_EQ(ColorExtensions::FromHex("FF8000", 0.5f), Colour(1, 128 / 255.0f, 0, 0.5f));
    EXPECT_EQ(ColorExtensions::ToHex({0, 0.02f, 1}), "0005FF");
    EXPECT_EQ(TakeLogged().size(), 0u);
    for (const char* const broken : {"RGBA(1, 0.5, 0)", "RGBA(1, x, 0, 1)", "", "("})
        EXPECT_EQ(ColorExtensions::Parse(broken), WHITE) << broken;
    for (const char* const broken : {"#FF8000", "FF80", "FF80GG"})
        EXPECT_EQ(ColorExtensions::FromHex(broken, 1), CLEAR) << broken;
    // Four unreadable texts and three bad hex codes, with one entry each.
    EXPECT_EQ(TakeLogged().size(), 7u);
}
}
