#include "window/Sight.h"

#include "engine/canvas/Canvas.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"

namespace engine
{
namespace
{
// Of what a finger would touch, else of what is seen.
Vector3 MiddleOf(const SceneObject& object)
{
    if (const auto rect = object.Get<RectTransform>())
    {
        const auto corners = rect->WorldCorners();
        return (corners[0] + corners[2]) * 0.5f;
    }
    if (const auto collider = object.Get<Collider>(); collider && !collider->WorldBounds().IsEmpty())
        return collider->WorldBounds().Centre();
    const auto renderer = object.GetBelow<Renderer>();
    return renderer ? renderer->WorldBounds().Centre() : object.Position();
}

// A canvas that lies before a camera is touched through that one only. None for everything else.
Ref<Camera> CanvasCameraOf(const SceneObject& object)
{
    for (Ref<Canvas> canvas = object.GetAbove<Canvas>(); canvas;)
    {
        if (canvas->Mode() == eCanvasMode::CAMERA)
            return canvas->WorldCamera();
        const Ref<SceneObject> above = canvas->Owner()->Parent();
        canvas = above ? above->GetAbove<Canvas>() : nullptr;
    }
    return {};
}

// Where a camera shows it, from the uppermost on, with the number of that camera.
std::optional<std::pair<std::size_t, Vector2>> FindPlace(const SceneObject& object, const std::vector<Ref<Camera>>& cameras)
{
    const Vector3 middle = MiddleOf(object);
    const Ref<Camera> only = CanvasCameraOf(object);
    for (std::size_t i = cameras.size(); i-- > 0;)
    {
        // What is on a canvas has the canvas's layer.
        const bool isShown = only ? cameras[i] == only : cameras[i]->Shows(object.Layer());
        if (!isShown || cameras[i]->Target())
            continue;
        const Vector3 place = cameras[i]->WorldToScreen(middle);
        if (place.z > 0 && place.x >= 0 && place.x <= float(Screen::Width()) && place.y >= 0 && place.y <= float(Screen::HEIGHT))
            return std::pair(i, Vector2{place.x, place.y});
    }
    return {};
}

void AddNamed(Ref<SceneObject> object, std::string_view name, std::vector<Ref<SceneObject>>& found)
{
    if (!object->IsActive())
        return;
    if (object->Name() == name)
        found.push_back(object);
    for (std::size_t i = 0; i < object->ChildCount(); ++i)
        AddNamed(object->Child(i), name, found);
}
}

std::optional<Vector2> FindOnScreen(std::string_view path)
{
    const auto slash = path.find('/');
    std::vector<Ref<SceneObject>> named;
    std::vector<Ref<Scene>> scenes = World::Current().Scenes();
    scenes.insert(scenes.begin(), World::Current().KeptScene());
    for (const Ref<Scene>& scene : scenes)
        for (const Ref<SceneObject>& root : scene->Roots())
            AddNamed(root, path.substr(0, slash), named);

    // Cards have buttons of the same names as the screens below them, and lie above.
    const std::vector<Ref<Camera>> cameras = Camera::All();
    std::optional<std::pair<std::size_t, Vector2>> highest;
    for (const Ref<SceneObject>& one : named)
    {
        const Ref<SceneObject> object = slash == path.npos ? one : one->Child(path.substr(slash + 1));
        if (!object || !object->IsActive())
            continue;
        if (const auto place = FindPlace(*object, cameras); place && (!highest || place->first >= highest->first))
            highest = place;
    }
    return highest ? std::optional(highest->second) : std::nullopt;
}
}
