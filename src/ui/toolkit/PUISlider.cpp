/*
 * Replaces a slider's pictures; a missing image or a sprite without texture is ignored.
 */
#include "ui/toolkit/PUISlider.h"

namespace game
{
ENGINE_FIELDS(PUISlider, m_Background, m_Handle, m_Fill)
ENGINE_FIELDS(PUISliderHandle)

void PUISlider::SetImage(Ref<Image> image, const sSprite& sprite)
{
    if (image && sprite.m_Texture)
        image->SetSprite(sprite);
}
}
