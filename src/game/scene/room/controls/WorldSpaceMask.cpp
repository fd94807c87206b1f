/*
 * Gives a material the centre, turn and size of the window through which its picture is seen.
 * OnStart finds the renderer and sets shader and mask; after that each late frame places the
 * window anew, so it follows its anchor.
 */
#include "game/scene/room/controls/WorldSpaceMask.h"

namespace game
{
ENGINE_FIELDS(WorldSpaceMask, m_Renderer, m_MaskAnchor, m_MaskTexture, m_MaskShaderName)
ENGINE_FIELDS(ARCoreLightWorldSpaceMask)

// Sprites have their material by now.
void WorldSpaceMask::OnStart()
{
    if (!m_Renderer)
        m_Renderer = Owner()->GetBelow<Renderer>();
    if (m_Renderer && !m_MaskShaderName.empty())
        m_Renderer->OwnMaterial()->SetShader(m_MaskShaderName);
    SetMask(m_MaskAnchor, m_MaskTexture);
}

void WorldSpaceMask::SetMask(Ref<SceneObject> anchor, Ref<Texture> texture)
{
    m_MaskAnchor = anchor;
    SetMaskTexture(texture);
}

void WorldSpaceMask::SetMaskTexture(Ref<Texture> texture)
{
    if (!m_Renderer)
        return;
    m_MaskTexture = texture;
    m_Renderer->OwnMaterial()->SetTexture("_MaskTex", m_MaskTexture);
}

void WorldSpaceMask::PlaceWindow(Vector3 scale)
{
    // Without all three the material keeps its last window.
    if (!m_Renderer || !m_MaskAnchor || !m_MaskTexture)
        return;
    const Ref<Material> material = m_Renderer->OwnMaterial();
    const Vector3 centre = m_MaskAnchor->Position();
    material->SetVector("_MaskCenter", {centre.x, centre.y, centre.z, 0});
    // A mirrored picture sees it turn the other way.
    Quaternion rotation = m_MaskAnchor->Rotation();
    // Mirrored in x and y, the sign flips twice and the turn stays as it was.
    for (const float size : {Owner()->Scale().x, Owner()->Scale().y})
        if (size < 0)
            rotation.z = -rotation.z;
    material->SetMatrix("_MaskRotationMatrix", Matrix::Placed({}, rotation));
    // A texture 200 wide at scale 0.5 makes a window of 100.
    material->SetVector("_MaskSize", {scale.x * float(m_MaskTexture->Width()), scale.y * float(m_MaskTexture->Height()), 0, 0});
}
}
