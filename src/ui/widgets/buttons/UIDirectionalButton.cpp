/*
 * Turns a finger on one collider into presses of two buttons. UpdateDirection finds the half under
 * the finger, and SetDirection presses that button, cancels the other and tells observers; sliding
 * off the area cancels both. The buttons are worked through their own OnButtonDown and
 * OnButtonCancel, and do not fire from here.
 */
#include "ui/widgets/buttons/UIDirectionalButton.h"

#include "engine/physics/Collider.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(UIDirectionalButton, m_ButtonLeft, m_ButtonRight, m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches)

void UIDirectionalButton::OnStart()
{
    m_Touch.RegisterTouchComponent(m_TouchPriority);
    m_Touch.GetTouchHandler().m_swallowsTouches = m_SwallowsTouches;
    m_Touch.GetTouchHandler().m_HandleMultipleTouch = m_UseMultiTouches;
}

void UIDirectionalButton::OnDestroy()
{
    Super::OnDestroy();
    m_Touch.UnregisterTouchComponent();
}

bool UIDirectionalButton::OnTouchBegan(const TouchEvent& event)
{
    UpdateDirection(event);
    return true;
}

void UIDirectionalButton::UpdateDirection(const TouchEvent& event)
{
    const Bounds area = Get<Collider>()->WorldBounds();
    Vector3 finger = CameraManager::Instance()->GUICamera()->ScreenToWorld({event.m_Position.x, event.m_Position.y, 0});
    // Brings the finger to the depth of the area, so that Contains judges only x and y.
    finger.z = area.Centre().z;
    if (!area.Contains(finger))
        SetDirection(eDirection::NONE);
    else
        SetDirection(finger.x < area.Centre().x ? eDirection::LEFT : eDirection::RIGHT);
}

void UIDirectionalButton::SetDirection(eDirection direction)
{
    // Moves within one half end here, so a change brings one down and one notice, however long the
    // finger stays.
    if (m_CurrentDirection == direction)
        return;
    for (const auto& [side, button] : {std::pair(eDirection::LEFT, m_ButtonLeft), std::pair(eDirection::RIGHT, m_ButtonRight)})
        if (side == direction)
            button->OnButtonDown();
        else
            button->OnButtonCancel();
    m_CurrentDirection = direction;
    NotifyObservers(direction);
}

void UIDirectionalButton::OnTouchEnded(const TouchEvent&)
{
    // With NONE both are cancelled already. Observers are told even then, so a touch ends with a
    // NONE.
    if (m_CurrentDirection != eDirection::NONE)
        (m_CurrentDirection == eDirection::LEFT ? m_ButtonLeft : m_ButtonRight)->OnButtonCancel();
    m_CurrentDirection = eDirection::NONE;
    NotifyObservers(m_CurrentDirection);
}
}
