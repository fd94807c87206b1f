#include "localization/LocalizedFont.h"

#include <algorithm>

namespace game
{
bool LocalizedFont::Replaces(Ref<Font> font, const Locale& locale) const
{
    if (std::ranges::find(m_Locales, locale) == m_Locales.end())
        return false;
    return m_ReplacedFonts.empty() || (font && std::ranges::find(m_ReplacedFonts, font) != m_ReplacedFonts.end());
}

std::string LocalizedFont::GetName() const
{
    std::string locales, fonts;
    for (const Locale& locale : m_Locales)
        locales += (locales.empty() ? "" : ", ") + locale.ID();
    for (const Ref<Font>& font : m_ReplacedFonts)
        if (font)
            fonts += (fonts.empty() ? "" : ", ") + font->Name();
    return (locales.empty() ? "" : locales + ": ") + (fonts.empty() ? "*" : fonts) + " " + (m_Font ? "→ " + m_Font->Name() : "");
}

void LocalizedFont::OnFieldsSet()
{
    if (m_Scale == 0)
        m_Scale = 1;
}
}
