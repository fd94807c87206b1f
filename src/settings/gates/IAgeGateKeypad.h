#pragma once

#include "engine/Engine.h"

namespace game
{
// The keys with which a gate is answered.
class IAgeGateKeypad
{
public:
    virtual ~IAgeGateKeypad() = default;

    // What a key stands for, and what is written on it where that differs from language to language.
    Event<std::string, std::string> ButtonReleased;
    Event<> OKButtonReleased, ResetInputButtonReleased;

    virtual void SetInteractable(bool isInteractable) = 0;
    virtual void SetEnableOkButton(bool isEnabled) = 0;
    virtual void SetEnableResetInputButton(bool isEnabled) = 0;
    // As a tap would, for those who type. Digits come first, from 0 to 9. Nothing happens where there is no such key.
    virtual void PressButton(int index) = 0;
};
}
