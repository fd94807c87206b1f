#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/engine/render/LookScene.h"

namespace game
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

TEST_F(DrawingTest, TheWorldLooksAsItShould)
{
    LookScene scene(9, 6);
    for (const auto& [column, row, size, colour] : {std::tuple(2.1f, 3.1f, 1.1f, "4FA45B"), std::tuple(2.8f, 2.6f, 0.8f, "7CC46A"),
                                                    std::tuple(6.1f, 2.0f, 1.0f, "7CC46A"), std::tuple(5.9f, 3.2f, 0.7f, "4FA45B")})
        scene.Add("Trees/RoundTree", scene.Tile(column, row), 0, colour, "FFFFFF", size);
    scene.Add("Toys/Cottage", scene.Tile(4.45f, 2.4f), 180, "E5493A", "3E8EDE");
    const auto camera = scene.AddCamera();
    camera->SetTarget(Texture::MakeTarget(1280, 720));
    GraphicsCard::TakeDrawCalls();
    camera->Render();
    EXPECT_LT(GraphicsCard::TakeDrawCalls(), 60);

    Picture drawn = camera->Target()->ToPicture();
    for (Colour32& pixel : drawn.m_Pixels)
        pixel.a = 255;
    const auto project = ResourceFolders().front().parent_path();
    WriteFile(project / "build/look.png", EncodePng(drawn));
    const Picture expected = ReadPicture(project / "content/look/board.jpg");
    ASSERT_EQ(expected.m_Width, drawn.m_Width);
    EXPECT_LT(Difference(drawn, expected), 12) << "if build/look.png is better, it belongs in content/look/board.jpg";
}
}
