/*
 * Writes one colour to the own materials of its renderers late in each frame, except while the
 * game is paused.
 */
#include "ui/widgets/layout/ColorAnimation.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(ColorAnimation, m_Renderers, m_Color)

void ColorAnimation::OnLateFrame()
{
    if (PauseManager::IsPaused())
        return;
    for (const Ref<Renderer>& renderer : m_Renderers)
        if (const Ref<Material> material = renderer->OwnMaterial())
            material->SetColour(m_Color);
}
}
