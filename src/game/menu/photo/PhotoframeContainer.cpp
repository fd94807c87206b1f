/*
 * Puts a photo into a holder of fixed width and sizes the border to match.
 */
#include "game/menu/photo/PhotoframeContainer.h"

namespace game
{
ENGINE_FIELDS(PhotoframeContainer, m_PhotoHolder, m_Border)

void PhotoframeContainer::SetPhoto(Ref<Texture> photo)
{
    m_PhotoHolder->OwnMaterial()->SetTexture(photo);
    // A photo of 640 by 480 is shown at 1024 by 768, with a border of 1084 by 828. The width must
    // not be 0.
    const float height = PHOTO_RENDERER_LOCAL_SCALE_X * float(photo->Height()) / float(photo->Width());
    m_PhotoHolder->Owner()->SetLocalScale({PHOTO_RENDERER_LOCAL_SCALE_X, height, 1});
    constexpr float EDGES = 60;
    m_Border->SetLocalScale({PHOTO_RENDERER_LOCAL_SCALE_X + EDGES, height + EDGES, 1});
}
}
