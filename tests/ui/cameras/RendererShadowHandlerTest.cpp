/*
 * Checks that RendererShadowHandler turns off both casting and taking shadows when the device is
 * no stronger than the threshold in its template.
 */
#include "ui/cameras/RendererShadowHandler.h"

#include "engine/render/MeshRenderer.h"
#include "tests/support/GameTest.h"

namespace game
{
class RendererShadowHandlerTest : public GameTest
{
};

TEST_F(RendererShadowHandlerTest, WeakDevicesGoWithoutShadows)
{
    // A desktop stands in the middle.
    LODManager::PrewarmInstance();
    // The threshold itself counts as too weak: a middle device keeps its shadows at LOW_END and
    // loses them at MID_END.
    for (const auto& [threshold, hasShadow] : {std::pair("LOW_END", true), std::pair("MID_END", false), std::pair("HIGH_END", false)})
    {
        // A path for each threshold keeps a pass from loading the template of the one before.
        const std::string path = std::string("Shadow/") + threshold;
        ReplaceResource(path + ".template", R"({ "components": [{ "type": "MeshRenderer" }, { "type": "RendererShadowHandler",
            "m_Renderer": ".:MeshRenderer", "m_DeviceStrengthThresholdToTurnOffShadow": ")" +
                                                std::string(threshold) + R"(" }] })");
        const Ref<MeshRenderer> renderer = Instantiate(Load<MeshRenderer>(path));
        Run(1);
        EXPECT_EQ(renderer->CastsShadow(), hasShadow) << threshold;
        EXPECT_EQ(renderer->TakesShadow(), hasShadow) << threshold;
    }
}
}
