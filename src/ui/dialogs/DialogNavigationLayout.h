#pragma once

#include "ui/toolkit/Navigation.h"

namespace game
{
// Links the buttons of a dialog: up from any of them is the one that closes it.
class DialogNavigationLayout : public NavigationLayout
{
    ENGINE_CLASS(DialogNavigationLayout, NavigationLayout)

public:
    void UpdateNavigationLinks() override;

private:
    Ref<NavigationGroup> m_ButtonNavigationGroup;
    Ref<Selectable> m_CloseButton;
    // Lies between both while there is a long text to be read.
    Ref<Selectable> m_StoryBar;
};
}
