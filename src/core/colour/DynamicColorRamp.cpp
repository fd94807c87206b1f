/*
 * Gives a renderer a copy of its material with the ramp's texture in it, and puts the source
 * material back when disabled.
 */
#include "core/colour/DynamicColorRamp.h"

namespace game
{
ENGINE_FIELDS(DynamicColorRamp, m_Resource, m_TexturePropertyName, m_Renderer)

void DynamicColorRamp::OnCreate()
{
    if (!m_Renderer)
        m_Renderer = Get<Renderer>();
    UpdateMaterial();
}

void DynamicColorRamp::UpdateMaterial()
{
    if (!IsEnabled() || !m_Renderer || m_TexturePropertyName.empty())
        return;
    // Copies only once; later calls just set the texture again.
    if (!m_NewMaterial)
    {
        m_SourceMaterial = m_Renderer->SharedMaterial();
        if (!m_SourceMaterial)
            return;
        m_NewMaterial = m_SourceMaterial->Copy();
        m_Renderer->SetSharedMaterial(m_NewMaterial);
    }
    if (m_NewMaterial->Has(m_TexturePropertyName))
        m_NewMaterial->SetTexture(m_TexturePropertyName, m_Resource ? m_Resource->GetTexture() : Ref<Texture>());
}

void DynamicColorRamp::OnDisable()
{
    if (!m_Renderer || !m_SourceMaterial)
        return;
    m_Renderer->SetSharedMaterial(m_SourceMaterial);
    // With both empty, the next update copies whatever material the renderer has by then.
    m_NewMaterial = m_SourceMaterial = {};
}
}
