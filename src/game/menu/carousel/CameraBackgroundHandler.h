#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
class BuilderModeTrayController;
class BuilderModeTrayDataItem;

// Gives what lies behind the menu and behind the game one material, so that neither changes when one becomes the other. It can also
// blend between the colours of two worlds, by how far the nearest table is from the middle; who wants that sets the ramps and calls it.
class CameraBackgroundHandler : public Component
{
    ENGINE_CLASS(CameraBackgroundHandler, Component)

public:
    static constexpr const char *COLOR_RAMP_01 = "_RampTex1", *COLOR_RAMP_02 = "_RampTex2", *BLEND_RATIO = "_Ratio";

    std::map<std::string, Held<Texture>> m_ColorRamps;
    std::string m_CurrentBackgroundRampName, m_NextBackgroundRampName;
    float Ratio() const { return m_Ratio; }

    // The tables, that which is nearest to the middle first. False when there are none.
    bool TryInitializeAndSortDataItemPriorityList();
    // From 0 in the middle to 1 at the end of the row.
    void UpdateRatio();
    // Each says whether other ramps are due, which it leaves to others to choose.
    bool UpdateColorRampsBasedOnPriority();
    bool UpdateCurrentColorRampBasedOnSelectedBuilderMode();
    void UpdateRendererMaterial(bool updateTextures);

protected:
    void OnCreate() override;

private:
    Ref<Renderer> m_BackgroundRenderer;
    Ref<BuilderModeTrayController> m_BuilderModeTrayController;

    std::vector<Ref<BuilderModeTrayDataItem>> m_DataItemPriorityList;
    float m_Ratio = 1;
};
}
