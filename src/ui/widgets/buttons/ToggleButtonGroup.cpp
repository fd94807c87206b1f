/*
 * Observes a list of toggles from the start on. When one of them fires, it is switched on, those
 * with other ids are switched off, and its id goes to the group's own observers.
 */
#include "ui/widgets/buttons/ToggleButtonGroup.h"

#include "ui/widgets/buttons/UIToggleButton.h"

namespace game
{
ENGINE_FIELDS(ToggleButtonGroup, m_ToggleBtnList)

void ToggleButtonGroup::OnStart()
{
    Super::OnStart();
    RegisterToggleBtnList();
}

void ToggleButtonGroup::RegisterToggleBtnList()
{
    for (const Ref<UIToggleButton>& toggle : m_ToggleBtnList)
        if (toggle)
            toggle->RegisterObserver(this);
}

void ToggleButtonGroup::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const Ref<UIToggleButton> toggle = Cast<UIToggleButton>(subject);
    if (!toggle || arguments.Get<eButtonState>() != eButtonState::BUTTON_FIRE)
        return;
    // The toggles change first, so observers already find the new state.
    SetActiveButton(toggle->m_UIButtonID);
    NotifyObservers(toggle->m_UIButtonID);
}

// An id that no toggle has switches them all off.
void ToggleButtonGroup::SetActiveButton(int buttonId)
{
    for (const Ref<UIToggleButton>& toggle : m_ToggleBtnList)
        toggle->SetButtonOn(toggle->m_UIButtonID == buttonId);
}
}
