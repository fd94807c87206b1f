/*
 * Keeps the switched-on cameras sorted by depth, turns points between world, viewport and screen,
 * and draws. World points pass through View and Projection to the viewport, and through PixelRect
 * to the screen; the way back undoes these in turn, with z kept as the distance along the line of
 * sight throughout. Render lets the grounds draw first, then the Painter, then the effects.
 */
#include "engine/render/Camera.h"

#include "engine/base/Reused.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/scene/Parts.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(Camera, m_IsOrthographic, m_HalfHeight, m_FieldOfView, m_Aspect, m_Near, m_Far, m_Depth, m_Viewport, m_Clear, m_Background,
              m_Mask, m_Target)

// The first one sees to it that each frame is drawn.
struct sCameras
{
    sCameras() { World::Current().At(ePhase::DRAW, Screen::DrawFrame); }
    void Add(Ref<Camera> camera)
    {
        const auto isBefore = [](const Ref<Camera>& a, const Ref<Camera>& b) { return a->Depth() < b->Depth(); };
        // Behind those of equal depth, so that among equals the one added last draws last.
        m_All.insert(std::upper_bound(m_All.begin(), m_All.end(), camera, isBefore), camera);
    }

    // In the order in which they draw.
    std::vector<Ref<Camera>> m_All;
};

namespace
{
PerRun<sCameras> s_Cameras;
}

Ref<Camera> Camera::Main()
{
    for (const Ref<Camera>& camera : s_Cameras->m_All)
        if (camera->Owner()->Tag() == "MainCamera")
            return camera;
    return {};
}

std::vector<Ref<Camera>> Camera::All() { return s_Cameras->m_All; }

void Camera::SetDepth(float depth)
{
    m_Depth = depth;
    // One that is switched off is not in the list and must not get in by this; it finds its place
    // when it is switched on. The others are taken out and put back to keep the list sorted.
    if (std::erase(s_Cameras->m_All, Ref(this)))
        s_Cameras->Add(this);
}

void Camera::OnEnable() { s_Cameras->Add(this); }
void Camera::OnDisable()
{
    std::erase(s_Cameras->m_All, Ref<Camera>(this));
    m_Drawn = {};
}
void Camera::OnDestroy() { m_Target = m_Drawn = {}; }

float Camera::Aspect() const
{
    if (m_Aspect > 0)
        return m_Aspect;
    const sPixelRect pixels = PixelRect();
    // A part without height gives 1 instead of a division by 0.
    return pixels.m_Height > 0 ? float(pixels.m_Width) / float(pixels.m_Height) : 1;
}

sPixelRect Camera::PixelRect() const
{
    const float width = float(m_Target ? m_Target->Width() : Screen::Width()),
                height = float(m_Target ? m_Target->Height() : Screen::HEIGHT);
    return InPixels(m_Viewport, width, height);
}

sPixelRect InPixels(Rect part, float width, float height)
{
    // Edges are rounded, not sizes, so that neighbours meet.
    const auto edge = [](float place, float size) { return int(std::lround(std::clamp(place, 0.0f, 1.0f) * size)); };
    // Two halves of a width of 101 share the edge 50.5, rounded to 51: the left one is 51 wide and
    // the right one 50, with no gap between.
    const int left = edge(part.x, width), low = edge(part.y, height);
    return {left, low, edge(part.x + part.width, width) - left, edge(part.y + part.height, height) - low};
}

Matrix Camera::View() const
{
    // Without the object's scale, which would squeeze the picture.
    return m_View ? *m_View : Matrix::Placed(Owner()->Position(), Owner()->Rotation()).Inverse();
}

Matrix Camera::Projection() const
{
    return m_IsOrthographic ? Matrix::Orthographic(m_HalfHeight, Aspect(), m_Near, m_Far)
                            : Matrix::Perspective(m_FieldOfView, Aspect(), m_Near, m_Far);
}

Vector3 Camera::WorldToViewport(Vector3 world) const
{
    const Vector3 seen = View().Point(world);
    const Vector3 p = Projection().Point(seen);
    // The z comes from the view, not from the projection, since ViewportToWorld needs the real
    // distance to find the way back.
    return {(p.x + 1) / 2, (p.y + 1) / 2, seen.z};
}

Vector3 Camera::ViewportToWorld(Vector3 viewport) const
{
    const Matrix projection = Projection();
    // Sideways by as much as the projection squeezes at this distance. No inverse is needed, and the distance may be 0.
    const float squeeze = m_IsOrthographic ? 1 : viewport.z;
    // In perspective, viewport x 0.75 at distance 10 with a projection factor of 2 gives 0.5 * 10
    // / 2 = 2.5 to the side.
    return View().Inverse().Point(
        {(viewport.x * 2 - 1) * squeeze / projection.m_X.x, (viewport.y * 2 - 1) * squeeze / projection.m_Y.y, viewport.z});
}

Vector3 Camera::ViewportToScreen(Vector3 viewport) const
{
    const sPixelRect pixels = PixelRect();
    return {float(pixels.m_X) + viewport.x * float(pixels.m_Width), float(pixels.m_Y) + viewport.y * float(pixels.m_Height), viewport.z};
}

Vector3 Camera::ScreenToViewport(Vector3 screen) const
{
    const sPixelRect pixels = PixelRect();
    return {(screen.x - float(pixels.m_X)) / float(pixels.m_Width), (screen.y - float(pixels.m_Y)) / float(pixels.m_Height), screen.z};
}

Vector3 Camera::WorldToScreen(Vector3 world) const { return ViewportToScreen(WorldToViewport(world)); }
Vector3 Camera::ScreenToWorld(Vector3 screen) const { return ViewportToWorld(ScreenToViewport(screen)); }

Ray Camera::ScreenRay(Vector3 screen) const
{
    // Distances along this ray count from the near plane, not from the camera.
    const Vector3 start = ScreenToWorld({screen.x, screen.y, m_Near});
    return {start, (ScreenToWorld({screen.x, screen.y, m_Near + 1}) - start).Normalized()};
}

void Camera::RenderAll()
{
    // A copy, since what belongs to a picture may switch others on or off.
    static std::vector<Ref<Camera>> s_Rendered;
    Reused cameras(s_Rendered);
    *cameras = s_Cameras->m_All;
    // The copy may hold one that has been destroyed meanwhile, which is passed over. One that was
    // only switched off is still drawn this time.
    for (const Ref<Camera>& camera : *cameras)
        if (camera)
            camera->Render();
}

void Camera::Render()
{
    const Ref<Texture> drawn = m_Target ? Ref<Texture>(m_Target) : Screen::Picture();
    if (drawn->TargetOnCard())
        Owner()->ForEach<IPictureGround>([&](IPictureGround& ground) { ground.OnPictureBegins(drawn); });
    Painter::Paint(*this);
    const auto change = [&](IPictureEffect& effect)
    {
        if (!m_Drawn || m_Drawn->Width() != drawn->Width() || m_Drawn->Height() != drawn->Height())
            m_Drawn = Texture::MakeTarget(drawn->Width(), drawn->Height(), 1);
        // An effect cannot read the picture that it writes, so it gets a copy. It is taken anew
        // for each effect, so that the second one builds on what the first has left.
        Screen::Copy(drawn, m_Drawn);
        effect.OnPictureDrawn(m_Drawn, drawn);
    };
    // Without a target on the card no effect is called. The copy is then let go, as it is when
    // CallParts answers no.
    if (!drawn->TargetOnCard() || !CallParts<IPictureEffect>(*Owner(), "OnPictureDrawn", change))
        m_Drawn = {};
}
}
