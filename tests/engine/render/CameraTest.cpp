#include "tests/engine/render/DrawingTest.h"

namespace game
{
TEST_F(DrawingTest, ClearThingsShowThroughAndNearOnesLieOnTop)
{
    const auto camera = MakeCamera();
    MakeQuad({1, 0, 0}, {0, 0, 0});
    const auto near = MakeQuad({0, 0, 1}, {0.25f, 0, -0.01f});
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{0, 0, 255}));
    EXPECT_EQ(PixelAt(camera, {-0.4f, 0, 0}), (Colour32{255, 0, 0}));
    EXPECT_EQ(PixelAt(camera, {-1.5f, 0, 0}), (Colour32{0, 0, 0}));

    // Half of each, in light and not in bytes.
    near->SharedMaterial()->SetAlpha(0.5f);
    camera->Render();
    EXPECT_NEAR(PixelAt(camera, {0, 0, 0}).b, 188, 2);
    near->SetOrder(-1);
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{255, 0, 0}));
}
}
