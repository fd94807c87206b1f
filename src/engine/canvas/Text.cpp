/*
 * Lays out a string within its rectangle, tells layout groups how large it would like to be, and
 * fills a shape with its letters. Layouts and sizes are made when first asked for and kept with
 * the size they were made for; Changed makes them all stale.
 */
#include "engine/canvas/Text.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(Text, m_Text, m_FontData)

sTextFormat sFontData::In(Vector2 size) const
{
    // INFINITY sets no limit, which LayoutSizes also uses to measure a text freely.
    return {.m_Font = m_Font,
            .m_FontSize = float(m_FontSize),
            .m_Style = m_FontStyle,
            .m_LineSpacing = m_LineSpacing,
            .m_IsRich = m_IsRich,
            .m_Width = m_HorizontalOverflow == eHorizontalOverflow::WRAP ? size.x : INFINITY,
            .m_Height = m_VerticalOverflow == eVerticalOverflow::TRUNCATE ? size.y : INFINITY,
            .m_LargestSize = m_IsBestFit ? m_MaxSize : 0,
            .m_SmallestSize = m_MinSize};
}

void Text::SetText(std::string text)
{
    if (m_Text == text)
        return;
    m_Text = std::move(text);
    Changed();
}

void Text::SetFontData(const sFontData& data)
{
    m_FontData = data;
    Changed();
}

void Text::Changed()
{
    // No rectangle has a negative size, so the next question measures again. The preferred height
    // needs no reset, as it counts only along with m_WidthOfHeight.
    m_LayoutSize = {-1, -1};
    m_PreferredWidth = m_WidthOfHeight = -1;
    MarkLayout();
}

const TextLayout& Text::Layout() const
{
    if (const Vector2 size = GetRect().Size(); size.x != m_LayoutSize.x || size.y != m_LayoutSize.y)
    {
        m_LayoutSize = size;
        m_Layout = TextLayout(m_Text, m_FontData.In(size));
    }
    return m_Layout;
}

sLayoutSizes Text::LayoutSizes(eAxis axis) const
{
    if (axis == eAxis::HORIZONTAL)
    {
        if (m_PreferredWidth < 0)
            m_PreferredWidth = TextLayout(m_Text, m_FontData.In({INFINITY, INFINITY})).Size().x;
        return {0, m_PreferredWidth, -1};
    }
    // The height follows from the present width, so the horizontal layout has to be set before
    // this is asked.
    if (const float width = GetRect().width; width != m_WidthOfHeight)
    {
        m_WidthOfHeight = width;
        m_PreferredHeight = TextLayout(m_Text, m_FontData.In({width, INFINITY})).Size().y;
    }
    return {0, m_PreferredHeight, -1};
}

// Letters may hang over the edges, and lines run on.
Rect Text::ShownRect() const
{
    const Rect rect = GetRect();
    const Vector2 letter = Vector2{1, 1} * Layout().FontSize(), text = Layout().Size();
    // Twice the text, because it may run on from one edge: 160 wide in a rectangle of 100, it ends
    // 110 from the centre, within the 160 allowed.
    return Rect::Around(rect.Centre(), Vector2{std::max(rect.width, text.x * 2), std::max(rect.height, text.y * 2)} + letter);
}

void Text::Fill(sShape& shape, Colour colour) const
{
    const Rect rect = GetRect();
    const Vector2 anchor = AnchorPoint(m_FontData.m_Alignment);
    // With 60 to spare, an anchor of 1 begins at the top, 0.5 lies 30 lower and 0 lies 60 lower.
    const float top = rect.y + rect.height - (rect.height - Layout().Size().y) * (1 - anchor.y);
    LetterSheet::Current().AddText(Layout(), {{rect.x, top}, rect.width, anchor.x}, colour, shape.m_Vertices, shape.m_Triangles);
    if (!m_FontData.m_AlignByGeometry || shape.m_Vertices.empty())
        return;

    // All vertices are measured and moved, so the shape must hold nothing but this text.
    Bounds letters;
    for (const sVertex& vertex : shape.m_Vertices)
        letters.Add(vertex.m_Position);
    // Their pictures are a little larger.
    const Vector2 around = Vector2{1, 1} * (float(FontFace::SPREAD) / FontFace::PICTURE_SIZE * Layout().FontSize());
    const Vector2 low = Vector2{letters.m_Min.x, letters.m_Min.y} + around;
    const Vector2 size = Vector2{letters.Size().x, letters.Size().y} - around * 2;
    const Vector2 move = rect.Min() + (rect.Size() - size) * anchor - low;
    for (sVertex& vertex : shape.m_Vertices)
        vertex.m_Position = vertex.m_Position + Vector3{move.x, move.y, 0};
}
}
