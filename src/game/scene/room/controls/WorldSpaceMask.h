#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
// A picture that is seen only through a window, which may move over it.
class WorldSpaceMask : public Component
{
    ENGINE_CLASS(WorldSpaceMask, Component)

public:
    // The window's place, and its shape.
    virtual void SetMask(Ref<SceneObject> anchor, Ref<Texture> texture);
    Ref<SceneObject> MaskAnchor() const { return m_MaskAnchor; }
    void SetMaskAnchor(Ref<SceneObject> anchor) { m_MaskAnchor = anchor; }
    Ref<Texture> MaskTexture() const { return m_MaskTexture; }
    void SetMaskTexture(Ref<Texture> texture);

    // After the window has moved.
    static constexpr int LATE_ORDER = 50;

protected:
    void OnStart() override;
    void OnLateFrame() override { PlaceWindow(m_MaskAnchor ? m_MaskAnchor->LocalScale() : Vector3()); }

    // As many times as large as its picture.
    void PlaceWindow(Vector3 scale);

private:
    // The first on it or below when none is set.
    Ref<Renderer> m_Renderer;
    Ref<SceneObject> m_MaskAnchor;
    Held<Texture> m_MaskTexture;
    // Empty when the material has one that knows windows.
    std::string m_MaskShaderName = "Pembo Studios/World Space Mask";
};

// Its window grows with all that carries it.
class ARCoreLightWorldSpaceMask : public WorldSpaceMask
{
    ENGINE_CLASS(ARCoreLightWorldSpaceMask, WorldSpaceMask)

protected:
    void OnLateFrame() override { PlaceWindow(MaskAnchor() ? MaskAnchor()->Scale() : Vector3()); }
};
}
