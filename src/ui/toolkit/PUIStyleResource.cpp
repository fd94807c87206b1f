#include "ui/toolkit/PUIStyleResource.h"

namespace game
{
ENGINE_FIELDS(PUIStyleResource, m_PrimaryColor, m_NeutralColor, m_TextColor, m_BackgroundColor)
ENGINE_FIELDS(PUIStyle, m_StyleResource)
}
