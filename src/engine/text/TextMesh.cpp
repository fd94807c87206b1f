/*
 * Sets a text into lines only when somebody asks, and turns the result into triangles in the
 * object's own space. Setters that change how letters are set clear a flag. Layout sees it and
 * sets the text anew, and both LocalBounds and Draw go through Layout, so the box and the letters
 * agree. Character size, anchor, alignment and colour are applied to the finished layout and leave
 * it valid.
 */
#include "engine/text/TextMesh.h"

#include "engine/base/Reused.h"
#include "engine/render/DrawList.h"

namespace engine
{
ENGINE_FIELDS(TextMesh, m_Text, m_Font, m_FontSize, m_CharacterSize, m_FontStyle, m_LineSpacing, m_IsRich, m_Anchor, m_Alignment, m_Colour)

Ref<Material> TextMesh::PlainMaterial()
{
    static PerRun<Held<Material>> s_Plain([] { return Material::Make("Unlit/Text"); });
    return *s_Plain;
}

const TextLayout& TextMesh::Layout() const
{
    if (!std::exchange(m_IsLaidOut, true))
        m_Layout = TextLayout(m_Text, {.m_Font = m_Font,
                                       .m_FontSize = float(m_FontSize),
                                       .m_Style = m_FontStyle,
                                       .m_LineSpacing = m_LineSpacing,
                                       .m_IsRich = m_IsRich});
    return m_Layout;
}

Bounds TextMesh::LocalBounds() const
{
    if (m_Text.empty())
        return {};
    // The anchor is taken as a part of the size: UPPER_LEFT is (0, 1), so a text of 4 by 2 reaches
    // from (0, -2) to (4, 0) and hangs below the object's place.
    const Vector2 size = Layout().Size() * Scale(), low = -AnchorPoint(m_Anchor) * size;
    return {{low.x, low.y, 0}, {low.x + size.x, low.y + size.y, 0}};
}

void TextMesh::Draw(DrawList& list)
{
    const Bounds box = LocalBounds();
    if (box.IsEmpty())
        return;
    static std::vector<sVertex> s_Vertices;
    static std::vector<std::uint32_t> s_Triangles;
    Reused vertices(s_Vertices);
    Reused triangles(s_Triangles);
    LetterSheet& sheet = LetterSheet::Current();
    // Lines run down from the box's upper left corner. Half the alignment's number is 0, 0.5 or 1.
    sheet.AddText(Layout(), {{box.m_Min.x, box.m_Max.y}, box.Size().x, float(m_Alignment) / 2, Scale()}, m_Colour, *vertices, *triangles);
    list.Add(*this, *vertices, *triangles, SharedMaterial(), sheet.Picture());
}

void TextMesh::OnCreate()
{
    Super::OnCreate();
    if (!SharedMaterial())
        SetSharedMaterial(PlainMaterial());
}
}
