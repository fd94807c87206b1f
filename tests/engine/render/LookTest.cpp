#include "tests/engine/render/Look.h"

#include "tests/engine/render/DrawingTest.h"
#include "tests/engine/render/LookScene.h"

namespace game
{
TEST_F(DrawingTest, TheColourOfAToyCostsNothing)
{
    const auto camera = MakeColourfulToys();
    camera->SetTarget(Texture::MakeTarget(320, 180));
    GraphicsCard::TakeDrawCalls();
    camera->Render();
    // Two shadow maps and the picture.
    EXPECT_EQ(GraphicsCard::TakeDrawCalls(), 3);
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

    ExpectLook(*camera->Target(), "look", "content/look/board.jpg");
}
}
