#pragma once

#include "engine/Engine.h"

namespace engine
{
class BoxCollider;
class Material;
class Texture;
}

namespace game
{
class CameraCaptureMask;

// Shows a picture in a frame: one of the camera fills it, one that was chosen lies wholly inside.
class PictureContainer : public Component
{
    ENGINE_CLASS(PictureContainer, Component)

public:
    void SetTexture(Held<Texture> texture, bool fromCamera);
    // The part of the picture that lies in the frame.
    Held<Texture> GetTexture();
    // Once, by itself.
    void Init();

protected:
    void OnStart() override;

private:
    void FitToFrame(const Texture& texture, bool fromCamera);

    // The frame.
    Ref<BoxCollider> m_BoundingBox;
    // Without it nothing is seen before the first picture.
    bool m_DisplayOnStart = true;
    // For pictures, in place of what is shown without one.
    Held<Material> m_CameraTextureMaterial;
    Ref<CameraCaptureMask> m_CameraCaptureMask;
    // The screen stands upright, and the camera's pictures lie on their side.
    bool m_IsPortrait = false;

    Ref<BoxCollider> m_PictureContainerCollider;
    bool m_IsInitialized = false;
};
}
