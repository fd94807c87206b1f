/*
 * Lets the owner's OnTapped decide at the begin whether the finger is claimed, and ignores the
 * rest of the touch.
 */
#pragma once

#include "core/touch/BaseTouchComponent.h"
#include "core/touch/ITappable.h"

namespace game
{
// Tells its owner of taps, when the finger goes down.
class TappableComponent : public BaseTouchComponent
{
public:
    template <TouchOwner<ITappable> T>
    explicit TappableComponent(T* owner) : BaseTouchComponent(owner, true), m_TappableObj(owner)
    {
    }

    // The wheel is refused before the owner is asked, so it never counts as a tap.
    bool FingerBegin(const TouchEvent& event) override { return !event.m_IsWheel && m_TappableObj->OnTapped(event); }
    void FingerMove(const TouchEvent&) override {}
    void FingerEnd(const TouchEvent&) override {}
    void FingerCancel(const TouchEvent&) override {}

private:
    Ref<ITappable> m_TappableObj;
};
}
