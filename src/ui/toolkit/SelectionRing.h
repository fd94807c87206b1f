#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Pointer.h"

namespace game
{
// Shows what the arrow keys have chosen: a ring around the widget on the same object. Fingers need none.
class SelectionRing : public Component, public ISelectHandler
{
    ENGINE_CLASS(SelectionRing, Component)

public:
    void OnSelect() override;
    void OnDeselect() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnValueChanged(bool) { Show(); }
    void Show();

    Ref<Graphic> m_Ring;
    // For a toggle whose colours tell that it is chosen as long as it is off.
    bool m_OnlyWhileOn = false;

    bool m_IsChosen = false;
};
}
