#pragma once

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"

namespace game
{
// A picture of a box, of which only the middle may be stretched.
class BoxTextureAsset : public Asset
{
    ENGINE_CLASS(BoxTextureAsset, Asset)

public:
    // From the left and from below, where the middle begins and ends: shares of the picture.
    std::array<Vector2, 4> CalculatedUVs() const;

private:
    Ref<Texture> m_Texture;
    // Of the middle, in pixels.
    Vector2 m_CenterSize;
};

// A box of any size whose border stays as it is drawn.
class ExpandingBox : public Component
{
    ENGINE_CLASS(ExpandingBox, Component)

public:
    float Width() const { return m_Width; }
    void SetWidth(float width);
    float Height() const { return m_Height; }
    void SetHeight(float height);

protected:
    void OnCreate() override { SetMesh(); }
    void OnFrame() override;

private:
    void SetMesh();

    Ref<BoxTextureAsset> m_BoxTextureAsset;
    // Of the border.
    float m_EdgeWidth = 1;
    float m_Width = 10, m_Height = 10;
    // While an animation changes its size.
    bool m_AutoUpdate = false;

    Held<Mesh> m_Mesh;
};
}
