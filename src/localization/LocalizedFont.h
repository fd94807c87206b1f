#pragma once

#include "engine/Engine.h"
#include "engine/text/Font.h"
#include "localization/Locale.h"

namespace game
{
// A font for languages that the game's own fonts cannot write, or not as nicely.
struct LocalizedFont
{
    Ref<Font> m_Font;
    // Added to the place of the text.
    Vector3 m_Offset{1, 1, 1};
    // Of the letters.
    float m_Scale = 1;
    std::vector<Locale> m_Locales;
    // Empty for all fonts.
    std::vector<Ref<Font>> m_ReplacedFonts;

    bool Replaces(Ref<Font> font, const Locale& locale) const;

    void OnFieldsSet();
    ENGINE_RECORD(m_Font, m_Offset, m_Scale, m_Locales, m_ReplacedFonts)
};
}
