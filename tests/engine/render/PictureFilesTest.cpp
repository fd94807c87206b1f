/*
 * Follows pictures from file to graphics card and back: when they are read, when they are
 * uploaded, when they lose their place and what is left of them after damage or destruction. Files
 * are put in place with ReplaceResource and loaded by name, so they take the usual way of a
 * resource. Held keeps a texture alive while a test watches whether its copy on the card comes or
 * goes.
 */
#include "engine/data/Picture.h"
#include "engine/resources/Resources.h"
#include "tests/engine/render/DrawingTest.h"

#include <sanitizer/allocator_interface.h>

#include <thread>

namespace game
{
class PictureFilesTest : public DrawingTest
{
protected:
    // Two colours, one above the other.
    static std::string MakeFile() { return EncodePng({2, 2, {{255, 0, 0, 255}, {255, 0, 0, 255}, {0, 0, 255, 255}, {0, 0, 255, 255}}}); }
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
        // Nothing reads the pixels in the first round, so the second is the first to ask for them,
        // with the picture already on the card.
        if (i == 0)
            continue;
        // The file lists its rows from the top, a texture counts them from the bottom, so the blue
        // second row comes first here.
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
    // The pixels take 1280 * 720 * 4 = 3,686,400 bytes. All but 10,000 of them must be given back
    // while the photo is still held.
    EXPECT_LT(__sanitizer_get_current_allocated_bytes() + std::size_t(1280 * 720 * 4), before + 10'000);
}

TEST_F(PictureFilesTest, AreReadyBeforeTheyAreSeen)
{
    ReplaceResource("Pictures/Hidden.png", MakeFile());
    const auto hidden = Load<Texture>("Pictures/Hidden");
    MakeCamera();
    Run(5);
    // Loading alone does not bring it to the card. It takes a renderer that uses it, even one out
    // of sight.
    EXPECT_FALSE(hidden->IsOnCard());
    // Behind the camera.
    const Ref<MeshRenderer> quad = MakeQuad(WHITE, {0, 0, -20});
    quad->SharedMaterial()->SetTexture(hidden);
    EXPECT_TRUE(RunUntil(
        [&]
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return hidden->IsOnCard();
        },
        1000));
}

TEST_F(PictureFilesTest, WhatIsNoLongerSeenMakesRoomAndComesBack)
{
    // With its smaller copies, each takes a fifth of the room.
    constexpr int SIDE = 1120;
    const Ref<Camera> camera = MakeCamera();
    const Ref<MeshRenderer> quad = MakeQuad(WHITE, {});
    std::vector<Held<Texture>> pictures;
    const auto colour = [](std::size_t i) { return Colour32{255, std::uint8_t(i * 40), 0, 255}; };
    const auto show = [&](std::size_t i)
    {
        quad->SharedMaterial()->SetTexture(pictures[i]);
        // A single frame has to be enough, also for a picture that has just been loaded or has
        // lost its place on the card.
        Run(1);
        EXPECT_EQ(PixelAt(camera, {}), colour(i)) << i;
    };
    for (std::size_t i = 0; i < 7; ++i)
    {
        const std::string name = "Pictures/Large" + std::to_string(i);
        ReplaceResource(name + ".png", EncodePng({SIDE, SIDE, std::vector<Colour32>(SIDE * SIDE, colour(i))}));
        pictures.push_back(Load<Texture>(name));
        show(i);
    }
    // All may still be in sight.
    EXPECT_TRUE(std::ranges::all_of(pictures, [](const Held<Texture>& picture) { return picture->IsOnCard(); }));
    // The quad still shows the last picture during these frames, while the first has not been used
    // since its own turn.
    Run(200);
    EXPECT_FALSE(pictures.front()->IsOnCard());
    EXPECT_TRUE(pictures.back()->IsOnCard());
    show(0);
}

TEST_F(PictureFilesTest, ATargetThatRestsKeepsItsPicture)
{
    const Ref<Camera> camera = MakeCamera();
    const Held<Texture> target = Texture::MakeTarget(16, 16);
    camera->SetTarget(target);
    // The camera now draws only when told to, so no frame can repair a picture that was lost while
    // the target rested. The second colour shows that a rested target can be drawn to again.
    camera->SetEnabled(false);
    const Ref<MeshRenderer> quad = MakeQuad(WHITE, {});
    for (const Colour32 colour : {Colour32{255, 0, 0, 255}, Colour32{0, 0, 255, 255}})
    {
        quad->SharedMaterial()->SetColour(colour);
        camera->Render();
        target->Rest();
        EXPECT_EQ(PixelAt(camera, {}), colour);
    }
}

TEST_F(PictureFilesTest, ADamagedOneIsReportedAndMissingOrWhite)
{
    std::string file = MakeFile();
    ReplaceResource("Pictures/Cut.png", file.substr(0, file.size() / 2));
    EXPECT_FALSE(Load<Texture>("Pictures/Cut"));
    EXPECT_EQ(TakeLogged().size(), 1u);

    // A PNG ends in an end chunk of 12 bytes, after the 4 bytes of checksum of the chunk before.
    // The 20th byte from the end thus lies in that chunk's data: the header stays whole and
    // loading succeeds, but the pixels cannot be read and turn white.
    file[file.size() - 20] ^= 0x55;
    ReplaceResource("Pictures/Torn.png", file);
    const auto torn = Load<Texture>("Pictures/Torn");
    ASSERT_TRUE(torn);
    EXPECT_EQ(torn->Pixel(0, 0), (Colour32{255, 255, 255, 255}));
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
