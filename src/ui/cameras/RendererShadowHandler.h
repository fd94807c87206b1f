#pragma once

#include "device/LODManager.h"

namespace engine
{
class Renderer;
}

namespace game
{
// Takes a thing out of the play of shadows on devices that are too weak for it.
class RendererShadowHandler : public Component
{
    ENGINE_CLASS(RendererShadowHandler, Component)

protected:
    void OnStart() override;

private:
    Ref<Renderer> m_Renderer;
    // The strongest that goes without.
    LODManager::eDeviceStrength m_DeviceStrengthThresholdToTurnOffShadow = LODManager::eDeviceStrength::LOW_END;
};
}
