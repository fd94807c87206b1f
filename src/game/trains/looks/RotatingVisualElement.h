#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// A part of a booster that spins when a train runs through.
class RotatingVisualElement : public Component
{
    ENGINE_CLASS(RotatingVisualElement, Component)

public:
    // As many whole steps as fit, at least one; 0 for ever.
    void StartRotating(float seconds);

protected:
    void OnDestroy() override { m_RotationTweener.Kill(); }

private:
    float m_RotationOrientationFactor = 1;
    // A step: so long, and by these angles.
    float m_RotationDuration = 2;
    Vector3 m_RotationValue;
    Ref<SceneObject> m_VisualTransform;

    Tween m_RotationTweener;
};
}
