#include "game/builder/tray/CustomToggleButtonGroup.h"

#include "core/notifications/Notification.h"
#include "game/builder/tray/CustomUIToggleButton.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(CustomToggleButtonGroup)

Ref<UIToggleButton> CustomToggleButtonGroup::Toggle(int index) const
{
    return index >= 0 && index < int(m_ToggleBtnList.size()) ? m_ToggleBtnList[std::size_t(index)] : nullptr;
}

Ref<UIToggleButton> CustomToggleButtonGroup::ToggleOf(int buttonId) const
{
    const auto found =
        std::ranges::find_if(m_ToggleBtnList, [=](const auto& toggle) { return toggle && toggle->m_UIButtonID == buttonId; });
    return found == m_ToggleBtnList.end() ? nullptr : *found;
}

void CustomToggleButtonGroup::SetActiveButton(int buttonId)
{
    m_PressedButtonId = buttonId;
    Super::SetActiveButton(buttonId);
}

void CustomToggleButtonGroup::ShowHighlight(int index, bool isVisible)
{
    if (const Ref<UIToggleButton> toggle = Toggle(index))
        toggle->SetButtonOn(isVisible);
}

void CustomToggleButtonGroup::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const Ref<CustomUIToggleButton> tab = Cast<CustomUIToggleButton>(subject);
    if (!tab || arguments.Get<eButtonState>() != eButtonState::BUTTON_FIRE)
        return;
    // A new piece in the hand would go with its tray. A thumb that holds the tablet often lies on a tab.
    const Ref<GridObject> held = PieceInHand::FindHeld();
    const bool isPulling = held && held->IsDraggedOutOfTray();
    const bool isAllowed = !isPulling && std::ranges::find(m_InteractableButtonIds, tab->m_UIButtonID) != m_InteractableButtonIds.end();
    // The tap has flipped the tab: all get the looks that they should have.
    SetActiveButton(isAllowed ? tab->m_UIButtonID : m_PressedButtonId);
    if (isAllowed)
        NotifyObservers(sNotification(BUTTON_FIRE_KEY, tab->m_UIButtonID));
}
}
