#pragma once

#include "engine/base/Colour.h"
#include "engine/text/Font.h"

namespace engine
{
// Characters that look alike, up to where the next such part begins.
struct sTextPart
{
    std::size_t m_Begin = 0;
    // Marks such as <b> are not shown.
    bool m_IsMark = false;
    eFontStyle m_Style = eFontStyle::NORMAL;
    // 0 is that of the text.
    float m_Size = 0;
    std::optional<Colour> m_Colour;
};

// Parts a text at its marks: <b>bold</b>, <i>italic</i>, <size=30>…</size> and <color=#FFC93C>…</color>, also with the name
// of a colour. Marks can stand within each other. What is no mark, or has no end, is shown as it stands.
std::vector<sTextPart> FindTextParts(std::u32string_view text, eFontStyle style, bool isRich);
}
