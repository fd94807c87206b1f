/*
 * Renders the scenes of LookScene.h, counts the draw calls they take and holds the finished board
 * against a kept picture. The count is emptied right before each render, so that earlier drawing
 * does not add to it.
 */
#include "tests/engine/render/Look.h"

#include "tests/engine/render/DrawingTest.h"
#include "tests/engine/render/LookScene.h"

namespace game
{
using LookTest = DrawingTest;

TEST_F(LookTest, TheColourOfAToyCostsNothing)
{
    const auto camera = MakeColourfulToys();
    camera->SetTarget(Texture::MakeTarget(320, 180));
    GraphicsCard::TakeDrawCalls();
    camera->Render();
    // Two shadow maps and the picture.
    EXPECT_EQ(GraphicsCard::TakeDrawCalls(), 3);
}

TEST_F(LookTest, TheWorldLooksAsItShould)
{
    LookScene scene(9, 6);
    for (const auto& [column, row, tree] : {std::tuple(2.1f, 3.1f, "RoundTree"), std::tuple(2.8f, 2.1f, "CedarTree"),
                                            std::tuple(6.1f, 1.9f, "RoundTree"), std::tuple(5.9f, 3.2f, "LongTree")})
        scene.Add(std::string("Toys/") + tree, scene.Tile(column, row), 180);
    scene.Add("Toys/Cottage1", scene.Tile(4.45f, 2.4f), 180);
    const auto camera = scene.AddCamera();
    camera->SetTarget(Texture::MakeTarget(1280, 720));
    GraphicsCard::TakeDrawCalls();
    camera->Render();
    // The scene holds 91 things, 54 of them tiles, so drawing each by itself would go over the
    // limit even without shadows.
    EXPECT_LT(GraphicsCard::TakeDrawCalls(), 60);

    ExpectLook(*camera->Target(), "look", "content/look/board.jpg");
}
}
