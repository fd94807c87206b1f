#pragma once

#include "ui/widgets/buttons/ToggleButtonGroup.h"

namespace game
{
// The tabs of the tray. Those that can't be used now keep their look when they are tapped.
//
// Observers hear BUTTON_FIRE_KEY with the id of the tab.
class CustomToggleButtonGroup : public ToggleButtonGroup
{
    ENGINE_CLASS(CustomToggleButtonGroup, ToggleButtonGroup)

public:
    static constexpr const char* BUTTON_FIRE_KEY = "ButtonFireKey";

    // The ids of those that can be chosen.
    std::vector<int>& InteractableButtonIds() { return m_InteractableButtonIds; }
    // The one that was chosen last.
    int PressedButtonId() const { return m_PressedButtonId; }
    // None beyond the last. In the order of the list.
    Ref<UIToggleButton> Toggle(int index) const;
    Ref<UIToggleButton> ToggleOf(int buttonId) const;

    void SetActiveButton(int buttonId) override;
    // By its place in the list.
    void ShowHighlight(int index, bool isVisible);

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    std::vector<int> m_InteractableButtonIds;
    int m_PressedButtonId = 0;
};
}
