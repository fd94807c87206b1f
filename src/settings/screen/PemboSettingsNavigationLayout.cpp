/*
 * Joins the groups of the settings screen into one net of arrow key links. Each group first links
 * its own members, then the directions still empty are filled from the group before or after it,
 * or from the fixed elements at the sides. The links are made anew when an expandable block opens
 * or closes, because that changes what is on show.
 */
#include "settings/screen/PemboSettingsNavigationLayout.h"

#include "ui/toolkit/SelectableExtensions.h"

namespace game
{
ENGINE_FIELDS(PemboSettingsNavigationLayout, m_NavigationGroups, m_LeftNavigationSelectable, m_RightNavigationSelectable)

void PemboSettingsNavigationLayout::Initialize(Ref<CanvasElementEvents> canvasElementEvents)
{
    Super::Initialize(canvasElementEvents);
    m_ExpandleElements = Owner()->GetAllBelow<PUIExpandableLayoutElement>(true);
    for (const Ref<PUIExpandableLayoutElement>& block : m_ExpandleElements)
    {
        block->Opened.AddOnce(this, &PemboSettingsNavigationLayout::OnSectionMoved);
        block->Closed.AddOnce(this, &PemboSettingsNavigationLayout::OnSectionMoved);
    }
}

void PemboSettingsNavigationLayout::OnDestroy()
{
    Super::OnDestroy();
    // A block may be gone before this layout is, so each is checked first.
    for (const Ref<PUIExpandableLayoutElement>& block : m_ExpandleElements)
        if (block)
        {
            block->Opened.Remove(this, &PemboSettingsNavigationLayout::OnSectionMoved);
            block->Closed.Remove(this, &PemboSettingsNavigationLayout::OnSectionMoved);
        }
}

std::vector<Ref<NavigationGroup>> PemboSettingsNavigationLayout::FindActiveGroups() const
{
    // The order matters: the listed groups come first, and the linking takes the entry before as
    // the one above and the entry after as the one below.
    std::vector<Ref<NavigationGroup>> active = m_NavigationGroups;
    std::ranges::copy(Owner()->GetAllBelow<NavigationGroup>(), std::back_inserter(active));
    return active;
}

void PemboSettingsNavigationLayout::UpdateNavigationLinks()
{
    const std::vector<Ref<NavigationGroup>> groups = FindActiveGroups();
    // Every group is brought up to date before any is joined to its neighbours, since the next
    // loop also reads the members of the group after the current one.
    for (const Ref<NavigationGroup>& group : groups)
    {
        // Rows may have got other keys since.
        group->UpdateChildSelectables();
        group->UpdateNavigationLinks();
    }
    for (std::size_t i = 0; i < groups.size(); ++i)
        for (const Ref<Selectable>& one : groups[i]->Selectables())
        {
            sNavigation links = one->Navigation();
            // An element with navigation turned off keeps its links as they are.
            if (links.m_Mode == eNavigation::NONE)
                continue;
            // Of three groups, the first gets no way up here and the last no way down, while the
            // middle one looks to both sides.
            if (!links.m_Up && i > 0)
                links.m_Up = SelectableExtensions::FindNearestSelectable(one, groups[i - 1]->Selectables());
            if (!links.m_Down && i + 1 < groups.size())
                links.m_Down = SelectableExtensions::FindNearestSelectable(one, groups[i + 1]->Selectables());
            if (!links.m_Left)
                links.m_Left = m_LeftNavigationSelectable;
            if (!links.m_Right)
                links.m_Right = m_RightNavigationSelectable;
            one->SetNavigation(links);
        }
}
}
