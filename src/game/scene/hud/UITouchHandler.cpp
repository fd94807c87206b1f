/*
 * Sorts touches into taps and drags by the farthest distance a finger gets from where it went
 * down. A touch raises the down event first, then drag events once the threshold is crossed. When
 * the last finger lifts, a click comes before the release, unless it was a drag.
 */
#include "game/scene/hud/UITouchHandler.h"

#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(UITouchHandler, m_DragThresholdAsScreenWidthRatio)

void UITouchHandler::Initialize()
{
    m_TouchableComponent.RegisterTouchComponent(eTouchPriority::LOWEST);
    // One hand may hold the tablet while the other draws.
    m_TouchableComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    m_IsTouching = false;
    m_DraggedDistance = 0;
}

// At the default 0.05, a screen 2000 pixels wide needs more than 100 pixels of travel.
bool UITouchHandler::IsDragging() const { return m_DraggedDistance / float(Screen::Width()) > m_DragThresholdAsScreenWidthRatio; }

bool UITouchHandler::OnTouchBegan(const TouchEvent& event)
{
    m_IsTouching = true;
    m_DraggedDistance = 0;
    m_ScreenTouchDownDelegate.Raise(event.m_Position);
    return true;
}

void UITouchHandler::OnTouchMoved(const TouchEvent& event)
{
    const auto& fingers = m_TouchableComponent.GetTouchHandler().m_claimedTouches;
    const auto begin = fingers.find(event.m_Finger);
    if (!m_IsTouching || begin == fingers.end())
        return;
    // A thumb that rests is never quite still, and goes nowhere.
    m_DraggedDistance = std::max(m_DraggedDistance, Vector2::Distance(begin->second.m_Position, event.m_Position));
    // The distance kept is a maximum, so a stroke that returns to its start remains a drag and
    // gives no click.
    if (IsDragging())
        m_ScreenDraggedDelegate.Raise(event.m_Delta);
}

void UITouchHandler::OnTouchEnded(const TouchEvent& event)
{
    // Another finger may go on.
    if (!std::exchange(m_IsTouching, m_TouchableComponent.GetTouchHandler().m_claimedTouches.size() > 1))
        return;
    if (!IsDragging())
        m_ScreenClickeDelegate.Raise(event.m_Position);
    m_ScreenReleaseDelegate.Raise(event.m_Position);
    m_DraggedDistance = 0;
}
}
