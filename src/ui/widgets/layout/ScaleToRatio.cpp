/*
 * Shortens one side of the object, once at the start, until z over x equals the picture's height
 * over width.
 */
#include "ui/widgets/layout/ScaleToRatio.h"

#include "engine/render/MeshRenderer.h"

namespace game
{
ENGINE_FIELDS(ScaleToRatio)

void ScaleToRatio::OnStart()
{
    const Ref<Renderer> renderer = Get<Renderer>();
    const Ref<Material> material = renderer ? renderer->SharedMaterial() : nullptr;
    const Ref<Texture> picture = material ? material->GetTexture() : nullptr;
    if (!picture)
        return;
    const float ratio = float(picture->Height()) / float(picture->Width());
    const Vector3 scale = Owner()->LocalScale();
    // A 200 by 100 picture turns 2 by 2 into 2 by 1. A side that is already the shorter one stays.
    if (ratio < 1 && scale.z >= scale.x)
        Owner()->SetLocalScale({scale.x, scale.y, scale.x * ratio});
    else if (ratio > 1 && scale.x >= scale.z)
        Owner()->SetLocalScale({scale.z / ratio, scale.y, scale.z});
}
}
