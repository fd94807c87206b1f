#pragma once

#include "engine/text/RichText.h"

namespace engine
{
// How a text is to be set.
struct sTextFormat
{
    // None is the standard one.
    Ref<Font> m_Font;
    float m_FontSize = 14;
    eFontStyle m_Style = eFontStyle::NORMAL;
    float m_LineSpacing = 1;
    bool m_IsRich = true;

    // Lines are broken to be no wider.
    float m_Width = INFINITY;
    // Lines that end below it are left out, but for the first.
    float m_Height = INFINITY;
    // Above 0, the font size is the largest whole number up to this with which all fits.
    int m_LargestSize = 0;
    int m_SmallestSize = 1;
};

// A text set into lines: where each letter stands, and how much room all take. Nothing needs to be drawn for it. Lengths
// are sums of the letters' advances, so that measuring letter by letter gives the same.
class TextLayout
{
public:
    TextLayout() = default;
    TextLayout(std::string_view text, const sTextFormat& format);

    struct sLine
    {
        // Its number in the text, where marks count too.
        std::size_t m_FirstCharacter = 0;
        std::size_t m_FirstLetter = 0;
        float m_Width = 0;
        // Down from the top of the text.
        float m_Baseline = 0;
    };
    // One at least. After a line feed at the end there is an empty one.
    const std::vector<sLine>& Lines() const { return m_Lines; }

    struct sLetter
    {
        const FontFace* m_Face;
        unsigned m_Glyph;
        float m_Size;
        // From the left end of the line, and up from its baseline.
        Vector2 m_Place;
        bool m_IsSlanted;
        std::optional<Colour> m_Colour;
    };
    const std::vector<sLetter>& Letters() const { return m_Letters; }

    // For each character, from the left end of its line.
    struct sCharacter
    {
        float m_Left = 0, m_Width = 0;
    };
    const std::vector<sCharacter>& Characters() const { return m_Characters; }

    // The widest line, and all of them from top to bottom.
    Vector2 Size() const { return m_Size; }
    // The one that was chosen, where it was to fit.
    float FontSize() const { return m_FontSize; }

private:
    friend class TextSetter;

    std::vector<sLine> m_Lines;
    std::vector<sLetter> m_Letters;
    std::vector<sCharacter> m_Characters;
    Vector2 m_Size;
    float m_FontSize = 0;
};
}
