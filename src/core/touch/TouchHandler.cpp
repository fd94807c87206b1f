#include "core/touch/TouchHandler.h"

namespace game
{
namespace
{
// Also when others are lifted as it comes: a click ends what the wheel does.
bool IsOnlyFinger()
{
    return std::ranges::count_if(Input::Touches(), [](const TouchEvent& touch) { return touch.m_Phase < eTouchPhase::ENDED; }) < 2;
}
}

bool TouchHandler::TouchBegan(const TouchEvent& event)
{
    if (!m_IsEnabled || (!m_HandleMultipleTouch && !IsOnlyFinger()))
        return false;
    if (m_HandleMultipleTouch && m_CancelPreviousTouches)
        CancelAllTouches();
    return m_delegate.FingerBegin(event);
}

void TouchHandler::CancelAllTouches()
{
    // The receiver may let go of others, or be gone, after each.
    const Ref<TouchHandler> self = this;
    while (self && !m_claimedTouches.empty())
    {
        TouchEvent event = m_claimedTouches.begin()->second;
        event.m_Phase = eTouchPhase::CANCELED;
        m_delegate.FingerCancel(event);
        if (self)
            m_claimedTouches.erase(event.m_Finger);
    }
}

std::string TouchHandler::Describe() const
{
    const Ref<SceneObject> owner = Owner();
    return "touch handler of " + (owner ? owner->Describe() : "nobody");
}
}
