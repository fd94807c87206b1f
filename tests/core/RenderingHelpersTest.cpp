/*
 * Tests three components around drawing: one fits a texture's tiling to the object's scale, one
 * holds a material to its shader, and one writes the frame rate as text. Each is instantiated from
 * a loaded resource. The first two get their renderer only afterwards, through Show, with a new
 * material each time.
 */
#include "core/colour/RendererRatioToUV.h"
#include "core/colour/ShaderSwitcher.h"
#include "core/log/ShowFPS.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/TextMesh.h"
#include "tests/support/GameTest.h"

namespace game
{
class RenderingHelpersTest : public GameTest
{
protected:
    static Ref<MeshRenderer> Show(Ref<SceneObject> object)
    {
        const auto renderer = object->AddComponent<MeshRenderer>();
        renderer->SetSharedMaterial(Material::Make("Unlit/Texture"));
        return renderer;
    }
};

TEST_F(RenderingHelpersTest, APatternKeepsItsShape)
{
    // The tiling is each side divided by the longer one, so 4 by 2 gives 1 by 0.5 and a square
    // stays at 1 by 1.
    const std::pair<Vector3, Vector2> cases[] = {{{4, 2, 1}, {1, 0.5f}}, {{2, 4, 1}, {0.5f, 1}}, {{3, 3, 1}, {1, 1}}};
    for (const auto& [size, tiling] : cases)
    {
        const auto object = Instantiate(Load<SceneObject>("Core/Stretched"));
        const auto renderer = Show(object);
        object->SetLocalScale(size);
        object->Get<RendererRatioToUV>()->ApplyTiling();
        EXPECT_EQ(renderer->SharedMaterial()->TextureScale(), tiling);
    }
}

TEST_F(RenderingHelpersTest, AShaderStaysSwitched)
{
    const auto object = Instantiate(Load<SceneObject>("Core/Switched"));
    const auto renderer = Show(object);
    Run(1);
    EXPECT_EQ(renderer->SharedMaterial()->ShaderName(), "Unlit/Transparent");
    EXPECT_EQ(renderer->SharedMaterial()->GetColour(), (Colour{1, 0.5f, 0, 1}));
    // A material set later is switched too, within the next frame.
    renderer->SetSharedMaterial(Material::Make("Unlit/Texture"));
    Run(1);
    EXPECT_EQ(renderer->SharedMaterial()->ShaderName(), "Unlit/Transparent");
}

TEST_F(RenderingHelpersTest, FramesAreCounted)
{
    const auto counter = Instantiate(Load<ShowFPS>("Core/FPSCounter"));
    const auto text = counter->Owner()->GetBelow<TextMesh>();
    Run(19, 0.02f);
    // 19 frames of 0.02 s make 0.38 s, too early for a first reading. Ten more bring 0.58 s, and 1
    // / 0.02 is the 50 shown.
    EXPECT_EQ(counter->OutputText(), "");
    Run(10, 0.02f);
    EXPECT_EQ(counter->OutputText(), "50.00 fps 50.00 avg fps");
    // Frames of 0.1 s are slower, so the reading has to change.
    Run(6, 0.1f);
    EXPECT_EQ(text->Text(), counter->OutputText());
    EXPECT_NE(text->Text(), "50.00 fps 50.00 avg fps");
}
}
