/*
 * Links a dialog's close button with its group of buttons. The group links its own buttons first,
 * then the close button leads down to the nearest of them and each of them leads up to it.
 */
#include "app/dialogs/DialogNavigationLayout.h"

#include "ui/toolkit/SelectableExtensions.h"

namespace game
{
ENGINE_FIELDS(DialogNavigationLayout, m_ButtonNavigationGroup, m_CloseButton)

void DialogNavigationLayout::UpdateNavigationLinks()
{
    if (!m_ButtonNavigationGroup)
        return;
    m_ButtonNavigationGroup->UpdateNavigationLinks();
    if (!m_CloseButton)
        return;
    const auto& buttons = m_ButtonNavigationGroup->Selectables();
    m_CloseButton->SetNavigation({.m_Mode = eNavigation::EXPLICIT, .m_Down = SelectableExtensions::FindNearestSelectable(m_CloseButton, buttons)});
    for (const Ref<Selectable>& button : buttons)
    {
        // The links are read back and only the upward one is replaced, so the other directions
        // stay as the group set them.
        sNavigation links = button->Navigation();
        links.m_Up = m_CloseButton;
        button->SetNavigation(links);
    }
}
}
