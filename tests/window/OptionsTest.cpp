/*
 * Gives ReadOptions one full command line, whose values must all arrive, and seven faulty ones,
 * each of which must end in std::invalid_argument.
 */
#include "window/Options.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(OptionsTest, AreReadAndMistakesExplained)
{
    const char* const all[] = {"--offscreen", "--frames", "90", "--size", "1024x768", "--picture", "board.png", "--timings"};
    const sOptions options = ReadOptions(all);
    EXPECT_TRUE(options.m_IsOffscreen && options.m_ShowsTimings && !options.m_IsFullScreen);
    EXPECT_EQ(options.m_Frames, 90);
    // Both sides in one number: 1024 * 10000 + 768.
    EXPECT_EQ(options.m_Width * 10000 + options.m_Height, 10240768);
    EXPECT_EQ(options.m_Picture, "board.png");

    // An unknown name, a missing value, a negative count, sizes with too few or too many parts,
    // and a word without an option before it.
    for (const std::vector<const char*>& wrong : {std::vector<const char*>{"--frame", "3"},
                                                  {"--frames"},
                                                  {"--frames", "-1"},
                                                  {"--size", "1024"},
                                                  {"--size", "1024x"},
                                                  {"--size", "1024x768x3"},
                                                  {"board.png"}})
        EXPECT_THROW(ReadOptions(wrong), std::invalid_argument) << wrong.front();
}
}
