/*
 * Walks the object tree below a canvas, either to draw its graphics or to find the one that a
 * screen point hits. Both walks go in the same order and pass an sSetting by value, so what a
 * group or mask adds holds for its own branch and not for its siblings. Only the outermost working
 * canvas starts a walk, and nested ones are covered by it. In camera mode the canvas is first
 * placed and sized so that one local unit covers one pixel of the camera's picture.
 */
#include "engine/canvas/Canvas.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Text.h"
#include "engine/render/DrawList.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(Canvas, m_Mode, m_Camera, m_PlaneDistance, m_IsTouchable)

namespace
{
// A disabled component counts as absent, so switching off a mask or group ends its effect but
// leaves its children.
template <class T>
Ref<T> FindWorking(const SceneObject& object)
{
    const Ref<T> found = object.Get<T>();
    return found && found->IsEnabled() ? found : nullptr;
}

// Most rows of a long list are.
bool IsCutOff(const Graphic& graphic, std::span<const Clipper::sPlane> planes)
{
    // The test below would say the same without planes; leaving here saves transforming four
    // corners.
    if (planes.empty())
        return false;
    const Vector2 min = graphic.ShownRect().Min(), max = graphic.ShownRect().Max();
    const SceneObject& object = *graphic.Owner();
    const Vector3 corners[] = {object.ToWorld({min.x, min.y, 0}), object.ToWorld({min.x, max.y, 0}), object.ToWorld({max.x, max.y, 0}),
                               object.ToWorld({max.x, min.y, 0})};
    // It is surely hidden only when one single plane has all four corners on or behind it. A
    // graphic that lies past a corner of the mask, with no plane excluding it whole, still counts
    // as visible and is left to Clipper::Cut.
    return std::any_of(
        planes.begin(), planes.end(), [&](const Clipper::sPlane& plane)
        { return std::all_of(std::begin(corners), std::end(corners), [&](Vector3 corner) { return plane.Side(corner) <= 0; }); });
}

sShape ToWorld(const Graphic& graphic, Colour colour)
{
    sShape shape;
    graphic.Fill(shape, colour);
    const SceneObject::sPlacement& placement = graphic.Owner()->Placement();
    // One normal serves the whole flat shape. It is turned by the rotation alone, so the scale
    // does not change its length.
    const Vector3 normal = placement.m_Rotation * Vector3{0, 0, -1};
    for (sVertex& vertex : shape.m_Vertices)
    {
        // The local z is dropped. With an origin of {10, 0, 0} and m_X of {2, 0, 0}, a local x of
        // 3 ends up at 16.
        vertex.m_Position = placement.m_Origin + placement.m_X * vertex.m_Position.x + placement.m_Y * vertex.m_Position.y;
        vertex.m_Normal = normal;
    }
    return shape;
}
}

void Canvas::OnEnable()
{
    Super::OnEnable();
    // Placed at once, so that its size is right even before the first Draw.
    FollowCamera();
}

void Canvas::SetMode(eCanvasMode mode)
{
    m_Mode = mode;
    FollowCamera();
}

void Canvas::SetWorldCamera(Ref<Camera> camera)
{
    m_Camera = camera;
    FollowCamera();
}

bool Canvas::IsOutermost() const
{
    // The search starts at the parent, so the canvas does not find itself. A disabled canvas above
    // is passed over, and then this one draws for itself.
    for (Ref<SceneObject> above = Owner()->Parent(); above; above = above->Parent())
        if (FindWorking<Canvas>(*above))
            return false;
    return true;
}

