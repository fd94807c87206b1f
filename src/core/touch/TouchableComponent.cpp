/*
 * Records the phase of each event before handing it to the owner. Lifting and cancelling both
 * arrive there as OnTouchEnded.
 */
#include "core/touch/TouchableComponent.h"

namespace game
{
bool TouchableComponent::FingerBegin(const TouchEvent& event)
{
    m_State = eTouchPhase::BEGAN;
    return m_DraggableObj->OnTouchBegan(event);
}

void TouchableComponent::FingerMove(const TouchEvent& event)
{
    m_State = eTouchPhase::MOVED;
    m_DraggableObj->OnTouchMoved(event);
}

void TouchableComponent::FingerEnd(const TouchEvent& event)
{
    // Also true before the first touch, since the state starts as CANCELED.
    if (m_State == eTouchPhase::CANCELED)
        return;
    m_State = eTouchPhase::ENDED;
    m_DraggableObj->OnTouchEnded(event);
}

void TouchableComponent::FingerCancel(const TouchEvent& event)
{
    if (m_State == eTouchPhase::ENDED)
        return;
    m_State = eTouchPhase::CANCELED;
    m_DraggableObj->OnTouchEnded(event);
}
}
