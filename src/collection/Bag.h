#pragma once

#include "engine/Engine.h"

namespace game
{
// The surprise bag that three gears open.
class Bag : public Component
{
    ENGINE_CLASS(Bag, Component)

public:
    void Init() {}
    // Carries what is seen of the bag, so that the gear panel can shake and scale it.
    Ref<SceneObject> PanelShakeAnchor() const { return m_PanelShakeAnchor; }
    void ResetPanelShakeScale([[maybe_unused]] bool immediately) {}
    void PlayBagGlowAnimation([[maybe_unused]] bool instantly, [[maybe_unused]] bool loop) {}
    void HideBagGlow() {}
    void PlayOverallParticles() {}
    void PlayMovementParticles() {}
    void PlayFTUXParticles() {}
    void StopFTUXParticles() {}
    void UpdateLockedDisplay([[maybe_unused]] bool useForced, [[maybe_unused]] bool forced) {}

private:
    Ref<SceneObject> m_PanelShakeAnchor;
};
}
