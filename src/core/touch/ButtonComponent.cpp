/*
 * Turns the begin, moves and end of a finger into calls on the owner's IButton. The hits that the
 * touch manager remembers for the held fingers decide between down and up, and at the end between
 * fire and cancel. A finger off the button still counts if it has hardly moved and the button lies
 * where it came down.
 */
#include "core/touch/ButtonComponent.h"

#include "core/touch/TouchManager.h"

namespace game
{
bool ButtonComponent::IsFingerOver(int fingerId) const { return TouchManager::Instance()->IsFingerOver(fingerId, Owner()); }

// One that taps near the edge is meant all the same, as long as the button is still there.
bool ButtonComponent::HasSlippedOff(const TouchEvent& event)
{
    const TouchHandler& handler = GetTouchHandler();
    return handler.HasOnlySlipped(event) && TouchManager::Instance()->IsAt(handler.BeginOf(event), Owner());
}

bool ButtonComponent::FingerBegin(const TouchEvent& event)
{
    if (event.m_IsWheel)
        return false;
    m_PressedSince = GameTime();
    return m_ButtonObj->OnButtonDown();
}

void ButtonComponent::FingerMove(const TouchEvent& event)
{
    if (m_CancelThreshold > 0 && Vector2::Distance(GetTouchHandler().BeginOf(event), event.m_Position) >= m_CancelThreshold)
        GetTouchHandler().CancelAllTouches();
    const auto& held = GetTouchHandler().m_claimedTouches;
    if (std::ranges::any_of(held, [&](const auto& finger) { return IsFingerOver(finger.first); }) || HasSlippedOff(event))
        m_ButtonObj->OnButtonDown();
    else
        m_ButtonObj->OnButtonUp();
}

// EndTouch erases the finger only after this call, so its begin can still be read here.
void ButtonComponent::FingerEnd(const TouchEvent& event)
{
    // Another finger may still hold it down.
    for (const auto& [fingerId, begin] : GetTouchHandler().m_claimedTouches)
        if (fingerId != event.m_Finger && IsFingerOver(fingerId))
            return;
    const bool hasHeldDevice = GameTime() - m_PressedSince > LONGEST_PRESS;
    if (!hasHeldDevice && (IsFingerOver(event.m_Finger) || HasSlippedOff(event)))
    {
        // Noted before the button fires, since what it does may take the button away.
        TouchManager::Instance()->ExpectSecondTap(Owner(), GetTouchHandler().BeginOf(event));
        m_ButtonObj->OnButtonFire();
    }
    else
        m_ButtonObj->OnButtonCancel();
}
}
