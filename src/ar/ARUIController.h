#pragma once

#include "engine/Engine.h"

namespace game
{
class ColorRampBlendHandler;

// The controls of the layout in the room.
class ARUIController : public Component
{
    ENGINE_CLASS(ARUIController, Component)

public:
    float ARActivationAnimationDuration() const { return 0; }
    // Its parts in the colours of the world.
    const std::vector<Ref<ColorRampBlendHandler>>& UIColorRampHandlers() const { return m_UIColorRampHandlers; }
    void ShowTreasureIconPanel() {}

private:
    std::vector<Ref<ColorRampBlendHandler>> m_UIColorRampHandlers;
};
}
