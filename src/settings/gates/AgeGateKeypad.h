#pragma once

#include "settings/gates/IAgeGateKeypad.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
// Types a digit.
class AgeGateKeypadButton : public PUIButton
{
    ENGINE_CLASS(AgeGateKeypadButton, PUIButton)

public:
    int ButtonNumber() const { return m_ButtonNumber; }

private:
    int m_ButtonNumber = 0;
};

// All keys of a card: those with digits, from 0 to 9, and behind them those with pictures, which stand for their texts.
class AgeGateKeypad : public Component, public IAgeGateKeypad
{
    ENGINE_CLASS(AgeGateKeypad, Component)

public:
    const std::vector<Ref<PUIButton>>& Buttons() const { return m_Buttons; }
    // In the order of their digits.
    const std::vector<Ref<PUIText>>& ButtonDigitTexts() const { return m_ButtonDigitTexts; }

    void SetInteractable(bool isInteractable) override;
    void SetEnableOkButton(bool isEnabled) override;
    void SetEnableResetInputButton(bool isEnabled) override;
    void PressButton(int index) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnButtonReleased(Ref<IPUIButton> button);
    void OnOkButtonReleased(Ref<IPUIButton>) { OKButtonReleased.Raise(); }
    void OnResetInputButtonReleased(Ref<IPUIButton>) { ResetInputButtonReleased.Raise(); }

    std::vector<Ref<PUIButton>> m_Buttons;
    std::vector<Ref<PUIText>> m_ButtonDigitTexts;
    Ref<PUIButton> m_OKButton, m_ResetInputButton;
    // Ends a typed number where the keypad has no OK key.
    Ref<PUIButton> m_EndButton;
};
}
