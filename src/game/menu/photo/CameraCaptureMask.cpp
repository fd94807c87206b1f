/*
 * Repeats a material's texture according to the scale of its object, so the pattern keeps its size
 * when the object grows.
 */
#include "game/menu/photo/CameraCaptureMask.h"

#include "engine/render/Renderer.h"

namespace game
{
ENGINE_FIELDS(CameraCaptureMask, m_TexturePropertyName, m_ImageWidth, m_ImageHeight)

void CameraCaptureMask::ApplyTiling()
{
    const Ref<Material> material = m_TexturePropertyName.empty() ? Ref<Material>() : Get<Renderer>()->OwnMaterial();
    if (!material)
        return;
    // At a scale of 3 and an image width of 1 the pattern repeats 3 times and is shifted by -1,
    // which keeps it centred.
    const Vector2 times{Owner()->LocalScale().x / m_ImageWidth, Owner()->LocalScale().y / m_ImageHeight};
    // From the middle.
    material->SetTexturePart(m_TexturePropertyName, times, (times - Vector2{1, 1}) * -0.5f);
}
}
