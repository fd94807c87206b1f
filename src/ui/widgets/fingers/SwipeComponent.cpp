/*
 * Turns touches into swipes, measured from a start position. A move beyond the upper threshold
 * raises a swipe and starts the next one there, so one long touch can give several; the end of the
 * touch raises what is left, if that is above the lower threshold. Each move is also told by
 * itself, after the swipe it may have caused.
 */
#include "ui/widgets/fingers/SwipeComponent.h"

namespace game
{
ENGINE_FIELDS(SwipeComponent, m_MinThreshold, m_MaxThreshold, m_TouchHandlerParameters, m_OnSwipeEvent, m_OnSwipeMoveEvent)

void SwipeComponent::OnCreate()
{
    m_Touch.RegisterTouchComponent(m_TouchHandlerParameters.m_Priority);
    TouchHandler& handler = m_Touch.GetTouchHandler();
    handler.m_swallowsTouches = m_TouchHandlerParameters.m_SwallowsTouches;
    handler.m_HandleMultipleTouch = m_TouchHandlerParameters.m_HandleMultipleTouch;
    handler.m_CancelPreviousTouches = m_TouchHandlerParameters.m_CancelPreviousTouches;
}

bool SwipeComponent::OnTouchBegan(const TouchEvent& event)
{
    m_TouchStartPosition = event.m_Position;
    m_HasMoved = false;
    return true;
}

void SwipeComponent::OnTouchMoved(const TouchEvent& event)
{
    // Only lengths are compared: 50, 50 is 5000 squared, about 70.7 pixels in whatever direction.
    // A way of 60, 40 gives 5200 and counts; 70, 0 gives 4900 and doesn't.
    if ((event.m_Position - m_TouchStartPosition).SquaredLength() > m_MaxThreshold.SquaredLength())
    {
        Swipe(event.m_Position);
        m_TouchStartPosition = event.m_Position;
    }
    m_HasMoved = true;
    m_OnSwipeMoveEvent.Raise(event.m_Delta);
}

void SwipeComponent::OnTouchEnded(const TouchEvent& event)
{
    // Who has heard of moves has to hear that the finger is gone, also when nothing is left of its way.
    if (m_HasMoved && event.m_Position == m_TouchStartPosition)
        m_OnSwipeEvent.Raise({});
    else
        Swipe(event.m_Position);
}

void SwipeComponent::Swipe(Vector2 end)
{
    const Vector2 way = end - m_TouchStartPosition;
    if (way.SquaredLength() > m_MinThreshold.SquaredLength())
        m_OnSwipeEvent.Raise(way);
}
}
