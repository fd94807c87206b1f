/*
 * Shows a bare texture as a sprite, one pixel to a unit.
 */
#include "ui/toolkit/PUIImage.h"

namespace game
{
ENGINE_FIELDS(PUIImage)

void PUIImage::SetTexture(Held<Texture> texture)
{
    if (texture)
        SetSprite({.m_Texture = texture, .m_PixelsPerUnit = 1});
}
}
