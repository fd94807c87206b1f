/*
 * Colours a toggle and its label by state, and hands text and font on to the label if there is
 * one. A change of value refreshes the state, since ShowState depends on whether the toggle is on.
 */
#include "ui/toolkit/PUIToggleButton.h"

namespace game
{
ENGINE_FIELDS(PUIToggleButton, m_Text, m_TextColors)

void PUIToggleButton::SetTextValue(const std::string& value)
{
    if (m_Text)
        m_Text->SetValue(value);
}

void PUIToggleButton::SetFont(Ref<Font> font)
{
    if (m_Text)
        m_Text->SetFontData(&sFontData::m_Font, font);
}

void PUIToggleButton::SetFontStyle(eFontStyle style)
{
    if (m_Text)
        m_Text->SetStyle(style);
}

// The colours of its template hold until the screen brings a style.
void PUIToggleButton::OnCreate()
{
    // Copied first, because the base class calls SetStyle, which ends up in the override below and
    // may replace them.
    const sColourBlock own = Colours();
    Super::OnCreate();
    SetColours(own);
}

void PUIToggleButton::SetStyle(Ref<PUIStyleResource> style)
{
    // Goes first: it sets the mask that the questions below read.
    Super::SetStyle(style);
    if (!style)
        return;
    if (ShouldStyleText())
        m_TextColors = style->ToggleButtonTextColors();
    if (ShouldStyleBackground())
        SetColours(style->ToggleButtonColors());
    Refresh(true);
}

void PUIToggleButton::ShowState(eSelectionState state, bool isInstant)
{
    // While on, it looks pressed in every state but the disabled one.
    if (IsOn() && state != eSelectionState::DISABLED)
        state = eSelectionState::PRESSED;
    Super::ShowState(state, isInstant);
    if (!m_Text || !ShouldStyleText())
        return;
    m_Text->SetColour(WHITE);
    m_Text->FadeTo(m_TextColors[state], isInstant ? 0 : m_TextColors.m_FadeDuration);
}

void PUIToggleButton::ShowValue(bool isInstant)
{
    Super::ShowValue(isInstant);
    Refresh(isInstant);
}
}
