#include "engine/render/Light.h"

#include "engine/render/Painter.h"
#include "tests/engine/render/DrawingTest.h"

namespace game
{
class LightTest : public DrawingTest
{
};

TEST_F(LightTest, AShadowHasASoftAndEvenEdge)
{
    const Ref<Light> sun = m_World->Create("sun")->AddComponent<Light>();
    sun->Owner()->SetAngles({0, 45, 0});
    const auto wall = MakeQuad({0.5f, 0.5f, 0.5f}, {0, 0, 0}, "Shaders/Diffuse"), screen = MakeQuad(WHITE, {-10, 0, -5}, "Shaders/Diffuse");
    // The sun passes its right edge on the way to the middle of the wall.
    wall->Owner()->SetLocalScale({4, 4, 1});
    screen->Owner()->SetLocalScale({10, 10, 1});
    const auto camera = MakeCamera(64);
    camera->SetHalfHeight(0.1f);
    for (const int quality : {0, 1, 2})
    {
        Painter::SetQuality(quality);
        camera->Render();
        const std::vector<Colour32> pixels = camera->Target()->Pixels();
        // As amounts of light.
        const auto at = [&](int x) { return Colour(pixels[64 * 32 + std::size_t(x)]).ToLight().g; };
        const float whole = at(63) - at(0);
        EXPECT_GT(whole, 0.1f);
        // Some 20 pixels wide: none of them stands out.
        for (int x = 1; x < 64; ++x)
        {
            EXPECT_GE(at(x), at(x - 1) - whole / 50) << "pixel " << x << ", quality " << quality;
            EXPECT_LE(at(x), at(x - 1) + whole / 11) << "pixel " << x << ", quality " << quality;
        }
    }
}

TEST_F(LightTest, WhatIsQuiteClearIsNotDrawn)
{
    const auto camera = MakeCamera();
    const auto flash = MakeQuad(WHITE, {0, 0, 0});
    const auto triangles = [&](float alpha)
    {
        flash->SharedMaterial()->SetAlpha(alpha);
        Painter::TakeTriangles();
        camera->Render();
        return Painter::TakeTriangles();
    };
    EXPECT_EQ(triangles(0), 0);
    EXPECT_EQ(triangles(0.01f), 2);
}

// Rides would be full of dots, were each pixel there or not.
TEST_F(LightTest, AWindowInAWallHasASoftEdge)
{
    const auto wall = MakeQuad({0.8f, 0.8f, 0.8f}, {0, 0, 0}, "Toys/Wall");
    wall->SharedMaterial()->SetVector("_Window", {0, 0, 5, 0.3f});
    m_World->Create("sun")->AddComponent<Light>();
    const auto camera = MakeCamera();
    camera->SetTarget(Texture::MakeTarget(64, 64));
    camera->SetOrthographic(false);
    camera->SetFieldOfView(4);
    camera->Render();
    const std::vector<Colour32> pixels = camera->Target()->Pixels();
    const auto at = [&](int x) { return Colour(pixels[64 * 32 + std::size_t(x)]).ToLight().g; };
    const float whole = at(0);
    EXPECT_GT(whole, 0.1f);
    EXPECT_EQ(at(32), 0);
    for (int x = 1; x < 64; ++x)
        EXPECT_LE(std::abs(at(x) - at(x - 1)), whole * 0.3f) << "pixel " << x;
}
}
