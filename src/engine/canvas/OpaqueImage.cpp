/*
 * Works out which rectangle of a camera's view an image covers completely. Hidden answers with
 * nothing if the image or a group above it lets something through, if it is turned, or if its edge
 * leaves no middle.
 */
#include "engine/canvas/OpaqueImage.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Camera.h"

namespace engine
{
ENGINE_FIELDS(OpaqueImage, m_Edge)

Ref<Camera> OpaqueImage::DrawnBy() const
{
    // The walk goes on to the root and each canvas on the way replaces the answer, so the topmost
    // one decides, even when that leaves no camera.
    Ref<Camera> camera;
    for (Ref<SceneObject> object = Owner(); object; object = object->Parent())
        if (const auto canvas = object->Get<Canvas>())
            camera = canvas->HasOwnCamera() && canvas->IsActiveAndEnabled() && canvas->WorldCamera()->Shows(object->Layer())
                         ? canvas->WorldCamera()
                         : Ref<Camera>();
    return camera;
}

std::optional<Rect> OpaqueImage::Hidden() const
{
    const auto image = Owner()->Get<Image>();
    if (!image || !image->IsActiveAndEnabled() || (image->GetColour() * image->Tint()).a < 1)
        return {};
    for (Ref<SceneObject> object = Owner(); object; object = object->Parent())
        if (const auto group = object->Get<CanvasGroup>(); group && group->Alpha() < 1)
            return {};
    const Ref<RectTransform> rect = image->GetRectTransform();
    const std::array<Vector3, 4> corners = rect->WorldCorners();
    const Ref<Camera> camera = DrawnBy();
    const Vector3 low = camera->WorldToViewport(corners[0]), side = camera->WorldToViewport(corners[1]),
                  high = camera->WorldToViewport(corners[2]);
    // A turned one has no such rectangle.
    if (std::abs(low.x - side.x) > 1e-4f || std::abs(high.y - side.y) > 1e-4f)
        return {};
    // The edge becomes a share of the size: 10 on a width of 200 is 0.05, which leaves 0.9 of the
    // width. From 0.5 on, nothing is left.
    const float width = high.x - low.x, height = high.y - low.y, edgeX = m_Edge / rect->Size().x, edgeY = m_Edge / rect->Size().y;
    if (width <= 0 || height <= 0 || edgeX >= 0.5f || edgeY >= 0.5f)
        return {};
    return Rect{low.x + width * edgeX, low.y + height * edgeY, width * (1 - 2 * edgeX), height * (1 - 2 * edgeY)};
}
}
