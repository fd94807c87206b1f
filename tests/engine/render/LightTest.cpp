/*
 * Draws small scenes in the shared window and judges light, shadow and see-through walls by single
 * pixels read back from the camera's target. Several tests first measure a plain case and hold the
 * others against it as a share, so they do not depend on the exact brightness of the sun. Row 0 is
 * the bottom of a picture, so 64 * 32 + x walks along the middle row of 64. The painter's quality
 * and triangle count belong to no camera, so they are set or emptied right before a render.
 */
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
    // At 45 degrees the light moves as far along x as along z. The screen's right edge lies at x =
    // -10 + 10 / 2 = -5 and z = -5, so its shadow ends at x = 0 on the wall, in the middle of the
    // picture.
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
            // Light may only grow from left to right, but for 2% of noise. An even edge 20 pixels
            // wide rises by 5% a pixel, so a step above a eleventh, some 9%, would show as a line.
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
        // Empties the count, so that the next call returns the triangles of this one render: two
        // for a quad that is drawn at all.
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
    MakeQuad({0.8f, 0.8f, 0.8f}, {0, 0, 0}, "Toys/Wall");
    m_World->Create("sun")->AddComponent<Light>();
    const auto camera = MakeCamera();
    camera->SetWindow({0, 0, 5, 0.3f});
    camera->SetTarget(Texture::MakeTarget(64, 64));
    camera->SetOrthographic(false);
    // Seen from 10 units away, 4 degrees span about 0.7 units, so the quad of 1 unit fills the
    // picture and its outer pixels show the untouched wall.
    camera->SetFieldOfView(4);
    camera->Render();
    const std::vector<Colour32> pixels = camera->Target()->Pixels();
    const auto at = [&](int x) { return Colour(pixels[64 * 32 + std::size_t(x)]).ToLight().g; };
    const float whole = at(0);
    EXPECT_GT(whole, 0.1f);
    EXPECT_EQ(at(32), 0);
    // A hard edge would change by the whole amount from one pixel to the next.
    for (int x = 1; x < 64; ++x)
        EXPECT_LE(std::abs(at(x) - at(x - 1)), whole * 0.3f) << "pixel " << x;
}

// Pieces of it would hang in the air.
TEST_F(LightTest, AroundBendsAThingTurnsToGlassAsAWhole)
{
    const auto wall = MakeQuad({0.8f, 0.8f, 0.8f}, {0, 0, 0}, "Toys/Wall");
    wall->Owner()->SetLocalScale({3, 3, 1});
    m_World->Create("sun")->AddComponent<Light>();
    const auto camera = MakeCamera();
    camera->SetTarget(Texture::MakeTarget(64, 64));
    camera->SetOrthographic(false);
    camera->SetFieldOfView(16);
    const auto edges = [&](float opening)
    {
        camera->SetWindow({0, -1, 5, opening});
        camera->Render();
        const std::vector<Colour32> pixels = camera->Target()->Pixels();
        // The middle of the left edge and the middle of the top edge. The wall of 3 units covers
        // both, as 16 degrees span about 2.8 units at this distance.
        return std::pair(Colour(pixels[64 * 32]).ToLight().g, Colour(pixels[64 * 63 + 32]).ToLight().g);
    };
    const auto [side, top] = edges(0.3f);
    const auto [clearSide, clearTop] = edges(1.3f);
    EXPECT_GT(side, 0.1f);
    EXPECT_LT(clearSide, side * 0.4f);
    // This also needs light at the top in the first picture, as nothing is less than 40% of 0.
    EXPECT_LT(clearTop, top * 0.4f);
}

