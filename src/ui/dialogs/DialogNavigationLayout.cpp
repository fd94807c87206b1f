/*
 * Chains the parts of a dialog from top to bottom for arrow keys: the close button, the story bar
 * while its object is active, then the row of buttons. The way down ends at the button nearest to
 * the close button, whichever part leads there.
 */
#include "ui/dialogs/DialogNavigationLayout.h"

#include "ui/toolkit/SelectableExtensions.h"

namespace game
{
ENGINE_FIELDS(DialogNavigationLayout, m_ButtonNavigationGroup, m_CloseButton, m_StoryBar)

void DialogNavigationLayout::UpdateNavigationLinks()
{
    if (!m_ButtonNavigationGroup)
        return;
    m_ButtonNavigationGroup->UpdateNavigationLinks();
    if (!m_CloseButton)
        return;
    const auto& buttons = m_ButtonNavigationGroup->Selectables();
    const bool hasStory = m_StoryBar && m_StoryBar->Owner()->IsActive();
    const Ref<Selectable> above = hasStory ? m_StoryBar : m_CloseButton;
    const Ref<Selectable> below = SelectableExtensions::FindNearestSelectable(m_CloseButton, buttons);
    m_CloseButton->SetNavigation({.m_Mode = eNavigation::EXPLICIT, .m_Down = hasStory ? m_StoryBar : below});
    if (hasStory)
        m_StoryBar->SetNavigation({.m_Mode = eNavigation::EXPLICIT, .m_Up = m_CloseButton, .m_Down = below});
    for (const Ref<Selectable>& button : buttons)
    {
        // Starts from the links the button has after the group's own update, so that only the one
        // upwards is replaced.
        sNavigation links = button->Navigation();
        links.m_Up = above;
        button->SetNavigation(links);
    }
}
}
