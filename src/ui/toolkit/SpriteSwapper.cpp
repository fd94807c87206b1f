/*
 * Steps an index through a list of sprites and shows the one it lands on.
 */
#include "ui/toolkit/SpriteSwapper.h"

namespace game
{
ENGINE_FIELDS(SpriteSwapper, m_Image, m_Sprites)

void SpriteSwapper::Move(int steps)
{
    if (m_Sprites.empty())
        return;
    // With 3 sprites, a step back from 0 leads to 2.
    m_Index = Modulo(m_Index + steps, int(m_Sprites.size()));
    UpdateImage();
}

void SpriteSwapper::UpdateImage()
{
    if (m_Image && std::size_t(m_Index) < m_Sprites.size() && m_Sprites[std::size_t(m_Index)].m_Texture)
        m_Image->SetSprite(m_Sprites[std::size_t(m_Index)]);
}
}