// Fits the canvas to the camera's picture at m_PlaneDistance. In world mode, without a camera or
// below another canvas, the object keeps the placement it has.
void Canvas::FollowCamera()
{
    const Ref<Camera> camera = WorldCamera();
    if (m_Mode != eCanvasMode::CAMERA || !camera || !IsOutermost())
        return;
    const Vector3 low = camera->ViewportToWorld({0, 0, m_PlaneDistance}), high = camera->ViewportToWorld({1, 1, m_PlaneDistance});
    const Vector3 middle = (low + high) * 0.5f;
    const sPixelRect pixels = camera->PixelRect();
    // The size of a pixel in the world is the diagonal of the picture there over its diagonal in
    // pixels. Corners 20 apart and a picture of 800 by 600, whose diagonal is 1000, give 0.02.
    const float unit = Vector3::Distance(low, high) / Vector2{float(pixels.m_Width), float(pixels.m_Height)}.Length();
    Owner()->SetPosition(middle);
    Owner()->SetRotation(camera->Owner()->Rotation());
    Owner()->SetScale({unit, unit, unit});
    const Ref<RectTransform> rect = RectOf(Owner());
    // With the pivot in the middle, the rectangle spreads evenly about the position set above and
    // so covers the picture.
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSize({float(pixels.m_Width), float(pixels.m_Height)});
}

Bounds Canvas::LocalBounds() const
{
    const Rect rect = RectOf(Owner())->GetRect();
    return {{rect.x, rect.y, 0}, {rect.x + rect.width, rect.y + rect.height, 0}};
}

// Settings

void Canvas::Enter(const SceneObject& object, sSetting& setting)
{
    const Ref<CanvasGroup> group = FindWorking<CanvasGroup>(object);
    if (!group)
        return;
    // Wipes what the groups above have gathered before this one adds its own: 0.5 above and 0.8
    // here give 0.8 instead of 0.4. Planes and masks stay in force.
    if (group->IgnoresParentGroups())
        setting.m_Alpha = 1, setting.m_TakesTouches = true;
    setting.m_Alpha *= group->Alpha();
    setting.m_TakesTouches &= group->BlocksRaycasts();
}

void Canvas::AddPlanesOf(const SceneObject& object, sSetting& setting)
{
    // An object without a rectangle adds no planes, so its branch is not cut by it.
    if (const Ref<RectTransform> rect = object.Get<RectTransform>())
        Clipper::AddPlanes(rect->WorldCorners(), setting.m_Planes);
}

// Drawing

void Canvas::Draw(DrawList& list)
{
    if (m_Mode == eCanvasMode::CAMERA)
    {
        // A list of another camera is left alone. A world canvas has no such tie and draws to
        // whichever list it is given.
        if (const Ref<Camera> camera = WorldCamera(); !camera || &*camera != &list.GetCamera())
            return;
        // The camera may have moved or its picture changed size since the last time, and the
        // vertices below are computed from this placement.
        FollowCamera();
    }
    if (IsOutermost())
        DrawObject(*Owner(), {}, list);
}

void Canvas::DrawObject(const SceneObject& object, sSetting setting, DrawList& list) const
{
    if (!object.IsActive())
        return;
    Enter(object, setting);
    const Ref<Graphic> graphic = FindWorking<Graphic>(object);
    const Ref<Mask> mask = FindWorking<Mask>(object);
    // Its own graphic is drawn before its mask enters the setting, so a mask cuts its children and
    // not itself.
    if (graphic && (!mask || mask->ShowsGraphic()))
        DrawGraphic(*graphic, setting, list);

    // Declared out here because setting.m_MaskShape points to it until the last child is drawn.
    sShape maskShape;
    if (FindWorking<RectMask>(object) || mask)
        AddPlanesOf(object, setting);
    // Without a texture only the planes cut. An inner mask replaces the picture of an outer one,
    // while the planes of both stay.
    if (mask && graphic && graphic->ShownTexture())
    {
        maskShape = ToWorld(*graphic, WHITE);
        setting.m_Mask = mask;
        setting.m_MaskShape = &maskShape;
    }
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        DrawObject(*object.Child(i), setting, list);
}

