/*
 * Names the members of Album that templates may store or call; the counters and m_Way stay out of
 * the list.
 */
#include "tests/engine/resources/Album.h"

namespace game
{
ENGINE_FIELDS(Album, m_IsOpen, m_Pages, m_Small, m_Price, m_Title, m_Subtitle, m_Size, m_Border, m_Turn, m_Window, m_Colour, m_Ink, m_Sky,
              m_Season, m_Seasons, m_Layers, m_Marks, m_Range, m_Pictures, m_Songs, m_Rows, m_List, m_Next, m_Song, m_Held, m_Template,
              m_Opened, m_Swiped, &Album::Open, &Album::OnSwiped, &Album::SetTitle)
}
