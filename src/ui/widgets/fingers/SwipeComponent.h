#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/resources/Calls.h"

namespace game
{
// How an area takes touches.
struct TouchHandlerParameters
{
    eTouchPriority m_Priority = eTouchPriority::CRITICAL;
    bool m_SwallowsTouches = false;
    bool m_HandleMultipleTouch = true;
    bool m_CancelPreviousTouches = true;
    ENGINE_RECORD(m_Priority, m_SwallowsTouches, m_HandleMultipleTouch, m_CancelPreviousTouches)
};

// Makes swipes of the fingers on its area: one at the end of each touch, and one whenever the finger has gone far enough.
class SwipeComponent : public Component, public ITouchable
{
    ENGINE_CLASS(SwipeComponent, Component)

public:
    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnCreate() override;
    void OnDestroy() override { m_Touch.UnregisterTouchComponent(); }

private:
    void Swipe(Vector2 end);

    // In pixels: shorter ones don't count, longer ones are told while the finger still moves.
    Vector2 m_MinThreshold, m_MaxThreshold{50, 50};
    TouchHandlerParameters m_TouchHandlerParameters;
    // With the way of the swipe, and with that of each move.
    Calls<Vector2> m_OnSwipeEvent, m_OnSwipeMoveEvent;

    TouchableComponent m_Touch{this, true};
    Vector2 m_TouchStartPosition;
    bool m_HasMoved = false;
};
}
