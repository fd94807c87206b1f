/*
 * Tells whether a font entry applies to a font in exactly the given locale; trying the fallbacks
 * is left to the caller.
 */
#include "localization/LocalizedFont.h"

#include <algorithm>

namespace game
{
bool LocalizedFont::Replaces(Ref<Font> font, const Locale& locale) const
{
    if (std::ranges::find(m_Locales, locale) == m_Locales.end())
        return false;
    // A null font is matched only by an entry that replaces all fonts.
    return m_ReplacedFonts.empty() || (font && std::ranges::find(m_ReplacedFonts, font) != m_ReplacedFonts.end());
}

void LocalizedFont::OnFieldsSet()
{
    if (m_Scale == 0)
        m_Scale = 1;
}
}
