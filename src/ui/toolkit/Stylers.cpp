/*
 * Hands the colours and the material of a style to buttons, graphics, text fields, backgrounds and
 * grayscale images. Each SetStyle ignores a style that is null and passes over a target that is
 * not there. Only the background keeps the style, to apply it on creation.
 */
#include "ui/toolkit/Stylers.h"

#include "core/colour/ColorExtensions.h"

namespace game
{
ENGINE_FIELDS(ButtonStyler, m_Button, m_IsBackgroundStyled, m_IsForegroundStyled)
ENGINE_FIELDS(GraphicColorStyler, m_Target, m_ColorType)
ENGINE_FIELDS(TextFieldStyler, m_Background, m_Text)
ENGINE_FIELDS(PUIBackground, m_Style)
ENGINE_FIELDS(PUIGrayscaleImage)

void ButtonStyler::OnCreate()
{
    if (!m_Button)
        m_Button = Get<PUIButton>();
}

void ButtonStyler::SetStyle(Ref<PUIStyleResource> style)
{
    // This works before OnCreate has filled m_Button, too.
    const Ref<PUIButton> button = m_Button ? m_Button : Get<PUIButton>();
    // The mask's word on the background decides about the foreground as well: a button that keeps
    // its own background also keeps its own text colours.
    if (!button || !style || !PUIStyleResource::ShouldStyleBackground(button->ActiveStyleMask()))
        return;
    if (m_IsBackgroundStyled)
        button->SetBackgroundColors(style->ButtonColors());
    if (m_IsForegroundStyled)
        button->SetForegroundColors(style->ButtonTextColors());
}

Colour GraphicColorStyler::GetColor(const PUIStyleResource& style, eColorType colorType)
{
    switch (colorType)
    {
    case eColorType::NEUTRAL:
        return style.NeutralColor();
    case eColorType::NEUTRAL_INVERTED:
        return ColorExtensions::Invert(style.NeutralColor(), false);
    case eColorType::PRIMARY:
        return style.PrimaryColor();
    case eColorType::PRIMARY_INVERTED:
        return ColorExtensions::Invert(style.PrimaryColor(), false);
    case eColorType::TEXT_INVERTED:
        return ColorExtensions::Invert(style.TextColor(), false);
    // DEFAULT and TEXT both end here.
    default:
        return style.TextColor();
    }
}

void GraphicColorStyler::SetStyle(Ref<PUIStyleResource> style)
{
    if (style && m_Target)
        m_Target->SetColour(GetColor(*style, m_ColorType));
}

void TextFieldStyler::SetStyle(Ref<PUIStyleResource> style)
{
    if (style && m_Background)
        m_Background->SetColour(style->NeutralColor());
    if (style && m_Text)
        m_Text->SetColour(style->TextColor());
}

void PUIBackground::SetStyle(Ref<PUIStyleResource> style)
{
    // OnCreate passes m_Style, which may be none; the image then keeps its colour.
    if (!style)
        return;
    // Kept even without an image. A style that comes before OnCreate replaces the one from the
    // fields and is applied again there.
    m_Style = style;
    if (const Ref<Image> image = Get<Image>())
        image->SetColour(style->BackgroundColor());
}

void PUIBackground::SetImageEnabled(bool isEnabled)
{
    if (const Ref<Image> image = Get<Image>())
        image->SetEnabled(isEnabled);
}

void PUIGrayscaleImage::SetStyle(Ref<PUIStyleResource> style)
{
    // A style without such a material leaves the present one in place.
    if (style && style->GrayscaleMaterial())
        SetMaterial(style->GrayscaleMaterial());
}
}
