#pragma once

#include "core/touch/ITouchHandler.h"
#include "core/touch/TouchPriority.h"

namespace game
{
// What the touch manager knows of one receiver: when it is asked, and which fingers it holds.
class TouchHandler : public Object
{
public:
    // The receiver lives as long as this.
    explicit TouchHandler(ITouchHandler& receiver) : m_delegate(receiver) {}

    eTouchPriority m_Priority = eTouchPriority::LOWEST;
    // A finger that it claims is not offered to those behind it.
    bool m_swallowsTouches = false;
    bool m_IsEnabled = true;
    // Takes a finger whatever else is on the screen; and lets go of those it holds for a new one.
    bool m_HandleMultipleTouch = false;
    bool m_CancelPreviousTouches = false;

    // The fingers that it holds, as they began. Emptied, it lets go of them silently.
    std::map<int, TouchEvent> m_claimedTouches;

    bool TouchBegan(const TouchEvent& event);
    void TouchMoved(const TouchEvent& event) { m_delegate.FingerMove(event); }
    void TouchEnded(const TouchEvent& event) { m_delegate.FingerEnd(event); }
    void TouchCanceled(const TouchEvent& event) { m_delegate.FingerCancel(event); }
    // Tells the receiver of each finger, where it began, and lets go.
    void CancelAllTouches();

    Ref<SceneObject> Owner() const { return m_delegate.Owner(); }
    std::string Describe() const override;

private:
    ITouchHandler& m_delegate;
};
}
