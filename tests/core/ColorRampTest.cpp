/*
 * Checks how a gradient becomes a texture and how a component shows that texture on a renderer.
 * The first case works on the resource alone, changing its size and gradient; the second follows
 * the texture into the material of an instantiated object and out again.
 */
#include "core/colour/DynamicColorRamp.h"
#include "engine/render/MeshRenderer.h"
#include "tests/support/GameTest.h"

namespace game
{
class ColorRampTest : public GameTest
{
};

TEST_F(ColorRampTest, IsATableOfColours)
{
    const auto ramp = Load<ColorRampResource>("Core/Sunset");
    const Ref<Texture> texture = ramp->GetTexture();
    ASSERT_EQ(texture->Width(), 4);
    ASSERT_EQ(texture->Height(), 2);
    EXPECT_EQ(texture->Pixel(0, 0), (Colour32{0, 0, 0}));
    EXPECT_EQ(texture->Pixel(2, 1), (Colour32{128, 0, 0}));
    ramp->SetSize(8, 1);
    // Resizing keeps the same texture object, so whoever already holds it sees the new size.
    EXPECT_EQ(ramp->GetTexture(), texture);
    EXPECT_EQ(texture->Width(), 8);
    ramp->SetGradient({});
    EXPECT_FALSE(ramp->GetTexture());
}

TEST_F(ColorRampTest, IsShownUntilItIsSwitchedOff)
{
    const auto object = Instantiate(Load<SceneObject>("Core/Ramp"));
    const auto renderer = object->Get<MeshRenderer>();
    const auto ramp = object->Get<DynamicColorRamp>();
    const Ref<Material> shown = renderer->SharedMaterial();
    EXPECT_EQ(shown->GetTexture("_RampTex"), ramp->Resource()->GetTexture());
    ramp->SetEnabled(false);
    // Switching off changes which material the renderer shares, rather than clearing the texture
    // in the one shown.
    EXPECT_NE(renderer->SharedMaterial(), shown);
    EXPECT_NE(renderer->SharedMaterial()->GetTexture("_RampTex"), ramp->Resource()->GetTexture());
}
}
