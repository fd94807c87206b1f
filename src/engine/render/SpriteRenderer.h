#pragma once

#include "engine/render/Renderer.h"

namespace engine
{
// What keeps its size when a picture is stretched, in pixels from each edge.
struct sFrame
{
    float m_Left = 0, m_Right = 0, m_Top = 0, m_Bottom = 0;
    ENGINE_RECORD(m_Left, m_Right, m_Top, m_Bottom)

    constexpr bool operator==(const sFrame&) const = default;
};

// A part of a texture as a flat picture.
struct sSprite
{
    Held<Texture> m_Texture;
    // In pixels from the lower left. No size means the whole texture.
    Vector2 m_Corner, m_Size;
    // What lies at the object's place, from 0 to 1 over the part.
    Vector2 m_Pivot{0.5f, 0.5f};
    float m_PixelsPerUnit = 100;
    // Counts on canvases.
    sFrame m_Frame{};
    ENGINE_RECORD(m_Texture, m_Corner, m_Size, m_Pivot, m_PixelsPerUnit, m_Frame)

    Vector2 SizeInPixels() const;
    // In the object's units, around the pivot.
    Bounds Box() const;
};

// Shows a sprite in the plane of its object.
class SpriteRenderer : public Renderer
{
    ENGINE_CLASS(SpriteRenderer, Renderer)

public:
    const sSprite& Sprite() const { return m_Sprite; }
    void SetSprite(sSprite sprite) { m_Sprite = std::move(sprite); }
    Colour GetColour() const { return m_Colour; }
    void SetColour(Colour colour) { m_Colour = colour; }
    // Mirrored to the left and right, or upside down.
    void SetFlip(bool isFlippedX, bool isFlippedY);

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    sSprite m_Sprite;
    Colour m_Colour = WHITE;
    bool m_IsFlippedX = false, m_IsFlippedY = false;
};
}
