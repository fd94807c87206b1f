/*
 * Gathers the keys of a card into three events: one that carries what was typed, one for OK and
 * one for resetting the input. It listens to its keys from OnEnable to OnDisable, and keys that a
 * card lacks are skipped. PressButton sends a key through the steps of a tap, so that typing and
 * tapping take the same way.
 */
#include "settings/gates/AgeGateKeypad.h"

#include "engine/canvas/EventSystem.h"

namespace game
{
ENGINE_FIELDS(AgeGateKeypadButton, m_ButtonNumber)
ENGINE_FIELDS(AgeGateKeypad, m_Buttons, m_ButtonDigitTexts, m_OKButton, m_ResetInputButton, m_EndButton)

void AgeGateKeypad::OnEnable()
{
    for (const Ref<PUIButton>& button : m_Buttons)
        if (button)
            button->Released.AddOnce(this, &AgeGateKeypad::OnButtonReleased);
    if (m_OKButton)
        m_OKButton->Released.AddOnce(this, &AgeGateKeypad::OnOkButtonReleased);
    if (m_ResetInputButton)
        m_ResetInputButton->Released.AddOnce(this, &AgeGateKeypad::OnResetInputButtonReleased);
}

void AgeGateKeypad::OnDisable()
{
    for (const Ref<PUIButton>& button : m_Buttons)
        if (button)
            button->Released.Remove(this, &AgeGateKeypad::OnButtonReleased);
    if (m_OKButton)
        m_OKButton->Released.Remove(this, &AgeGateKeypad::OnOkButtonReleased);
    if (m_ResetInputButton)
        m_ResetInputButton->Released.Remove(this, &AgeGateKeypad::OnResetInputButtonReleased);
}

void AgeGateKeypad::OnButtonReleased(Ref<IPUIButton> button)
{
    const Ref<PUIButton> key = Cast<PUIButton>(button);
    const std::string text = key->GetText() ? key->GetText()->GetText() : "";
    // A digit key sends its number as the value and its text beside it, so a 7 shown in another
    // script still arrives as "7". Any other key sends its text as the value, with nothing
    // localized.
    if (const Ref<AgeGateKeypadButton> digit = Cast<AgeGateKeypadButton>(button))
        ButtonReleased.Raise(std::to_string(digit->ButtonNumber()), text);
    else
        ButtonReleased.Raise(text, "");
}

void AgeGateKeypad::SetInteractable(bool isInteractable)
{
    for (const Ref<PUIButton>& button : m_Buttons)
        if (button)
            button->SetInteractable(isInteractable);
    for (const Ref<PUIButton>& button : {m_OKButton, m_ResetInputButton})
        if (button)
            button->SetInteractable(isInteractable);
}

void AgeGateKeypad::SetEnableOkButton(bool isEnabled)
{
    // This hides the whole key, where SetInteractable changes only whether it can be used.
    if (m_OKButton)
        m_OKButton->Owner()->SetActive(isEnabled);
}

void AgeGateKeypad::SetEnableResetInputButton(bool isEnabled)
{
    if (m_ResetInputButton)
        m_ResetInputButton->Owner()->SetActive(isEnabled);
}

void AgeGateKeypad::PressButton(int index)
{
    // An index outside the list gives no key, and a hidden key can't be typed either.
    const Ref<PUIButton> button = index >= 0 && index < int(m_Buttons.size()) ? m_Buttons[std::size_t(index)] : nullptr;
    if (!button || !button->Owner()->IsActive())
        return;
    button->Select();
    // One pointer goes through all steps in the order of a real tap, so the key isn't left pressed
    // or hovered.
    sPointer finger{.m_Over = button->Owner(), .m_Pressed = button->Owner()};
    button->OnPointerEnter(finger);
    button->OnPointerDown(finger);
    button->OnPointerUp(finger);
    button->OnPointerClick(finger);
    button->OnPointerExit(finger);
    // So that the return key ends the number, and doesn't type its last digit again.
    const Ref<PUIButton> end = m_OKButton ? m_OKButton : m_EndButton;
    // Where the end key is missing or hidden, nothing stays selected.
    if (const Ref<EventSystem> events = EventSystem::Current())
        events->SetSelected(end && end->Owner()->IsActive() ? end->Owner() : nullptr);
}
}
