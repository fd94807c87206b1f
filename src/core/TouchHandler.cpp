#include "core/TouchHandler.h"

namespace game
{
namespace
{
// Whether a finger comes alone, or just when the only other one is lifted.
bool IsOnlyFinger()
{
    const auto& touches = Input::Touches();
    const auto isOver = [](const TouchEvent& touch) { return touch.m_Phase >= eTouchPhase::ENDED; };
    const auto begins = [](const TouchEvent& touch) { return touch.m_Phase == eTouchPhase::BEGAN; };
    return touches.size() < 2 ||
           (touches.size() == 2 && ((begins(touches[0]) && isOver(touches[1])) || (isOver(touches[0]) && begins(touches[1]))));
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
