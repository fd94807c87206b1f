#pragma once

#include "ui/toolkit/Navigation.h"

namespace game
{
// Arrow keys lead from the keys of a gate up to the one that closes it.
class AgeGateNavigationLayout : public NavigationLayout
{
    ENGINE_CLASS(AgeGateNavigationLayout, NavigationLayout)

public:
    void UpdateNavigationLinks() override;

private:
    // One for each kind of question; those that are hidden don't count.
    std::vector<Ref<NavigationGroup>> m_NavigationGroups;
    // The one that is shown counts.
    std::vector<Ref<Selectable>> m_CloseButtons;
};
}
