/*
 * Sets a shader and a main colour on start, and again in any late frame in which the renderer's
 * shared material differs from either.
 */
#include "core/colour/ShaderSwitcher.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/render/Renderer.h"

namespace game
{
ENGINE_FIELDS(ShaderSwitcher, m_OriginalShaderName, m_NewShaderName, m_MainColor)

void ShaderSwitcher::OnStart()
{
    m_Renderer = Get<Renderer>();
    SwitchShader();
}

void ShaderSwitcher::SwitchShader()
{
    ReplaceShader(Owner(), m_OriginalShaderName, m_NewShaderName);
    ChangeShaderMainColor(Owner(), m_MainColor);
}

void ShaderSwitcher::OnLateFrame()
{
    // Only the renderer found on start is watched; without one nothing is checked.
    const Ref<Material> material = m_Renderer ? m_Renderer->SharedMaterial() : nullptr;
    if (material && (material->ShaderName() != m_NewShaderName || material->GetColour() != m_MainColor))
        SwitchShader();
}
}
