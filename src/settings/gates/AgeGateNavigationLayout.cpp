/*
 * Links the keys of each shown group among themselves and then ties them to the first close key
 * that is shown. Without such a key the groups keep just their own links.
 */
#include "settings/gates/AgeGateNavigationLayout.h"

#include "ui/toolkit/SelectableExtensions.h"

namespace game
{
ENGINE_FIELDS(AgeGateNavigationLayout, m_NavigationGroups, m_CloseButtons)

void AgeGateNavigationLayout::UpdateNavigationLinks()
{
    const auto shown = std::ranges::find_if(m_CloseButtons, [](const Ref<Selectable>& one) { return one && one->Owner()->IsActive(); });
    const Ref<Selectable> close = shown == m_CloseButtons.end() ? nullptr : *shown;
    for (const Ref<NavigationGroup>& group : m_NavigationGroups)
    {
        if (!group || !group->Owner()->IsActive())
            continue;
        group->UpdateNavigationLinks();
        if (!close)
            continue;
        close->SetNavigation(
            {.m_Mode = eNavigation::EXPLICIT, .m_Down = SelectableExtensions::FindNearestSelectable(close, group->Selectables())});
        // Only keys with nothing above them lead up to the close key, so the group's own links
        // must be set before this.
        for (const Ref<Selectable>& one : group->Selectables())
            if (sNavigation links = one->Navigation(); !links.m_Up)
            {
                links.m_Up = close;
                one->SetNavigation(links);
            }
    }
}
}
