/*
 * Stretches a line of two points to the width of a text, centred on 0, and does so again when the
 * rectangle changes.
 */
#include "ui/toolkit/UnderlineResizer.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(UnderlineResizer, m_Text, m_UnderlineRenderer)

void UnderlineResizer::Resize()
{
    if (!m_Text || !m_UnderlineRenderer)
        return;
    const float half = GetWidth() / 2;
    m_UnderlineRenderer->SetPoints({{-half, 5, -1}, {half, 5, -1}});
}

// As if all stood in one line.
float UnderlineResizer::GetWidth() const
{
    constexpr float OVERHANG = 1.15f;
    sFontData font = m_Text->FontData();
    font.m_IsBestFit = false;
    float measured = 0;
    for (const TextLayout::sCharacter& character : TextLayout(m_Text->GetText(), font.In({INFINITY, INFINITY})).Characters())
        measured += character.m_Width;
    // A text 100 wide gets a line of 115, but only 110 if its rectangle is 110 wide.
    return std::min(m_Text->GetRect().width, measured * OVERHANG);
}
}
