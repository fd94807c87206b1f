/*
 * Measures how wide a string would be in a text mesh by laying it out afresh with the mesh's font,
 * size and style, while the height is read from the mesh as it stands.
 */
#include "ui/widgets/text/TextSizeCalculator.h"

namespace game
{
namespace
{
// A part of a text may have the beginning of a mark's stretch without its end.
std::string WithoutMarks(std::string_view text)
{
    std::string plain;
    while (!text.empty())
    {
        // Without a "<", begin is the size of the text, no ">" is found from there, and the rest
        // is kept whole. So is a "<" that nothing closes. "a<b>c" adds "a" first and "c" on the
        // second turn.
        const std::size_t begin = std::min(text.find('<'), text.size()), end = text.find('>', begin);
        plain += text.substr(0, end == text.npos ? text.npos : begin);
        text.remove_prefix(end == text.npos ? text.size() : end + 1);
    }
    return plain;
}
}

float TextSizeCalculator::GetTextWidth(std::string_view text) const
{
    const TextLayout layout(m_TextMesh->IsRich() ? WithoutMarks(text) : std::string(text), {.m_Font = m_TextMesh->GetFont(),
                                                                                            .m_FontSize = float(m_TextMesh->FontSize()),
                                                                                            .m_Style = m_TextMesh->FontStyle(),
                                                                                            .m_IsRich = false});
    return layout.Size().x * m_TextMesh->CharacterSize() / 10;
}

float TextSizeCalculator::Height() const { return m_TextMesh->LocalBounds().Size().y; }
}
