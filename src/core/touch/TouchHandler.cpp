/*
 * Stands between the touch manager and one receiver. It decides whether a new finger is offered,
 * and tells the receiver of each end before the finger leaves m_claimedTouches.
 */
#include "core/touch/TouchHandler.h"

namespace game
{
namespace
{
// Also when others are lifted as it comes: a click ends what the wheel does.
bool IsOnlyFinger()
{
    // The new finger is normally counted too, so 2 means that another one is still down.
    return std::ranges::count_if(Input::Touches(), [](const TouchEvent& touch) { return touch.m_Phase < eTouchPhase::ENDED; }) < 2;
}
}

bool TouchHandler::TouchBegan(const TouchEvent& event)
{
    if (!m_IsEnabled || (!m_HandleMultipleTouch && !IsOnlyFinger()))
        return false;
    // The receiver hears the end of its old fingers before it is asked about the new one.
    if (m_HandleMultipleTouch && m_CancelPreviousTouches)
        CancelAllTouches();
    return m_delegate.FingerBegin(event);
}

bool TouchHandler::HasOnlySlipped(const TouchEvent& event) const
{
    const auto begin = m_claimedTouches.find(event.m_Finger);
    return begin != m_claimedTouches.end() && Vector2::Distance(begin->second.m_Position, event.m_Position) <= TAP_SLIP;
}

Vector2 TouchHandler::BeginOf(const TouchEvent& event) const
{
    const auto begin = m_claimedTouches.find(event.m_Finger);
    return begin == m_claimedTouches.end() ? event.m_Position : begin->second.m_Position;
}

void TouchHandler::EndTouch(const TouchEvent& event)
{
    // While the receiver is told, the finger is still claimed. If it calls CancelAllTouches from
    // there, that ends here instead of going round again.
    if (std::ranges::find(m_EndingFingers, event.m_Finger) != m_EndingFingers.end())
        return;
    m_EndingFingers.push_back(event.m_Finger);
    // The receiver may destroy itself.
    const Ref<TouchHandler> self = this;
    if (event.m_Phase == eTouchPhase::ENDED)
        Guarded(this, "FingerEnd", [&] { m_delegate.FingerEnd(event); });
    else
        Guarded(this, "FingerCancel", [&] { m_delegate.FingerCancel(event); });
    // Once this is destroyed, its members must not be touched.
    if (!self)
        return;
    m_claimedTouches.erase(event.m_Finger);
    std::erase(m_EndingFingers, event.m_Finger);
}

void TouchHandler::CancelAllTouches()
{
    const Ref<TouchHandler> self = this;
    // Walks a copy, because EndTouch erases from the map.
    for (auto [finger, event] : std::map(m_claimedTouches))
        // The receiver may let go of others, or be gone, after each.
        if (self && Owner() && m_claimedTouches.contains(finger))
        {
            event.m_Phase = eTouchPhase::CANCELED;
            EndTouch(event);
        }
}

std::string TouchHandler::Describe() const
{
    const Ref<SceneObject> owner = Owner();
    return "touch handler of " + (owner ? owner->Describe() : "nobody");
}
}
