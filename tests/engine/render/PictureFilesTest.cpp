#include "engine/data/Picture.h"
#include "engine/resources/Resources.h"
#include "tests/engine/render/DrawingTest.h"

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
