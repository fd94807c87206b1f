/*
 * Derives the widgets' colours from a few base ones and makes the grayscale material. Both scheme
 * methods fill the same button and toggle blocks, so the later call wins, and both end in
 * FinishColorScheme. CreateMaterials takes the grayscale colours as they are when it is called, so
 * a scheme made afterwards doesn't reach the material.
 */
#include "ui/toolkit/PUIStyleResource.h"

#include "core/colour/ColorExtensions.h"

namespace game
{
ENGINE_FIELDS(PUIStyleResource, m_PrimaryColor, m_NeutralColor, m_DisabledColor, m_TextColor, m_DarkeningFactor, m_BackgroundColor,
              m_ButtonColors, m_ButtonTextColors, m_ToggleButtonColors, m_ToggleButtonTextColors, m_ToggleSwitchColors,
              m_ToggleSwitchActiveColor, m_ToggleSwitchInactiveColor, m_GrayscaleColors, m_GrayscaleShader)
ENGINE_FIELDS(PUIStyle, m_StyleResource)

namespace
{
// The multiplier and the fade stay.
void SetColours(sColourBlock& block, Colour normal, Colour highlighted, Colour pressed, Colour disabled)
{
    block.m_Normal = normal;
    block.m_Highlighted = highlighted;
    block.m_Pressed = pressed;
    block.m_Disabled = disabled;
}
}

void PUIStyleResource::CreateMaterials()
{
    if (m_GrayscaleShader.empty())
        return;
    // An empty shader name keeps the material held so far, whereas a failed Make leaves none.
    m_GrayscaleMaterial = Material::Make(m_GrayscaleShader);
    if (!m_GrayscaleMaterial)
        return;
    m_GrayscaleMaterial->SetName("Grayscale");
    m_GrayscaleMaterial->SetColour("_GrayscaleBaseColor", m_GrayscaleColors.m_BaseColor);
    m_GrayscaleMaterial->SetColour("_GrayscaleHighlightColor", m_GrayscaleColors.m_HighlightColor);
    m_GrayscaleMaterial->SetColour("_GrayscaleOutlineColor", m_GrayscaleColors.m_OutlineColor);
}

void PUIStyleResource::GenerateColorSchemeFromPrimaryColor()
{
    const Colour primary = m_PrimaryColor, neutral = m_NeutralColor, off = m_DisabledColor, text = ColorExtensions::Invert(neutral, false);
    const Colour bright = ColorExtensions::Lighten(primary, 0.25f), active = m_ToggleSwitchActiveColor;
    const Colour darkActive = ColorExtensions::Darken(active, 0.5f).ToBytes();
    // Highlighted equals normal, so the highlight shows in the label alone. Pressing moves the
    // ground a tenth of the way to black: a neutral channel of 1 becomes 0.9.
    SetColours(m_ButtonColors, neutral, neutral, Lerp(neutral, BLACK, 0.1f), off);
    // A disabled label lies halfway between its normal colour and the disabled one, so it still
    // differs from the ground, which takes the disabled colour itself: 0 and 0.6 give 0.3.
    SetColours(m_ButtonTextColors, text, bright, primary, Lerp(text, off, 0.5f));
    SetColours(m_ToggleButtonColors, neutral, neutral, Lerp(neutral, primary, 0.5f), off);
    SetColours(m_ToggleButtonTextColors, primary, bright, text, Lerp(primary, off, 0.5f));
    SetColours(m_ToggleSwitchColors, active, darkActive, darkActive, m_ToggleSwitchInactiveColor);
    FinishColorScheme();
}

void PUIStyleResource::InitializeAppleTVColors()
{
    const Colour primary = m_PrimaryColor, neutral = m_NeutralColor, off = m_DisabledColor, text = ColorExtensions::Invert(neutral, false);
    // Here the ground itself shows the highlight, at a quarter of the pressed darkening: a factor
    // of 0.4 gives 0.1 for chosen and 0.4 for pressed.
    const Colour chosen = ColorExtensions::Darken(primary, m_DarkeningFactor * 0.25f);
    const Colour pressed = ColorExtensions::Darken(primary, m_DarkeningFactor);
    const Colour active = m_ToggleSwitchActiveColor, inactive = m_ToggleSwitchInactiveColor;
    SetColours(m_ButtonColors, neutral, chosen, pressed, off);
    SetColours(m_ButtonTextColors, text, primary, neutral, off);
    SetColours(m_ToggleButtonColors, neutral, chosen, pressed, off);
    // Black whatever the neutral colour is, unlike the button labels above.
    SetColours(m_ToggleButtonTextColors, BLACK, neutral, neutral, off);
    SetColours(m_ToggleSwitchColors, active, ColorExtensions::Darken(inactive, 0.5f).ToBytes(),
               ColorExtensions::Darken(active, 0.5f).ToBytes(), inactive);
    FinishColorScheme();
}

void PUIStyleResource::FinishColorScheme()
{
    // The same expression as the local text colour in both schemes, so they have to change
    // together.
    m_TextColor = ColorExtensions::Invert(m_NeutralColor, false);
    m_GrayscaleColors = {m_PrimaryColor, WHITE, ColorExtensions::Darken(m_PrimaryColor, m_DarkeningFactor)};
    // Replaces any background set before; PUIExpandableSectionOverlay paints its pictures with the
    // style's background.
    m_BackgroundColor = m_PrimaryColor;
}
}
