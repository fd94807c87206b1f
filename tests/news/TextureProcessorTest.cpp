/*
 * Scales small pictures whose colours are known and compares single pixels of the result, for a
 * reduction and for an unchanged size.
 */
#include "news/catalogue/BicubicTexture2DProcessor.h"
#include "tests/support/GameTest.h"

namespace game
{
class TextureProcessorTest : public GameTest
{
};

TEST_F(TextureProcessorTest, PicturesOfAnySizeKeepTheirColours)
{
    BicubicTexture2DProcessor processor;
    EXPECT_THROW(processor.Process({}), std::invalid_argument);
    const Held<Texture> wide = Texture::Make(64, 32);
    for (int y = 0; y < 32; ++y)
        for (int x = 0; x < 64; ++x)
            wide->SetPixel(x, y, x < 32 ? Colour32{200, 40, 0, 255} : Colour32{0, 40, 200, 100});
    // Fractions are cut off, so 16.7 by 16.2 gives 16 by 16.
    processor.SetSize({16.7f, 16.2f});
    const Held<Texture> small = processor.Process(wide);
    EXPECT_EQ(small->Width(), 16);
    EXPECT_EQ(small->Height(), 16);
    // Four source columns make one here, so columns 3 and 12 lie well away from the seam at column
    // 8, where the colours may mix.
    for (const int y : {1, 8, 14})
    {
        EXPECT_EQ(small->Pixel(3, y), (Colour32{200, 40, 0, 255}));
        EXPECT_EQ(small->Pixel(12, y), (Colour32{0, 40, 200, 100}));
    }
    // Half the nearest pixel, half a blend of those around it.
    const Held<Texture> dot = Texture::Make(4, 4);
    dot->Fill(Colour32{0, 0, 0, 255});
    dot->SetPixel(2, 2, Colour32{255, 255, 255, 255});
    processor.SetSize({4, 4});
    const Held<Texture> same = processor.Process(dot);
    // Half of 255 is about 128 and the blend adds roughly 36, so anything from 134 to 194 passes.
    EXPECT_NEAR(same->Pixel(2, 2).r, 128 + 36, 30);
    EXPECT_GT(same->Pixel(2, 2).r, same->Pixel(1, 2).r);
}
}
