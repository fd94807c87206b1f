/*
 * Two effects that change a picture on a press and put it back on release or deselection, one by
 * its colour, the other by its sprite.
 */
#include "ui/toolkit/PressedButtonEffects.h"

namespace game
{
ENGINE_FIELDS(PressedButtonEffect, m_PUIImage, m_HighlightedColor)
ENGINE_FIELDS(PressedImageButtonEffect, m_Image, m_PressedImage)

void PressedButtonEffect::OnButtonPressed(Ref<IPUIButton>)
{
    if (!m_PUIImage || m_PUIImage->GetColour() != BLACK)
        return;
    // Doubles as the sign that a press has happened: it starts white, and until it is black
    // Restore does nothing.
    m_PreviousColor = BLACK;
    m_PUIImage->SetColour(m_HighlightedColor);
}

void PressedButtonEffect::Restore()
{
    if (m_PUIImage && m_PreviousColor == BLACK)
        m_PUIImage->SetColour(m_PreviousColor);
}

void PressedImageButtonEffect::OnCreate()
{
    Super::OnCreate();
    if (m_Image)
        m_OriginalSprite = m_Image->GetSprite();
}

void PressedImageButtonEffect::OnDestroy()
{
    Super::OnDestroy();
    m_PressedImage = {};
    m_OriginalSprite = {};
}

void PressedImageButtonEffect::Show(const sSprite& sprite)
{
    if (m_Image)
        m_Image->SetSprite(sprite);
}
}
