/*
 * At the start, switches off casting and taking shadows if the device's level is at or below the
 * threshold. Without a renderer or LODManager nothing changes.
 */
#include "ui/cameras/RendererShadowHandler.h"

#include "engine/render/Renderer.h"

namespace game
{
ENGINE_FIELDS(RendererShadowHandler, m_Renderer, m_DeviceStrengthThresholdToTurnOffShadow)

void RendererShadowHandler::OnStart()
{
    if (LODManager::IsInstanceNull() || !m_Renderer || LODManager::Instance()->Level() > m_DeviceStrengthThresholdToTurnOffShadow)
        return;
    m_Renderer->SetCastsShadow(false);
    m_Renderer->SetTakesShadow(false);
}
}
