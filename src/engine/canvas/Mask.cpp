/*
 * Gives out the materials that draw pictures and texts through a mask's texture; each is made when
 * first asked for and kept until the mask is destroyed.
 */
#include "engine/canvas/Mask.h"

namespace engine
{
ENGINE_FIELDS(RectMask)
ENGINE_FIELDS(Mask, m_ShowsGraphic)

Ref<Material> Mask::MaterialFor(bool isText, Ref<Texture> texture)
{
    Held<Material>& material = m_Materials[isText];
    if (!material)
        material = Material::Make(isText ? "Canvas/Masked Text" : "Canvas/Masked");
    if (material->GetTexture("_MaskTex") != texture)
        material->SetTexture("_MaskTex", texture);
    return material;
}

void Mask::OnDestroy()
{
    for (Held<Material>& material : m_Materials)
        material = {};
}
}
