#pragma once

#include "engine/canvas/Clipper.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace engine
{
enum class eCanvasMode
{
    // Fills the picture of its camera, and moves with it.
    CAMERA,
    // Stands where its object is.
    WORLD,
};

class Mask;

// What a finger may touch on a canvas.
struct sCanvasHit
{
    Ref<Graphic> m_Graphic;
    Vector3 m_World;
};

// Shows the graphics on its object and below, in the order of the tree: later ones lie on earlier ones. A canvas below
// another one is a part of that. Its units are pixels of the game's screen, when a camera carries it.
class Canvas : public Renderer
{
    ENGINE_CLASS(Canvas, Renderer)

public:
    eCanvasMode Mode() const { return m_Mode; }
    void SetMode(eCanvasMode mode);
    // Without one, the main camera serves.
    Ref<Camera> WorldCamera() const { return m_Camera ? m_Camera : Camera::Main(); }
    bool HasOwnCamera() const { return bool(m_Camera); }
    void SetWorldCamera(Ref<Camera> camera);
    // Whether it takes touches at all.
    bool IsTouchable() const { return m_IsTouchable; }
    void SetTouchable(bool isTouchable) { m_IsTouchable = isTouchable; }

    // Where a point of the screen lies in the plane of a rectangle, in its own space. 0 without a canvas or a camera.
    static Vector2 ToLocal(Ref<RectTransform> rect, Vector2 screen);
    // What lies uppermost at this point of the screen.
    sCanvasHit Touch(Vector2 screen) const;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnPlaced() override { RectOf(Owner()); }
    void OnEnable() override;

private:
    // What groups and masks above say about a graphic.
    struct sSetting
    {
        float m_Alpha = 1;
        bool m_TakesTouches = true;
        std::vector<Clipper::sPlane> m_Planes;
        // Through whose picture it is seen.
        Ref<Mask> m_Mask;
        const sShape* m_MaskShape = nullptr;
    };
    void DrawObject(const SceneObject& object, sSetting setting, DrawList& list) const;
    void DrawGraphic(const Graphic& graphic, const sSetting& setting, DrawList& list) const;
    void TouchObject(const SceneObject& object, sSetting setting, const Ray& ray, sCanvasHit& hit) const;
    static void Enter(const SceneObject& object, sSetting& setting);
    static void AddPlanesOf(const SceneObject& object, sSetting& setting);
    bool IsOutermost() const;
    void FollowCamera();

    eCanvasMode m_Mode = eCanvasMode::WORLD;
    Ref<Camera> m_Camera;
    float m_PlaneDistance = 100;
    bool m_IsTouchable = true;
};
}
