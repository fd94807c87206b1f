#pragma once

#include "ui/toolkit/Navigation.h"
#include "ui/toolkit/PUIExpandableLayoutElement.h"

namespace game
{
// Arrow keys lead from row to row, over those that are hidden, and to what an open one holds.
class PemboSettingsNavigationLayout : public NavigationLayout
{
    ENGINE_CLASS(PemboSettingsNavigationLayout, NavigationLayout)

public:
    void Initialize(Ref<CanvasElementEvents> canvasElementEvents) override;
    void UpdateNavigationLinks() override;

protected:
    void OnDestroy() override;

private:
    void OnSectionMoved() { UpdateNavigationLinks(); }
    std::vector<Ref<NavigationGroup>> FindActiveGroups() const;

    // Those above the rows.
    std::vector<Ref<NavigationGroup>> m_NavigationGroups;
    // Beside the rows.
    Ref<Selectable> m_LeftNavigationSelectable, m_RightNavigationSelectable;
    std::vector<Ref<PUIExpandableLayoutElement>> m_ExpandleElements;
};
}
