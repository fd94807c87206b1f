#pragma once

#include "game/trains/looks/DirectedVisuals.h"
#include "game/trains/looks/RotatingVisualElement.h"

namespace game
{
// The moving parts of a booster, on the root of what can be seen of it.
class SpeedBoosterVisualContainer : public Component
{
    ENGINE_CLASS(SpeedBoosterVisualContainer, Component)

public:
    // Arrows that turn to the side that trains come from.
    Ref<DirectedVisuals> DirectedVisualElement() const { return m_DirectedVisualElement; }
    const std::vector<Ref<RotatingVisualElement>>& RotatingVisualElements() const { return m_RotatingVisualElements; }

private:
    Ref<DirectedVisuals> m_DirectedVisualElement;
    std::vector<Ref<RotatingVisualElement>> m_RotatingVisualElements;
};
}
