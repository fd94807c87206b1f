/*
 * Compares a drawn texture with a kept picture by the mean colours of blocks, so areas have to
 * match and single pixels need not. The new picture is written before the kept one is read, so a
 * failed comparison still leaves a file to look at.
 */
#include "tests/engine/render/Look.h"

#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"

#include <gtest/gtest.h>

namespace game
{
namespace
{
// The largest difference between two pictures, from 0 to 255, each seen through half-closed eyes: other drivers place and
// round single pixels differently.
int Difference(const Picture& a, const Picture& b)
{
    constexpr int BLOCK = 16;
    int largest = 0;
    for (int top = 0; top + BLOCK <= a.m_Height; top += BLOCK)
        for (int left = 0; left + BLOCK <= a.m_Width; left += BLOCK)
        {
            // The differences keep their sign and cancel out within a block. One pixel that is 255
            // too bright gives 255 / 256, rounded down to 0, while a whole block that is 12 too
            // bright gives 12 and fails.
            int sums[3] = {};
            for (int y = top; y < top + BLOCK; ++y)
                for (int x = left; x < left + BLOCK; ++x)
                {
                    const Colour32 p = a.At(x, y), q = b.At(x, y);
                    sums[0] += p.r - q.r, sums[1] += p.g - q.g, sums[2] += p.b - q.b;
                }
            for (const int sum : sums)
                largest = std::max(largest, std::abs(sum) / (BLOCK * BLOCK));
        }
    return largest;
}
}

void ExpectLook(const Texture& drawn, const std::string& name, const std::string& expected)
{
    Picture picture = drawn.ToPicture();
    for (Colour32& pixel : picture.m_Pixels)
        pixel.a = 255;
    const auto project = ResourceFolders().front().parent_path();
    WriteFile(project / "build" / (name + ".png"), EncodePng(picture));
    const Picture kept = ReadPicture(project / expected);
    ASSERT_EQ(kept.m_Width, picture.m_Width);
    EXPECT_LT(Difference(picture, kept), 12) << "if build/" << name << ".png is better, it belongs in " << expected;
}
}
