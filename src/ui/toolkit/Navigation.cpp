#include "ui/toolkit/Navigation.h"

namespace game
{
ENGINE_FIELDS(NavigationGroup)
ENGINE_FIELDS(NavigationLayout)

void NavigationGroup::UpdateNavigationLinks()
{
    m_Selectables.clear();
    for (const Ref<Selectable>& one : Owner()->GetAllBelow<Selectable>())
        if (one->Navigation().m_Mode != eNavigation::NONE)
            m_Selectables.push_back(one);
    for (const Ref<Selectable>& one : m_Selectables)
    {
        one->SetNavigation({});
        one->SetNavigation({.m_Mode = eNavigation::EXPLICIT,
                            .m_Up = one->FindNext(eMove::UP),
                            .m_Down = one->FindNext(eMove::DOWN),
                            .m_Left = one->FindNext(eMove::LEFT),
                            .m_Right = one->FindNext(eMove::RIGHT)});
    }
}

Ref<Selectable> FindNearestSelectable(Ref<Selectable> from, const std::vector<Ref<Selectable>>& among)
{
    Ref<Selectable> nearest;
    float least = 0;
    for (const Ref<Selectable>& one : among)
    {
        if (!one || one == from || !one->IsActiveAndEnabled())
            continue;
        const float distance = Vector3::Distance(one->Owner()->Position(), from->Owner()->Position());
        if (!nearest || distance < least)
        {
            nearest = one;
            least = distance;
        }
    }
    return nearest;
}
}
