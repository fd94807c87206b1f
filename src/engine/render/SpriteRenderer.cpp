/*
 * Turns a part of a texture into one flat rectangle of two triangles. The size in pixels, the
 * pixels per unit and the pivot give a box around the object's place, and both the bounds and the
 * drawing use that box. Flipping touches only the texture coordinates. A sprite without a texture
 * has empty bounds and draws nothing.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/render/DrawList.h"

namespace engine
{
ENGINE_FIELDS(SpriteRenderer, m_Sprite, m_Colour, m_IsFlippedX, m_IsFlippedY)

Vector2 sSprite::SizeInPixels() const
{
    if (m_Size.x > 0 || !m_Texture)
        return m_Size;
    return {float(m_Texture->Width()), float(m_Texture->Height())};
}

Bounds sSprite::Box() const
{
    // 200 x 100 pixels at 100 per unit, with the pivot in the middle, give a box from (-1, -0.5)
    // to (1, 0.5).
    const Vector2 size = SizeInPixels() / m_PixelsPerUnit, corner = -m_Pivot * size;
    return {{corner.x, corner.y, 0}, {corner.x + size.x, corner.y + size.y, 0}};
}

void SpriteRenderer::SetFlip(bool isFlippedX, bool isFlippedY)
{
    m_IsFlippedX = isFlippedX;
    m_IsFlippedY = isFlippedY;
}

Bounds SpriteRenderer::LocalBounds() const { return m_Sprite.m_Texture ? m_Sprite.Box() : Bounds(); }

void SpriteRenderer::Draw(DrawList& list)
{
    if (!m_Sprite.m_Texture)
        return;
    const Bounds box = m_Sprite.Box();
    const Vector2 whole{float(m_Sprite.m_Texture->Width()), float(m_Sprite.m_Texture->Height())};
    // Texture coordinates run from 0 to 1 over the whole texture: a 64 x 64 part at (64, 0) of a
    // 256 x 128 texture goes from (0.25, 0) to (0.5, 0.5).
    const Vector2 low = m_Sprite.m_Corner / whole, high = (m_Sprite.m_Corner + m_Sprite.SizeInPixels()) / whole;
    const std::uint32_t colour = ToVertexColour(m_Colour);
    sVertex corners[4];
    for (int i = 0; i < 4; ++i)
    {
        // The corners go round from the lower left by way of the upper left, so both triangles
        // share the diagonal from 0 to 2.
        const bool isRight = i >= 2, isTop = i == 1 || i == 2;
        corners[i] = {.m_Position = {isRight ? box.m_Max.x : box.m_Min.x, isTop ? box.m_Max.y : box.m_Min.y, 0},
                      .m_Normal = {0, 0, -1},
                      .m_Uv = {isRight != m_IsFlippedX ? high.x : low.x, isTop != m_IsFlippedY ? high.y : low.y},
                      .m_Colour = colour};
    }
    constexpr std::uint32_t TRIANGLES[] = {0, 1, 2, 0, 2, 3};
    // What the material has been given, such as a film, takes the place of the sprite's own.
    const Ref<Texture> given = SharedMaterial() ? SharedMaterial()->GetTexture() : Ref<Texture>();
    list.Add(*this, corners, TRIANGLES, SharedMaterial(), given ? given : Ref<Texture>(m_Sprite.m_Texture));
}

void SpriteRenderer::OnCreate()
{
    if (!SharedMaterial())
        SetSharedMaterial(Material::Plain());
}

void SpriteRenderer::OnDestroy()
{
    Super::OnDestroy();
    m_Sprite = {};
}
}
