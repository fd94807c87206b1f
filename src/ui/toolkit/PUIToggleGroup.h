#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Toggle.h"

namespace game
{
// Toggles of which one is on at a time, and which tell which it is.
class PUIToggleGroup : public ToggleGroup
{
    ENGINE_CLASS(PUIToggleGroup, ToggleGroup)

public:
    // Once for each change, with the one that is on now, or none.
    Event<Ref<Toggle>> ActiveToggleChanged;

    void AddToggle(Ref<Toggle> toggle);
    void RemoveToggle(Ref<Toggle> toggle);

    void Register(Ref<Toggle> toggle) override;
    void Unregister(Ref<Toggle> toggle) override;

private:
    void OnValueChanged(bool isOn);

    Ref<Toggle> m_SelectedToggle;
};
}
