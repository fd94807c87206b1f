/*
 * Lets its button be pressed or not as the panel slides in or out: a plain button is enabled or
 * disabled, a toggle button is made active or inactive.
 */
#include "ui/widgets/buttons/UIButtonPanel.h"

#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIToggleButton.h"

namespace game
{
ENGINE_FIELDS(UIButtonPanel, m_UIButton, m_UIToggleButton)

void UIButtonPanel::Show(bool playSFX, bool canPause, bool useUnscaledTime)
{
    Super::Show(playSFX, canPause, useUnscaledTime);
    if (m_UIButton)
        m_UIButton->SetEnabled(true);
    if (m_UIToggleButton)
        m_UIToggleButton->SetActive(true);
}

void UIButtonPanel::Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime)
{
    Super::Hide(duration, playSFX, canPause, useUnscaledTime);
    if (m_UIButton)
    {
        // Disabled first, so that the cancel leaves the disabled picture and its listeners find
        // the button disabled.
        m_UIButton->SetEnabled(false);
        m_UIButton->CancelButton();
    }
    if (m_UIToggleButton)
        m_UIToggleButton->SetActive(false);
}
}
