#include "window/Sight.h"

#include "engine/canvas/RectTransform.h"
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
}

std::optional<Vector2> FindOnScreen(std::string_view path)
{
    const auto slash = path.find('/');
    Ref<SceneObject> object = World::Current().Find(path.substr(0, slash));
    if (object && slash != path.npos)
        object = object->Child(path.substr(slash + 1));
    if (!object || !object->IsActive())
        return {};

    const Vector3 middle = MiddleOf(*object);
    const std::vector<Ref<Camera>> cameras = Camera::All();
    for (std::size_t i = cameras.size(); i-- > 0;)
    {
        if (cameras[i]->Target() || !cameras[i]->Shows(object->Layer()))
            continue;
        const Vector3 place = cameras[i]->WorldToScreen(middle);
        if (place.z > 0 && place.x >= 0 && place.x <= float(Screen::Width()) && place.y >= 0 && place.y <= float(Screen::HEIGHT))
            return Vector2{place.x, place.y};
    }
    return {};
}
}
