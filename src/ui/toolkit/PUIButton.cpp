/*
 * Fades a button's background and label to the colours of its state. The style mask decides
 * whether the background may be coloured here; it is looked up on first use and kept.
 */
#include "ui/toolkit/PUIButton.h"

namespace game
{
ENGINE_FIELDS(PUIButton, m_DefaultStyleMask, m_PlatformSpecificStyleMasks, m_Text, m_IsTextStyled, m_TextColors)

PUIStyleResource::eStyleMask PUIButton::ActiveStyleMask()
{
    if (!m_ActiveStyleMask)
        m_ActiveStyleMask = m_PlatformSpecificStyleMasks.Find(m_DefaultStyleMask);
    return *m_ActiveStyleMask;
}

void PUIButton::SetForegroundColors(const sColourBlock& colours)
{
    m_TextColors = colours;
    Refresh(true);
}

void PUIButton::ShowState(eSelectionState state, bool isInstant)
{
    Super::ShowState(state, isInstant);
    // The label fades at this pace too; the duration in its own block isn't used.
    const float seconds = isInstant ? 0 : BackgroundColors().m_FadeDuration;
    // With a tint it has its colour already.
    if (TargetGraphic() && Transition() != eTransition::COLOUR_TINT && PUIStyleResource::ShouldStyleBackground(ActiveStyleMask()))
        TargetGraphic()->FadeTo(BackgroundColors()[state], seconds);
    if (!m_Text || !m_IsTextStyled)
        return;
    // Replaces any colour the label was given, so an unstyled one must have returned before this.
    m_Text->SetColour(WHITE);
    m_Text->FadeTo(m_TextColors[state], seconds);
}
}
