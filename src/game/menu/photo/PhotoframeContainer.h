#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// The frame with a picture in it.
class PhotoframeContainer : public Component
{
    ENGINE_CLASS(PhotoframeContainer, Component)

public:
    // How wide a picture is; it keeps its shape.
    static constexpr float PHOTO_RENDERER_LOCAL_SCALE_X = 1024;

    void SetPhoto(Ref<Texture> photo);

private:
    Ref<MeshRenderer> m_PhotoHolder;
    // Of the same breadth on all sides.
    Ref<SceneObject> m_Border;
};
}
