/*
 * Listens to each toggle from its registration until it leaves, and tells when the active one has
 * become another.
 */
#include "ui/toolkit/PUIToggleGroup.h"

namespace game
{
ENGINE_FIELDS(PUIToggleGroup)

void PUIToggleGroup::AddToggle(Ref<Toggle> toggle)
{
    if (toggle && toggle->Group() != this)
        toggle->SetGroup(this);
}

void PUIToggleGroup::RemoveToggle(Ref<Toggle> toggle)
{
    if (toggle && toggle->Group() == this)
        toggle->SetGroup({});
}

void PUIToggleGroup::Register(Ref<Toggle> toggle)
{
    Super::Register(toggle);
    toggle->ValueChanged.AddOnce(this, &PUIToggleGroup::OnValueChanged);
}

void PUIToggleGroup::Unregister(Ref<Toggle> toggle)
{
    toggle->ValueChanged.Remove(this, &PUIToggleGroup::OnValueChanged);
    Super::Unregister(toggle);
}

void PUIToggleGroup::OnValueChanged(bool)
{
    // Several toggles may report one switch. The active one is stored before the event is raised,
    // so a report that finds it unchanged raises nothing.
    if (const Ref<Toggle> active = ActiveToggle(); std::exchange(m_SelectedToggle, active) != active)
        ActiveToggleChanged.Raise(active);
}
}
