/*
 * Passes the touch of a single finger on to the owner's ITouchable, which decides at the begin
 * whether to claim it.
 */
#pragma once

#include "core/touch/BaseTouchComponent.h"
#include "core/touch/ITouchable.h"

namespace game
{
// Leads one finger at a time to its owner.
class SliderComponent : public BaseTouchComponent
{
public:
    template <TouchOwner<ITouchable> T>
    explicit SliderComponent(T* owner) : BaseTouchComponent(owner, true), m_DraggableObj(owner)
    {
    }

    // The touch manager enters a finger as claimed after this returns true, so the check sees
    // earlier ones only.
    bool FingerBegin(const TouchEvent& event) override { return !IsHoldingFinger() && m_DraggableObj->OnTouchBegan(event); }
    void FingerMove(const TouchEvent& event) override { m_DraggableObj->OnTouchMoved(event); }
    void FingerEnd(const TouchEvent& event) override { m_DraggableObj->OnTouchEnded(event); }
    void FingerCancel(const TouchEvent& event) override { m_DraggableObj->OnTouchEnded(event); }

private:
    Ref<ITouchable> m_DraggableObj;
};
}