void Canvas::DrawGraphic(const Graphic& graphic, const sSetting& setting, DrawList& list) const
{
    Colour colour = graphic.GetColour() * graphic.Tint();
    colour.a *= setting.m_Alpha;
    // Nothing of it would be seen, so no shape is built.
    if (colour.a <= 0)
        return;
    // Four corners are tested before the whole shape is filled and cut.
    if (IsCutOff(graphic, setting.m_Planes))
        return;
    sShape shape = ToWorld(graphic, colour);
    if (!setting.m_Planes.empty())
        shape = Clipper::Cut(shape, setting.m_Planes);
    Ref<Material> material = graphic.GetMaterial();
    Ref<Texture> texture = graphic.ShownTexture();
    if (setting.m_Mask && !shape.m_Triangles.empty())
    {
        shape = Clipper::Cover(shape, *setting.m_MaskShape);
        // A material of the graphic's own is kept. The mask's graphic needs no test here, since
        // DrawObject sets m_Mask only where there is one with a texture.
        if (!material)
            material = setting.m_Mask->MaterialFor(graphic.IsText(), setting.m_Mask->Get<Graphic>()->ShownTexture());
    }
    if (!material)
        material = graphic.IsText() ? TextMesh::PlainMaterial() : Material::Plain();
    // White serves only when neither the graphic nor its material has a texture.
    if (!texture && !material->GetTexture())
        texture = Texture::White();
    list.AddSheet(*this, shape.m_Vertices, shape.m_Triangles, material, texture);
}

// Touching

namespace
{
// Where the ray meets the plane of an object. None when it runs along it, or away from it.
std::optional<Vector3> Meet(const Ray& ray, const SceneObject& object)
{
    const Vector3 front = object.Forward();
    // The plane goes through the object's position with front as its normal. A ray from z = 0
    // along {0, 0, 1} to an object at z = 5 that faces along z gives 5 / 1 = 5.
    const float distance = Vector3::Dot(object.Position() - ray.m_Origin, front) / Vector3::Dot(ray.m_Direction, front);
    // A ray along the plane divides by zero, and the infinity or NaN that follows fails these
    // comparisons.
    return distance >= 0 && distance < INFINITY ? std::optional(ray.At(distance)) : std::nullopt;
}
}

Vector2 Canvas::ToLocal(Ref<RectTransform> rect, Vector2 screen)
{
    const Ref<Canvas> canvas = rect->Owner()->GetAbove<Canvas>();
    const Ref<Camera> camera = canvas ? canvas->WorldCamera() : nullptr;
    // The plane is that of the rectangle itself, which may be tilted against its canvas.
    const auto world = camera ? Meet(camera->ScreenRay({screen.x, screen.y, 0}), *rect->Owner()) : std::nullopt;
    const Vector3 local = world ? rect->Owner()->ToLocal(*world) : Vector3();
    return {local.x, local.y};
}

sCanvasHit Canvas::Touch(Vector2 screen) const
{
    sCanvasHit hit;
    const Ref<Camera> camera = WorldCamera();
    // A nested canvas reports no hit, because the outermost one finds what is on it.
    if (camera && camera->IsActiveAndEnabled() && camera->Shows(Owner()->Layer()) && IsOutermost())
        TouchObject(*Owner(), {}, camera->ScreenRay({screen.x, screen.y, 0}), hit);
    return hit;
}

void Canvas::TouchObject(const SceneObject& object, sSetting setting, const Ray& ray, sCanvasHit& hit) const
{
    const Ref<Canvas> canvas = object.Get<Canvas>();
    // A canvas that takes no touches shuts off its whole branch.
    if (!object.IsActive() || (canvas && !canvas->IsTouchable()))
        return;
    Enter(object, setting);
    const Ref<RectTransform> rect = object.Get<RectTransform>();
    std::optional<Vector3> touched = rect ? Meet(ray, object) : std::nullopt;
    if (touched)
        if (const Vector3 local = object.ToLocal(*touched); !rect->GetRect().Contains({local.x, local.y}))
            touched.reset();

    const Ref<Graphic> graphic = FindWorking<Graphic>(object);
    // Overwrites an earlier hit, so the last one in drawing order remains at the end.
    if (touched && graphic && graphic->TakesTouches() && setting.m_TakesTouches)
        hit = {graphic, *touched};
    // What a mask hides cannot be touched either. Without a mask the search goes on, since
    // children may reach beyond the rectangle of their parent.
    if (!touched && (FindWorking<RectMask>(object) || FindWorking<Mask>(object)))
        return;
    // What is drawn later lies above.
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        TouchObject(*object.Child(i), setting, ray, hit);
}
}