// Another train beside the eye would fill the picture.
TEST_F(LightTest, OnARideACarThatComesTooNearTurnsToGlass)
{
    MakeQuad({0.8f, 0.8f, 0.8f}, {0, 0, 0}, "Toys/Skin");
    m_World->Create("sun")->AddComponent<Light>();
    const auto camera = MakeCamera();
    camera->SetTarget(Texture::MakeTarget(64, 64));
    camera->SetOrthographic(false);
    const auto brightness = [&](float distance, Vector4 window)
    {
        // The camera moves and not the car, so the sun falls on the car alike in each picture and
        // only the distance and the window can change the pixel.
        camera->Owner()->SetPosition({0, 0, -distance});
        camera->SetWindow(window);
        camera->Render();
        return Colour(camera->Target()->Pixels()[64 * 32 + 32]).ToLight().g;
    };
    constexpr Vector4 ENGINE_BEHIND{0, 0, 5, 0.3f}, ENGINE_HERE{0, 0, 0, 0.3f};
    const float whole = brightness(2, ENGINE_BEHIND);
    EXPECT_GT(whole, 0.1f);
    EXPECT_LT(brightness(0.8f, ENGINE_BEHIND), whole * 0.5f);
    // Being near is not enough: the car stays whole when the window's point lies in the car
    // itself, or when there is no window.
    EXPECT_NEAR(brightness(0.8f, ENGINE_HERE), whole, whole * 0.1f);
    EXPECT_NEAR(brightness(0.8f, {}), whole, whole * 0.1f);
}

// One would see into a house.
TEST_F(LightTest, OnARideWhatTheEyePassesByStaysWhole)
{
    MakeQuad({0.8f, 0.8f, 0.8f}, {0, 0, 1}, "Toys/Wall");
    m_World->Create("sun")->AddComponent<Light>();
    const auto camera = MakeCamera();
    camera->SetTarget(Texture::MakeTarget(64, 64));
    camera->SetOrthographic(false);
    const auto brightness = [&](float distance, Vector4 window)
    {
        // The wall stands at z = 1, so a distance of 0.8 puts the eye at z = 0.2.
        camera->Owner()->SetPosition({0, 0, 1 - distance});
        camera->SetWindow(window);
        camera->Render();
        return Colour(camera->Target()->Pixels()[64 * 40 + 32]).ToLight().g;
    };
    constexpr Vector4 ENGINE_BEHIND{0, 0, 5, 0.3f}, ENGINE_ASIDE{5, 0, 0, 0.3f};
    const float whole = brightness(3, ENGINE_ASIDE);
    EXPECT_GT(whole, 0.1f);
    EXPECT_NEAR(brightness(0.8f, ENGINE_ASIDE), whole, whole * 0.1f);
    // From the same spot the wall does fade once it stands between the eye and the window's point.
    EXPECT_LT(brightness(0.8f, ENGINE_BEHIND), whole * 0.5f);
}

TEST_F(LightTest, OnARealTableThingsHaveASoftShadowAlsoTowardsTheSun)
{
    const auto table = MakeQuad({0, 0, 0, 0.5f}, {0, -0.17f, 0}, "Toys/Fallen Shadow"),
               board = MakeQuad(WHITE, {0, 0, 0}, "Shaders/Diffuse");
    for (const auto& [quad, size] : {std::pair(table, 4.0f), std::pair(board, 2.0f)})
    {
        quad->Owner()->SetAngles({90, 0, 0});
        quad->Owner()->SetLocalScale({size, size, 1});
    }
    m_World->Create("sun")->AddComponent<Light>()->Owner()->SetAngles({50, 0, 0});
    const auto camera = MakeCamera(64);
    camera->Owner()->SetPosition({0, 10, 0});
    camera->Owner()->SetAngles({90, 0, 0});
    camera->SetBackground(WHITE);
    camera->Render();
    // The light travels towards +z, so both points lie on the sun's side of the board, which ends
    // at z = -1. With 16 pixels to a unit, z = -1.06 falls in row 15, right beside the board's
    // first row 16. The far point is still on the table quad, which must leave the white
    // background unchanged there.
    const int far = PixelAt(camera, {0, -0.17f, -1.8f}).g, near = PixelAt(camera, {0, -0.17f, -1.06f}).g;
    EXPECT_EQ(far, 255);
    EXPECT_LT(near, 245);
}
}
