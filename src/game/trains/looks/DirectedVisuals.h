#pragma once

#include "engine/Engine.h"

namespace game
{
// The looks of a booster, which turn to the side that trains come from.
class DirectedVisuals : public Component
{
    ENGINE_CLASS(DirectedVisuals, Component)

public:
    // For a train that runs the way this object looks.
    void UpdateDirection(Ref<SceneObject> train);

private:
    void RotateVisuals180();

    // The cosine up to which directions differ.
    static constexpr float DEVIATION_THRESHOLD = 0.7f;

    Ref<SceneObject> m_VisualContainer;
    // Its z axis is where the container looks now.
    Ref<SceneObject> m_DirectionTransform;
};
}
