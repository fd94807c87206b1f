/*
 * Passes presses of buttons in the world on to the events of the keypad. While the component is
 * enabled it observes its buttons; their notifications arrive in OnNotify, which tells OK and
 * reset from the other keys and raises the matching event. PressButton works the same buttons from
 * code.
 */
#include "settings/gates/legacy/LegacyAgeGateKeypad.h"

namespace game
{
ENGINE_FIELDS(LegacyAgeGateKeypad)

void LegacyAgeGateKeypad::SetButtons(std::vector<Ref<UIButton>> buttons, Ref<UIButton> ok, Ref<UIButton> reset)
{
    // OnDisable finds the old buttons through the fields, so it must run before they are
    // overwritten; otherwise those buttons would keep this observer.
    OnDisable();
    m_Buttons = std::move(buttons);
    m_OKButton = ok;
    m_ResetInputButton = reset;
    if (IsActiveAndEnabled())
        OnEnable();
}

std::vector<Ref<UIButton>> LegacyAgeGateKeypad::AllButtons() const
{
    std::vector<Ref<UIButton>> all = m_Buttons;
    all.insert(all.end(), {m_OKButton, m_ResetInputButton});
    // OK and reset may be null, and the loops over this list use each entry without a check.
    std::erase(all, nullptr);
    return all;
}

void LegacyAgeGateKeypad::OnEnable()
{
    for (const Ref<UIButton>& button : AllButtons())
        button->RegisterObserver(this);
}

void LegacyAgeGateKeypad::OnDisable()
{
    for (const Ref<UIButton>& button : AllButtons())
        button->UnregisterObserver(this);
}

void LegacyAgeGateKeypad::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const Ref<UIButton> button = Cast<UIButton>(subject);
    if (!button || !button->IsFired(subject, arguments))
        return;
    // Other keys send their id as text: the button with id 7 raises "7", wherever it stands in the
    // list.
    if (button == m_OKButton)
        OKButtonReleased.Raise();
    else if (button == m_ResetInputButton)
        ResetInputButtonReleased.Raise();
    else
        ButtonReleased.Raise(std::to_string(button->m_UIButtonID), "");
}

void LegacyAgeGateKeypad::SetInteractable(bool isInteractable)
{
    for (const Ref<UIButton>& button : AllButtons())
        button->SetEnabled(isInteractable);
}

void LegacyAgeGateKeypad::SetEnableOkButton(bool isEnabled)
{
    if (m_OKButton)
        m_OKButton->Owner()->SetActive(isEnabled);
}

void LegacyAgeGateKeypad::SetEnableResetInputButton(bool isEnabled)
{
    if (m_ResetInputButton)
        m_ResetInputButton->Owner()->SetActive(isEnabled);
}

void LegacyAgeGateKeypad::PressButton(int index)
{
    // The index is a place in the list, not an id; one outside the list presses nothing.
    const Ref<UIButton> button = index >= 0 && index < int(m_Buttons.size()) ? m_Buttons[std::size_t(index)] : nullptr;
    if (!button || !button->OnButtonDown())
        return;
    button->OnButtonUp();
    button->OnButtonFire();
}
}
