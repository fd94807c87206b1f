#pragma once

#include "engine/Engine.h"

namespace engine
{
class BoxCollider;
}

namespace game
{
// Gives an object another size and place on each shape of screen, shows and hides others with it, and fits the texts below it.
// Once, at the start.
class ScaleToDevice : public Component
{
    ENGINE_CLASS(ScaleToDevice, Component)

public:
    // Shapes of screens, from their names.
    enum class eScreenRatio
    {
        iPhone_16_9,
        ratio_16_10,
        iPhone_3_2,
        iPad_4_3,
        // Wider than 2.165 to 1.
        iPhone_X,
    };
    // Of this screen.
    static eScreenRatio ScreenRatio();
    // Of one of this width by height.
    static eScreenRatio RatioOf(float aspect);

    struct ScreenRatioTransform
    {
        eScreenRatio m_ScreenRatio = eScreenRatio::iPhone_16_9;
        Vector3 m_ScaleMultiplier{1, 1, 1};
        float m_FontScale = 1;
        Vector3 m_PositionOffset, m_RotationOffset;
        std::vector<Ref<SceneObject>> m_ObjectsToToggleOn, m_ObjectsToToggleOff;
        ENGINE_RECORD(m_ScreenRatio, m_ScaleMultiplier, m_FontScale, m_PositionOffset, m_RotationOffset, m_ObjectsToToggleOn,
                      m_ObjectsToToggleOff)
    };

    // Before it starts.
    void SetFontScale(float scale);
    // Those of this screen.
    float FontScale() const { return Present() ? Present()->m_FontScale : 1; }
    virtual Vector3 GetCurrentScaleMultiplier() const { return Present() ? Present()->m_ScaleMultiplier : Vector3{1, 1, 1}; }

    virtual void SetInitialValues();
    virtual void ResizeReposition();
    virtual void ResizeText();
    virtual void Toggle();

protected:
    void OnStart() override;

private:
    // None for a shape that has no entry.
    const ScreenRatioTransform* Present() const;

    // For every shape.
    Vector3 m_InitialPosition, m_InitialRotation, m_InitialLocalScale{1, 1, 1};
    std::vector<ScreenRatioTransform> m_ScreenRatioTransforms;
    // Its size is that of the boxes around texts, before they are scaled.
    Ref<BoxCollider> m_TextBoundingBox;
    Vector3 m_BoundingBoxSize{1, 1, 1};
};
}
