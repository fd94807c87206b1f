#pragma once

#include "ui/toolkit/IPUIStylable.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIImage.h"

// They bring the style of the screen to widgets that don't take one themselves.

namespace game
{
// Gives a button the colours for cream keys, as far as its mask lets the style colour its background.
class ButtonStyler : public Component, public IPUIStylable
{
    ENGINE_CLASS(ButtonStyler, Component)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;

protected:
    void OnCreate() override;

private:
    // Without one, that on the same object.
    Ref<PUIButton> m_Button;
    bool m_IsBackgroundStyled = true, m_IsForegroundStyled = true;
};

// Paints a picture or a text with one colour of the style.
class GraphicColorStyler : public Component, public IPUIStylable
{
    ENGINE_CLASS(GraphicColorStyler, Component)

public:
    enum class eColorType
    {
        // As texts.
        DEFAULT,
        NEUTRAL,
        NEUTRAL_INVERTED,
        PRIMARY,
        PRIMARY_INVERTED,
        TEXT,
        TEXT_INVERTED,
    };
    static Colour GetColor(const PUIStyleResource& style, eColorType colorType);

    void SetStyle(Ref<PUIStyleResource> style) override;

private:
    Ref<Graphic> m_Target;
    eColorType m_ColorType = eColorType::DEFAULT;
};

// A field in which something is written.
class TextFieldStyler : public Component, public IPUIStylable
{
    ENGINE_CLASS(TextFieldStyler, Component)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;

private:
    Ref<Image> m_Background;
    Ref<PUIText> m_Text;
};

// The ground of a screen. Its picture is on the same object, and is seen while this is switched on.
class PUIBackground : public Component, public IPUIElement, public IPUIStylable
{
    ENGINE_CLASS(PUIBackground, Component)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;

protected:
    void OnCreate() override { SetStyle(m_Style); }
    void OnEnable() override { SetImageEnabled(IsEnabled()); }
    void OnDisable() override { SetImageEnabled(IsEnabled()); }

private:
    void SetImageEnabled(bool isEnabled);

    // Until the screen has given it its own.
    Ref<PUIStyleResource> m_Style;
};

// Its picture has three shades, which the style colours.
class PUIGrayscaleImage : public PUIImage, public IPUIStylable
{
    ENGINE_CLASS(PUIGrayscaleImage, PUIImage)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;
};
}
