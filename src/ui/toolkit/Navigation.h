#pragma once

#include "engine/canvas/Selectable.h"
#include "ui/toolkit/CanvasElementEvents.h"

namespace game
{
// Widgets between which arrow keys move.
class NavigationGroup : public Component
{
    ENGINE_CLASS(NavigationGroup, Component)

public:
    // All on its object and below, hidden ones too.
    const std::vector<Ref<Selectable>>& Selectables() const { return m_Selectables; }
    void UpdateChildSelectables() { m_Selectables = Owner()->GetAllBelow<Selectable>(true); }
    // Gives each that takes part its neighbours within the group.
    void UpdateNavigationLinks();

protected:
    void OnCreate() override { UpdateChildSelectables(); }

private:
    std::vector<Ref<Selectable>> m_Selectables;
};

// Links the widgets of a whole screen, and does so again whenever that has been laid out.
class NavigationLayout : public Component
{
    ENGINE_CLASS(NavigationLayout, Component)

public:
    virtual void Initialize(Ref<CanvasElementEvents> canvasElementEvents);
    virtual void UpdateNavigationLinks() {}

protected:
    void OnDestroy() override;

private:
    void Update() { UpdateNavigationLinks(); }

    Ref<CanvasElementEvents> m_CanvasElementEvents;
};
}
