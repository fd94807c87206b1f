/*
 * Fades a ring in when its widget is selected while keys are in use, and out when it is
 * deselected. Selecting sets m_IsChosen; a toggle that changes its value only runs Show again,
 * which decides from both.
 */
#include "ui/toolkit/SelectionRing.h"

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Toggle.h"

namespace game
{
ENGINE_FIELDS(SelectionRing, m_Ring, m_OnlyWhileOn)

void SelectionRing::OnEnable()
{
    m_Ring->FadeAlphaTo(0, 0);
    if (const Ref<Toggle> toggle = Get<Toggle>())
        toggle->ValueChanged.AddOnce(this, &SelectionRing::OnValueChanged);
}

void SelectionRing::OnDisable()
{
    m_IsChosen = false;
    if (const Ref<Toggle> toggle = Get<Toggle>())
        toggle->ValueChanged.Remove(this, &SelectionRing::OnValueChanged);
}

void SelectionRing::OnSelect()
{
    m_IsChosen = EventSystem::AreKeysUsed();
    Show();
}

void SelectionRing::OnDeselect()
{
    m_IsChosen = false;
    Show();
}

void SelectionRing::Show()
{
    constexpr float SECONDS = 0.1f;
    // Without the flag or without a toggle, being chosen is enough.
    const Ref<Toggle> toggle = m_OnlyWhileOn ? Get<Toggle>() : nullptr;
    m_Ring->FadeAlphaTo(m_IsChosen && (!toggle || toggle->IsOn()) ? 1 : 0, SECONDS);
}
}
