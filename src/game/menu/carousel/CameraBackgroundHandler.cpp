/*
 * Shares one background material through ToolProvider and computes the blend ratio from the row of
 * tables. Sorting comes first, since UpdateRatio looks only at the front of the sorted list;
 * UpdateRendererMaterial then writes the ratio into the material. Nothing here calls these steps
 * in turn, so the caller keeps the order and sorts again when tables have moved.
 */
#include "game/menu/carousel/CameraBackgroundHandler.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "ui/widgets/lists/ScrollData.h"

namespace game
{
ENGINE_FIELDS(CameraBackgroundHandler, m_BackgroundRenderer, m_BuilderModeTrayController)

namespace
{
// The middle of the row is x 0 in the world, so the distance is the same to the left and to the
// right.
float WayToMiddle(const Ref<BuilderModeTrayDataItem>& entry) { return std::abs(entry->m_ToBeDisplayed->Position().x); }
}

void CameraBackgroundHandler::OnCreate()
{
    if (!m_BackgroundRenderer)
        return;
    // The first handler makes the copy and later ones take it over. Being a copy, it can be
    // changed without touching the renderer's original material.
    if (!ToolProvider::SharedCameraBackgroundMaterial())
        ToolProvider::SetSharedCameraBackgroundMaterial(m_BackgroundRenderer->SharedMaterial()->Copy());
    m_BackgroundRenderer->SetSharedMaterial(ToolProvider::SharedCameraBackgroundMaterial());
}

bool CameraBackgroundHandler::TryInitializeAndSortDataItemPriorityList()
{
    const Ref<ScrollData> data = m_BuilderModeTrayController ? m_BuilderModeTrayController->GetScrollData() : nullptr;
    m_DataItemPriorityList.clear();
    for (const Ref<ScrollDataItem>& entry : data ? data->ComponentList() : std::vector<Ref<ScrollDataItem>>())
        m_DataItemPriorityList.push_back(Cast<BuilderModeTrayDataItem>(entry));
    std::ranges::sort(m_DataItemPriorityList, {}, WayToMiddle);
    return !m_DataItemPriorityList.empty();
}

void CameraBackgroundHandler::UpdateRatio()
{
    // With a row 1000 wide and the nearest table 250 from the middle, this is 250 / 500 = 0.5.
    // Without tables it is 0.
    m_Ratio = m_BuilderModeTrayController && !m_DataItemPriorityList.empty()
                  ? std::clamp(WayToMiddle(m_DataItemPriorityList.front()) / (m_BuilderModeTrayController->TotalWidth() / 2), 0.0f, 1.0f)
                  : 0;
}

bool CameraBackgroundHandler::UpdateColorRampsBasedOnPriority()
{
    UpdateRatio();
    return false;
}

bool CameraBackgroundHandler::UpdateCurrentColorRampBasedOnSelectedBuilderMode()
{
    if (ToolProvider::GetBuilderMode(ToolProvider::SelectedBuilderModeId()))
        m_Ratio = 0;
    return false;
}

void CameraBackgroundHandler::UpdateRendererMaterial(bool updateTextures)
{
    const Ref<Material> material = m_BackgroundRenderer->SharedMaterial();
    if (updateTextures)
    {
        // Both names must be keys of m_ColorRamps, as at throws for an unknown one.
        material->SetTexture(COLOR_RAMP_01, m_ColorRamps.at(m_CurrentBackgroundRampName));
        material->SetTexture(COLOR_RAMP_02, m_ColorRamps.at(m_NextBackgroundRampName));
    }
    material->SetNumber(BLEND_RATIO, m_Ratio);
}
}
