/*
 * Works out where the arrow keys lead from each widget. NavigationGroup gathers its widgets and
 * links them explicitly to their nearest neighbours. NavigationLayout has its links made once in
 * Initialize, then again on the events of its canvas element, until OnDestroy.
 */
#include "ui/toolkit/Navigation.h"

#include "ui/toolkit/SelectableExtensions.h"

namespace game
{
ENGINE_FIELDS(NavigationGroup)
ENGINE_FIELDS(NavigationLayout)

void NavigationGroup::UpdateNavigationLinks()
{
    // Gathered anew, since widgets may have come or gone since OnCreate.
    UpdateChildSelectables();
    for (const Ref<Selectable>& one : m_Selectables)
    {
        if (one->Navigation().m_Mode == eNavigation::NONE)
            continue;
        // Built afresh, so that no link of an earlier pass remains.
        sNavigation links{.m_Mode = eNavigation::EXPLICIT};
        for (const eMove direction : {eMove::UP, eMove::DOWN, eMove::LEFT, eMove::RIGHT})
            links[direction] = SelectableExtensions::FindNearestSelectable(one, m_Selectables, direction);
        one->SetNavigation(links);
    }
}

void NavigationLayout::Initialize(Ref<CanvasElementEvents> canvasElementEvents)
{
    m_CanvasElementEvents = canvasElementEvents;
    UpdateNavigationLinks();
    if (!m_CanvasElementEvents)
        return;
    // Update isn't virtual but calls UpdateNavigationLinks, which is, so a subclass overrides that
    // alone.
    m_CanvasElementEvents->LayoutCompleted.AddOnce(this, &NavigationLayout::Update);
    m_CanvasElementEvents->Rebuilt.AddOnce(this, &NavigationLayout::Update);
}

void NavigationLayout::OnDestroy()
{
    if (!m_CanvasElementEvents)
        return;
    m_CanvasElementEvents->LayoutCompleted.Remove(this, &NavigationLayout::Update);
    m_CanvasElementEvents->Rebuilt.Remove(this, &NavigationLayout::Update);
}
}
