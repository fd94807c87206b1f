/*
 * Sets a texture's tiling from the ratio of its object's width to its height and keeps the offset
 * as it was.
 */
#include "core/colour/RendererRatioToUV.h"

#include "engine/render/Renderer.h"

namespace game
{
ENGINE_FIELDS(RendererRatioToUV, m_TexturePropertyName, m_UseScaleInsteadOfBounds)

void RendererRatioToUV::ApplyTiling()
{
    const Ref<Renderer> renderer = Get<Renderer>();
    if (m_TexturePropertyName.empty() || !renderer || !renderer->SharedMaterial())
        return;
    const Vector3 size = m_UseScaleInsteadOfBounds ? Owner()->Scale() : renderer->WorldBounds().Size();
    // A size of 4 by 2 gives a tiling of 1 by 0.5. Depth plays no part.
    const Vector2 tiling = size.x > size.y ? Vector2{1, size.y / size.x} : Vector2{size.x / size.y, 1};
    const Ref<Material> material = renderer->OwnMaterial();
    material->SetTexturePart(m_TexturePropertyName, tiling, material->TextureOffset(m_TexturePropertyName));
}
}
