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
    // Pixels by which the finger of a small child slips while it taps.
    static constexpr float TAP_SLIP = 30;
    // Whether a finger that it holds is still about where it came down.
    bool HasOnlySlipped(const TouchEvent& event) const;
    // Where its finger came down.
    Vector2 BeginOf(const TouchEvent& event) const;

    bool TouchBegan(const TouchEvent& event);
    void TouchMoved(const TouchEvent& event) { m_delegate.FingerMove(event); }
    // Tells the receiver of the end, by the event's phase, and then lets go of the finger. One that ends already doesn't end again,
    // whatever the receiver does about it; what it throws is logged.
    void EndTouch(const TouchEvent& event);
    // Ends each finger as cancelled, where it began.
    void CancelAllTouches();

    // None once the receiver's component is destroyed: then nothing reaches it any more.
    Ref<SceneObject> Owner() const { return m_delegate.Owner(); }
    std::string Describe() const override;

private:
    ITouchHandler& m_delegate;
    // Those whose end the receiver is being told of.
    std::vector<int> m_EndingFingers;
};
}
