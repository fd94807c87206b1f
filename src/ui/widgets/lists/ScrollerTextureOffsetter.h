#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
class ScrollItemController;

// Lets the textures of a background go with a list that scrolls to the side.
class ScrollerTextureOffsetter : public Component
{
    ENGINE_CLASS(ScrollerTextureOffsetter, Component)

public:
    // The list that they follow, from now on.
    void Initialize(Ref<ScrollItemController> scrollController);
    void SetUpdateStatus(bool isUpdating) { m_IsStarted = isUpdating; }

protected:
    // After the list has moved.
    void OnLateFrame() override;

private:
    float CalculateContainerMovement();

    std::vector<Ref<Renderer>> m_Renderers;
    // For each of them: so much of its texture passes for a unit of the list.
    std::vector<float> m_ConversionFactors;
    // A slot that went further has changed its end of the list.
    float m_MovementThreshold = 50;

    Ref<ScrollItemController> m_ScrollController;
    std::unordered_map<Ref<SceneObject>, float> m_PreviousPositions;
    bool m_IsStarted = false;
};
}
