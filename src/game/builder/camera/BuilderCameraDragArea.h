#pragma once

#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"

namespace game
{
// The edges of the screen while something is dragged: they glow, and the camera follows a finger that rests there. All of it stands
// among the controls, in their units.
class BuilderCameraDragArea : public Component
{
    ENGINE_CLASS(BuilderCameraDragArea, Component)

public:
    bool IsDragAreaActive() const { return m_IsActive; }
    void SetActive(bool isActive);
    // Remembers where.
    bool IsInTouchArea(Vector2 screenPosition);
    // From the middle of the screen to where the finger was, of length 1.
    Vector2 GetDeltaVector() const;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    static constexpr float FADE_IN_SECONDS = 1, FADE_OUT_SECONDS = 0.4f;

    // What glows together.
    struct sHint
    {
        Held<Material> m_Material;
        std::vector<Ref<Renderer>> m_Renderers;
        Tween m_Tween;
    };
    static void SetRenderersEnabled(const std::vector<Ref<Renderer>>& renderers, bool isEnabled);

    std::vector<Ref<BoxCollider>> m_TouchColliders;
    Ref<SceneObject> m_ReferenceAnchor;
    Held<Material> m_HintBorderMaterialBase, m_HintCornerMaterialBase;
    std::vector<Ref<Renderer>> m_BorderRenderers, m_CornerRenderers;

    std::vector<sHint> m_Hints;
    Vector3 m_CurrentScreenTouchPosition;
    bool m_IsActive = false;
};
}
