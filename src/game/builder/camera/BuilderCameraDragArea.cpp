/*
 * Lights up the screen edges during a drag and tells in which direction a finger there points.
 * SetActive switches colliders and glow together; IsInTouchArea stores the place of a hit, and
 * GetDeltaVector makes a direction of it, so it is to be asked after a hit.
 */
#include "game/builder/camera/BuilderCameraDragArea.h"

#include "engine/tween/Motions.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(BuilderCameraDragArea, m_TouchColliders, m_ReferenceAnchor, m_HintBorderMaterialBase, m_HintCornerMaterialBase,
              m_BorderRenderers, m_CornerRenderers)

void BuilderCameraDragArea::OnCreate()
{
    for (const auto& [material, renderers] :
         {std::pair(m_HintBorderMaterialBase, m_BorderRenderers), std::pair(m_HintCornerMaterialBase, m_CornerRenderers)})
    {
        if (!material)
            continue;
        // One copy for each group: fading it leaves the base material as it is, and a single tween
        // fades all its renderers.
        const sHint& hint = m_Hints.emplace_back(sHint{material->Copy(), renderers, {}});
        hint.m_Material->SetAlpha(0);
        for (const Ref<Renderer>& renderer : renderers)
            renderer->SetSharedMaterial(hint.m_Material);
    }
}

void BuilderCameraDragArea::OnDestroy()
{
    for (const sHint& hint : m_Hints)
        hint.m_Tween.Kill();
}

void BuilderCameraDragArea::SetRenderersEnabled(const std::vector<Ref<Renderer>>& renderers, bool isEnabled)
{
    for (const Ref<Renderer>& renderer : renderers)
        renderer->SetEnabled(isEnabled);
}

void BuilderCameraDragArea::SetActive(bool isActive)
{
    m_IsActive = isActive;
    for (const Ref<BoxCollider>& collider : m_TouchColliders)
        collider->SetEnabled(isActive);
    for (sHint& hint : m_Hints)
    {
        // The glow loops forever and ends only by this. Killing a fade-out also keeps its
        // completion from disabling renderers that are just switched on.
        hint.m_Tween.Kill();
        if (isActive)
        {
            SetRenderersEnabled(hint.m_Renderers, true);
            hint.m_Tween = FadeTo(hint.m_Material, 1, FADE_IN_SECONDS).Forever(eLoop::YOYO);
        }
        else
            hint.m_Tween = FadeTo(hint.m_Material, 0, FADE_OUT_SECONDS)
                               .OnComplete([renderers = hint.m_Renderers] { SetRenderersEnabled(renderers, false); });
    }
}

bool BuilderCameraDragArea::IsInTouchArea(Vector2 screenPosition)
{
    if (CameraManager::IsInstanceNull())
        return false;
    Vector3 point = CameraManager::Instance()->GUICamera()->ScreenToWorld({screenPosition.x, screenPosition.y, 0});
    // The bounds are tested in depth too, so the point gets a fixed one that the colliders must
    // span.
    point.z = Owner()->Position().z + 1;
    const bool isInside =
        std::ranges::any_of(m_TouchColliders, [&](const Ref<BoxCollider>& collider) { return collider->WorldBounds().Contains(point); });
    if (isInside)
        m_CurrentScreenTouchPosition = point;
    return isInside;
}

Vector2 BuilderCameraDragArea::GetDeltaVector() const
{
    const Vector3 way = m_CurrentScreenTouchPosition - m_ReferenceAnchor->Position();
    // Depth is dropped before normalizing: (3, 4) becomes (0.6, 0.8).
    return Vector2{way.x, way.y}.Normalized();
}
}
