#include "game/scene/hud/UITouchHandler.h"

#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(UITouchHandler, m_DragThresholdAsScreenWidthRatio)

void UITouchHandler::Initialize()
{
    m_TouchableComponent.RegisterTouchComponent(eTouchPriority::LOWEST);
    m_IsTouching = false;
    m_DraggedDistance = 0;
}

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
    if (!m_IsTouching)
        return;
    m_DraggedDistance += event.m_Delta.Length();
    if (IsDragging())
        m_ScreenDraggedDelegate.Raise(event.m_Delta);
}

void UITouchHandler::OnTouchEnded(const TouchEvent& event)
{
    if (!std::exchange(m_IsTouching, false))
        return;
    if (!IsDragging())
        m_ScreenClickeDelegate.Raise(event.m_Position);
    m_ScreenReleaseDelegate.Raise(event.m_Position);
}
}
