#pragma once

#include "engine/base/Bounds.h"
#include "engine/base/Matrix.h"
#include "engine/base/Ray.h"
#include "engine/base/Rect.h"
#include "engine/render/Texture.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace engine
{
enum class eClear
{
    COLOUR,
    // Draws over what is there, however near that was.
    DEPTH,
    NOTHING,
};

// A component beside a camera that changes what it has drawn.
class IPictureEffect
{
public:
    virtual ~IPictureEffect() = default;
    // Whatever it leaves in `to`, usually by Screen::Copy, is the camera's picture then.
    virtual void OnPictureDrawn(Ref<Texture> from, Ref<Texture> to) = 0;
};

// A component beside a camera that draws what lies behind everything, such as the real room. The camera clears the depth only.
class IPictureGround
{
public:
    virtual ~IPictureGround() = default;
    virtual void OnPictureBegins(Ref<Texture> to) = 0;
};

// Of a picture of this size.
sPixelRect InPixels(Rect part, float width, float height);

// Looks along its object's z axis and draws what it sees on the screen, or into a texture.
//
// Screen points are in pixels of the game's screen, or of the texture, from the lower left; viewport points run from 0 to 1.
// The z of both is the distance along the line of sight.
class Camera : public Component
{
    ENGINE_CLASS(Camera, Component)

public:
    // The scene's main one: the first that is tagged "MainCamera" and switched on.
    static Ref<Camera> Main();
    // Those that are switched on, in the order in which they draw.
    static std::vector<Ref<Camera>> All();

    bool IsOrthographic() const { return m_IsOrthographic; }
    void SetOrthographic(bool isOrthographic) { m_IsOrthographic = isOrthographic; }
    // What an orthographic camera sees above its middle.
    float HalfHeight() const { return m_HalfHeight; }
    void SetHalfHeight(float height) { m_HalfHeight = height; }
    // From bottom to top, in degrees.
    float FieldOfView() const { return m_FieldOfView; }
    void SetFieldOfView(float degrees) { m_FieldOfView = degrees; }
    // Width by height: that of its part of the screen, unless it has been set.
    float Aspect() const;
    void SetAspect(float aspect) { m_Aspect = aspect; }
    float Near() const { return m_Near; }
    void SetNear(float distance) { m_Near = distance; }
    float Far() const { return m_Far; }
    void SetFar(float distance) { m_Far = distance; }

    Rect Viewport() const { return m_Viewport; }
    void SetViewport(Rect viewport) { m_Viewport = viewport; }
    sPixelRect PixelRect() const;

    // Cameras with a higher one draw later.
    float Depth() const { return m_Depth; }
    void SetDepth(float depth);
    eClear Clear() const { return m_Clear; }
    void SetClear(eClear clear) { m_Clear = clear; }
    Colour Background() const { return m_Background; }
    void SetBackground(Colour colour) { m_Background = colour; }
    // A bit for each layer that it shows.
    unsigned Mask() const { return m_Mask; }
    void SetMask(unsigned layers) { m_Mask = layers; }
    bool Shows(int layer) const { return m_Mask >> layer & 1; }
    // A place that it looks at through all that stands between. The last number tells how wide that opens.
    Vector4 Window() const { return m_Window; }
    void SetWindow(Vector4 window) { m_Window = window; }
    // None for the screen.
    Ref<Texture> Target() const { return m_Target; }
    void SetTarget(Held<Texture> target) { m_Target = std::move(target); }

    Vector3 WorldToViewport(Vector3 world) const;
    Vector3 ViewportToWorld(Vector3 viewport) const;
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ScreenToWorld(Vector3 screen) const;
    Vector3 ScreenToViewport(Vector3 screen) const;
    Vector3 ViewportToScreen(Vector3 viewport) const;
    Ray ScreenRay(Vector3 screen) const;

    // From the world into the camera's own space, with z forward. It follows the object, unless another has been set.
    Matrix View() const;
    void SetView(const Matrix& view) { m_View = view; }
    void ResetView() { m_View.reset(); }
    Matrix Projection() const;

    // All that are switched on.
    static void RenderAll();
    // Draws at once, also while it is switched off.
    void Render();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    bool m_IsOrthographic = false;
    float m_HalfHeight = 5, m_FieldOfView = 60, m_Aspect = 0, m_Near = 0.3f, m_Far = 1000, m_Depth = 0;
    Rect m_Viewport{0, 0, 1, 1};
    eClear m_Clear = eClear::COLOUR;
    Colour m_Background{0.2f, 0.3f, 0.5f, 0};
    LayerSet m_Mask;
    Vector4 m_Window;
    Held<Texture> m_Target;
    std::optional<Matrix> m_View;
    // What was drawn, for effects that change it. Kept while there are any: to make it anew takes longer than to fill it.
    Held<Texture> m_Drawn;
};
}
