#pragma once

#include "engine/canvas/CanvasBehaviour.h"
#include "engine/render/Material.h"

namespace engine
{
// Triangles in the plane of an object.
struct sShape
{
    std::vector<sVertex> m_Vertices;
    std::vector<std::uint32_t> m_Triangles;

    // With one colour and one part of a texture.
    void AddQuad(Rect place, Rect part, std::uint32_t colour);
};

// Something that is seen on a canvas, in its rectangle.
class Graphic : public CanvasBehaviour
{
    ENGINE_CLASS(Graphic, CanvasBehaviour)

public:
    Colour GetColour() const { return m_Colour; }
    void SetColour(Colour colour) { m_Colour = colour; }
    // None is the usual one for pictures, or texts.
    Ref<Material> GetMaterial() const { return m_Material; }
    void SetMaterial(Held<Material> material) { m_Material = std::move(material); }
    // Whether fingers touch it, or what lies below.
    bool TakesTouches() const { return m_TakesTouches; }
    void SetTakesTouches(bool takes) { m_TakesTouches = takes; }

    // A second colour, which the first is multiplied with. It changes over so many seconds, or at once.
    void FadeTo(Colour tint, float seconds, bool withAlpha = true);
    void FadeAlphaTo(float alpha, float seconds);
    Colour Tint() const;

    // Where it may be seen, in its own space.
    virtual Rect ShownRect() const { return GetRect(); }
    // For the canvas. The shape has the graphic's colour, which comes with its tint.
    virtual void Fill(sShape& shape, Colour colour) const = 0;
    virtual Ref<Texture> ShownTexture() const { return {}; }
    virtual bool IsText() const { return false; }

protected:
    void OnDestroy() override { m_Material = {}; }

private:
    Colour m_Colour = WHITE;
    Held<Material> m_Material;
    bool m_TakesTouches = true;

    Colour m_TintFrom = WHITE, m_TintTo = WHITE;
    double m_FadeStart = 0;
    float m_FadeTime = 0;
};
}
