#pragma once

#include "engine/canvas/Selectable.h"

namespace game
{
// Buttons between which the arrow keys of a remote control move.
class NavigationGroup : public Component
{
    ENGINE_CLASS(NavigationGroup, Component)

public:
    // Those that are below it and active, each with its neighbours.
    void UpdateNavigationLinks();
    const std::vector<Ref<Selectable>>& Selectables() const { return m_Selectables; }

private:
    std::vector<Ref<Selectable>> m_Selectables;
};

// Links the buttons of a whole screen. It does so again when the screen changes.
class NavigationLayout : public Component
{
    ENGINE_CLASS(NavigationLayout, Component)

public:
    virtual void UpdateNavigationLinks() {}
};

// The active one that is nearest; none when there is no other.
Ref<Selectable> FindNearestSelectable(Ref<Selectable> from, const std::vector<Ref<Selectable>>& among);
}
