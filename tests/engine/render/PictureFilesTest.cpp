#include "engine/data/Picture.h"
#include "engine/resources/Resources.h"
#include "tests/engine/render/DrawingTest.h"

#include <sanitizer/allocator_interface.h>

namespace game
{
class PictureFilesTest : public DrawingTest
{
protected:
    // Two colours, one above the other.
    static std::string MakeFile()
    {
        return EncodePng({2, 2, {{255, 0, 0, 255}, {255, 0, 0, 255}, {0, 0, 255, 255}, {0, 0, 255, 255}}});
    }
};

TEST_F(PictureFilesTest, AreReadWhenSomebodyLooks)
{
    ReplaceResource("Pictures/Seen.png", MakeFile());
    const auto seen = Load<Texture>("Pictures/Seen");
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->Width(), 2);
    // Before it goes to the card, while it is there, and once it has pixels of its own.
    for (int i = 0; i < 3; ++i)
    {
        if (i < 2)
            EXPECT_NE(seen->OnCard(), 0u);
        ReleaseUnused();
        Run(2);
        EXPECT_NE(seen->OnCard(), 0u) << i;
        if (i == 0)
            continue;
        EXPECT_EQ(seen->Pixel(0, 0), (Colour32{0, 0, 255, 255}));
        EXPECT_EQ(seen->Pixel(1, 1), (Colour32{255, 0, 0, 255}));
    }
    seen->SetPixel(0, 0, {0, 255, 0, 255});
    EXPECT_EQ(seen->Pixel(0, 0), (Colour32{0, 255, 0, 255}));
    EXPECT_EQ(seen->Pixel(1, 0), (Colour32{0, 0, 255, 255}));
}

// It may stay known for long, such as a photo that was looked at.
TEST_F(PictureFilesTest, ADestroyedPictureKeepsNoPixels)
{
    const Held<Texture> photo = Texture::Make(1280, 720);
    photo->Fill({1, 2, 3, 255});
    const std::size_t before = __sanitizer_get_current_allocated_bytes();
    m_World->DestroyNow(*photo);
    EXPECT_LT(__sanitizer_get_current_allocated_bytes() + std::size_t(1280 * 720 * 4), before + 10'000);
}

TEST_F(PictureFilesTest, ADamagedOneIsReportedAndMissingOrWhite)
{
    std::string file = MakeFile();
    ReplaceResource("Pictures/Cut.png", file.substr(0, file.size() / 2));
    EXPECT_FALSE(Load<Texture>("Pictures/Cut"));
    EXPECT_EQ(TakeLogged().size(), 1u);

    file[file.size() - 20] ^= 0x55;
    ReplaceResource("Pictures/Torn.png", file);
    const auto torn = Load<Texture>("Pictures/Torn");
    ASSERT_TRUE(torn);
    EXPECT_EQ(torn->Pixel(0, 0), (Colour32{255, 255, 255, 255}));
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
