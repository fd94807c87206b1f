#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/LetterSheet.h"

namespace engine
{
enum class eTextAnchor
{
    UPPER_LEFT,
    UPPER_CENTER,
    UPPER_RIGHT,
    MIDDLE_LEFT,
    MIDDLE_CENTER,
    MIDDLE_RIGHT,
    LOWER_LEFT,
    LOWER_CENTER,
    LOWER_RIGHT,
};

// From the lower left, each from 0 to 1.
constexpr Vector2 AnchorPoint(eTextAnchor anchor) { return {float(int(anchor) % 3) / 2, 1 - float(int(anchor) / 3) / 2}; }

enum class eTextAlignment
{
    LEFT,
    CENTER,
    RIGHT,
};

// A text in the world, such as a caption. Its bounds are right as soon as anything has been set, also while it is
// inactive: as wide as its letters' advances, and empty without a text.
class TextMesh : public Renderer
{
    ENGINE_CLASS(TextMesh, Renderer)

public:
    // What texts show that have been given no material.
    static Ref<Material> PlainMaterial();

    const std::string& Text() const { return m_Text; }
    void SetText(std::string text) { Change(m_Text, std::move(text)); }
    Ref<Font> GetFont() const { return m_Font ? m_Font : Font::Standard(); }
    void SetFont(Ref<Font> font) { Change(m_Font, font); }
    // A letter is a tenth of the font size times the character size high.
    int FontSize() const { return m_FontSize; }
    void SetFontSize(int size) { Change(m_FontSize, size); }
    float CharacterSize() const { return m_CharacterSize; }
    void SetCharacterSize(float size) { m_CharacterSize = size; }
    eFontStyle FontStyle() const { return m_FontStyle; }
    void SetFontStyle(eFontStyle style) { Change(m_FontStyle, style); }
    float LineSpacing() const { return m_LineSpacing; }
    void SetLineSpacing(float spacing) { Change(m_LineSpacing, spacing); }
    // Whether marks such as <b> count.
    bool IsRich() const { return m_IsRich; }

    // The point of the text that lies at the object's place.
    eTextAnchor Anchor() const { return m_Anchor; }
    void SetAnchor(eTextAnchor anchor) { m_Anchor = anchor; }
    // How lines of different lengths lie to each other.
    eTextAlignment Alignment() const { return m_Alignment; }
    void SetAlignment(eTextAlignment alignment) { m_Alignment = alignment; }
    Colour GetColour() const { return m_Colour; }
    void SetColour(Colour colour) { m_Colour = colour; }

    const TextLayout& Layout() const;
    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;

private:
    template <class T>
    void Change(T& value, T to)
    {
        if (value == to)
            return;
        value = std::move(to);
        m_IsLaidOut = false;
    }
    float Scale() const { return m_CharacterSize / 10; }

    std::string m_Text;
    Ref<Font> m_Font;
    int m_FontSize = 40;
    float m_CharacterSize = 1;
    eFontStyle m_FontStyle = eFontStyle::NORMAL;
    float m_LineSpacing = 1;
    bool m_IsRich = true;
    eTextAnchor m_Anchor = eTextAnchor::UPPER_LEFT;
    eTextAlignment m_Alignment = eTextAlignment::LEFT;
    Colour m_Colour = WHITE;

    mutable TextLayout m_Layout;
    mutable bool m_IsLaidOut = false;
};
}
