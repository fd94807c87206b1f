#pragma once

#include "core/touch/BaseTouchComponent.h"
#include "core/touch/IButton.h"

namespace game
{
// How far a press has come, as buttons tell their observers.
enum class eButtonState
{
    BUTTON_IDLE,
    BUTTON_DOWN,
    BUTTON_UP,
    BUTTON_CANCEL,
    BUTTON_FIRE,
};

// Makes presses of the fingers on its owner.
class ButtonComponent : public BaseTouchComponent
{
public:
    template <TouchOwner<IButton> T>
    explicit ButtonComponent(T* owner) : BaseTouchComponent(owner, true), m_ButtonObj(owner)
    {
    }

    // A finger that moves so many pixels cancels the press; 0 for never.
    float m_CancelThreshold = 0;
    // Kept by the owner.
    eButtonState m_ButtonState = eButtonState::BUTTON_IDLE;

    bool FingerBegin(const TouchEvent& event) override;
    void FingerMove(const TouchEvent& event) override;
    void FingerEnd(const TouchEvent& event) override;
    void FingerCancel(const TouchEvent&) override { m_ButtonObj->OnButtonCancel(); }

private:
    bool IsFingerOver(int fingerId) const;
    bool HasSlippedOff(const TouchEvent& event);

    Ref<IButton> m_ButtonObj;
    // In seconds. A thumb that lies there for longer holds the device, and presses nothing as it leaves.
    static constexpr double LONGEST_PRESS = 4;
    double m_PressedSince = 0;
};
}
