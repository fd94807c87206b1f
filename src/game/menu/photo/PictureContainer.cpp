/*
 * Fits a textured quad to a frame and can cut out again the part that the frame shows. SetTexture
 * turns and scales the quad, then gives the texture to the renderer's own material. GetTexture
 * compares the world bounds of quad and frame to find the visible pixels and copies them. Both
 * measure with the collider that Init finds on the same object.
 */
#include "game/menu/photo/PictureContainer.h"

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "game/menu/photo/CameraCaptureMask.h"

namespace game
{
ENGINE_FIELDS(PictureContainer, m_BoundingBox, m_DisplayOnStart, m_CameraTextureMaterial, m_CameraCaptureMask, m_IsPortrait)

namespace
{
constexpr Vector3 ON_ITS_SIDE{0, 0, 90};

// Along one side of a picture: where the part begins that lies in the frame, and how many pixels it has.
std::pair<int, int> FindPart(float picture, float frame, int pixels)
{
    // A picture 4 wide with 800 pixels, in a frame 2 wide, has 200 pixels outside on each side, so
    // the part begins at 200 and has 400. A picture narrower than its frame gives a negative
    // beginning and too many pixels; the limits below then take it whole. The picture is assumed
    // to be centred on the frame.
    const float outside = (picture - frame) / 2 * float(pixels) / picture, inside = frame * float(pixels) / picture;
    return {int(std::max(outside, 0.0f)), int(std::min(inside, float(pixels)))};
}
}

void PictureContainer::OnStart()
{
    Init();
    if (!m_DisplayOnStart)
        Owner()->SetLocalScale({});
}

void PictureContainer::Init()
{
    // OnStart and SetTexture both call this, and whichever comes first does the work.
    if (std::exchange(m_IsInitialized, true))
        return;
    m_PictureContainerCollider = Get<BoxCollider>();
    if (!m_PictureContainerCollider || !m_BoundingBox)
        LogWarning(
            "PictureContainer : You should specify a bounding box and/or assign a collider to the sceneObject to ensure everything is "
            "scaled right");
}

void PictureContainer::SetTexture(Held<Texture> texture, bool fromCamera)
{
    // Turned before the fitting, which measures world bounds, and those change with the angle.
    Owner()->SetLocalAngles(m_IsPortrait ? ON_ITS_SIDE : Vector3());
    Init();
    if (m_BoundingBox && m_PictureContainerCollider)
        FitToFrame(*texture, fromCamera);
    const Ref<Renderer> renderer = Get<Renderer>();
    if (m_CameraTextureMaterial)
        renderer->SetSharedMaterial(m_CameraTextureMaterial);
    // Comes after the change of material, or the texture would be set on the one that is replaced.
    renderer->OwnMaterial()->SetTexture(std::move(texture));
    if (!fromCamera)
        Owner()->SetLocalAngles({});
}

void PictureContainer::FitToFrame(const Texture& texture, bool fromCamera)
{
    const Ref<SceneObject> quad = Owner();
    quad->SetPosition(m_BoundingBox->Owner()->Position());
    // Begins at a height of 1, so a texture of 640 by 480 gets a scale of about 1.33 by 1. One
    // factor for both sides then keeps that shape.
    quad->SetLocalScale({float(texture.Width()) / float(texture.Height()), 1, 1});
    Vector3 frame = m_BoundingBox->WorldBounds().Size();
    // It is measured lying on its side, and shown upright.
    if (m_IsPortrait && !fromCamera)
        std::swap(frame.x, frame.y);
    const Vector3 size = m_PictureContainerCollider->WorldBounds().Size();
    const float across = frame.x / size.x, up = frame.y / size.y;
    // For a quad of 1.33 by 1 in a frame of 2 by 2 the ratios are 1.5 and 2. The camera's picture
    // takes 2 and sticks out at the sides; a chosen one takes 1.5 and leaves room above and below.
    const float factor = fromCamera ? std::max(across, up) : std::min(across, up);
    const Vector3 scale = quad->LocalScale();
    quad->SetLocalScale({scale.x * factor, scale.y * factor, scale.z});
    // Tiling is worked out from a scale, which has to be final by now in case the mask sits on
    // this object.
    if (m_CameraCaptureMask)
        m_CameraCaptureMask->ApplyTiling();
}

Held<Texture> PictureContainer::GetTexture()
{
    // A texture must have been set before. Without a bounding box it is copied whole; with one,
    // the collider is needed as well.
    const Ref<Texture> shown = Get<Renderer>()->OwnMaterial()->GetTexture();
    std::pair<int, int> across{0, shown->Width()}, up{0, shown->Height()};
    if (m_BoundingBox)
    {
        const Vector3 picture = m_PictureContainerCollider->WorldBounds().Size(), frame = m_BoundingBox->WorldBounds().Size();
        across = FindPart(picture.x, frame.x, shown->Width());
        up = FindPart(picture.y, frame.y, shown->Height());
    }
    // A texture of its own, so what the caller gets doesn't change when the frame shows another
    // picture.
    const Held<Texture> part = Texture::Make(across.second, up.second, eTextureFormat::RGB);
    for (int y = 0; y < up.second; ++y)
        for (int x = 0; x < across.second; ++x)
            part->SetPixel(x, y, shown->Pixel(across.first + x, up.first + y));
    return part;
}
}
