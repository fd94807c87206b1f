#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/text/TextMesh.h"

namespace engine
{
enum class eHorizontalOverflow
{
    WRAP,
    OVERFLOW,
};

enum class eVerticalOverflow
{
    // Lines that don't fit are left out.
    TRUNCATE,
    OVERFLOW,
};

// How a text on a canvas looks.
struct sFontData
{
    // None is the standard one.
    Ref<Font> m_Font;
    int m_FontSize = 14;
    eFontStyle m_FontStyle = eFontStyle::NORMAL;
    float m_LineSpacing = 1;
    eTextAnchor m_Alignment = eTextAnchor::UPPER_LEFT;
    // By the edges of the letters themselves, not by those of their lines.
    bool m_AlignByGeometry = false;
    bool m_IsRich = true;
    eHorizontalOverflow m_HorizontalOverflow = eHorizontalOverflow::WRAP;
    eVerticalOverflow m_VerticalOverflow = eVerticalOverflow::TRUNCATE;
    // Takes the largest size between these with which all fits.
    bool m_IsBestFit = false;
    int m_MinSize = 10, m_MaxSize = 40;
    ENGINE_RECORD(m_Font, m_FontSize, m_FontStyle, m_LineSpacing, m_Alignment, m_AlignByGeometry, m_IsRich, m_HorizontalOverflow,
                  m_VerticalOverflow, m_IsBestFit, m_MinSize, m_MaxSize)

    // For a rectangle of this size. `TextLayout(text, data.In(size)).Lines()` tells where the lines of any text begin.
    sTextFormat In(Vector2 size) const;
};

// A text on a canvas.
class Text : public Graphic, public ILayoutElement
{
    ENGINE_CLASS(Text, Graphic)

public:
    const std::string& GetText() const { return m_Text; }
    void SetText(std::string text);
    const sFontData& FontData() const { return m_FontData; }
    void SetFontData(const sFontData& data);
    // Changes one of them: `SetFontData(&sFontData::m_FontSize, 30)`.
    template <class T>
    void SetFontData(T sFontData::* part, std::type_identity_t<T> value)
    {
        m_FontData.*part = std::move(value);
        Changed();
    }
    Ref<Font> GetFont() const { return m_FontData.m_Font ? m_FontData.m_Font : Font::Standard(); }

    // As it is shown.
    const TextLayout& Layout() const;

    void Fill(sShape& shape, Colour colour) const override;
    Ref<Texture> ShownTexture() const override { return LetterSheet::Current().Picture(); }
    bool IsText() const override { return true; }
    Rect ShownRect() const override;
    sLayoutSizes LayoutSizes(eAxis axis) const override;

protected:
    void OnEnable() override { MarkLayout(); }

private:
    void Changed();

    std::string m_Text;
    sFontData m_FontData;

    mutable TextLayout m_Layout;
    mutable Vector2 m_LayoutSize{-1, -1};
    // As wide as it likes, and as high as its width makes it.
    mutable float m_PreferredWidth = -1, m_PreferredHeight = -1, m_WidthOfHeight = -1;
};
}
