/*
 * Turns one touch over a list into a state, a substate and a drag position, which the list can
 * read back. The handlers write these fields first and then pass this object to the list's
 * OnTouchStart, OnTouchMoved or OnTouchEnd, so that order matters. Travel is measured from where
 * the touch began, not from the event before. Without a list, no touch is accepted.
 */
#include "ui/widgets/lists/ScrollTouchController.h"

#include "engine/physics/Collider.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/lists/BaseItemController.h"

namespace game
{
ENGINE_FIELDS(ScrollTouchController, m_ScrollItemController, m_DraggingOutsideCancels, m_AssignedCamera, m_HandleMutipleTouch,
              m_CancelPreviousTouches, m_DragDeltaTolerance, m_TouchFactor)

void ScrollTouchController::OnCreate()
{
    if (m_ScrollItemController)
        RegisterObserver(m_ScrollItemController);
}

void ScrollTouchController::OnStart()
{
    if (!m_AssignedCamera)
        m_AssignedCamera = CameraManager::Instance()->GUICamera();
    m_Touch.RegisterTouchComponent(m_ScrollItemController ? m_ScrollItemController->TouchPriority() : eTouchPriority::INTERFACE6);
    m_Touch.GetTouchHandler().m_HandleMultipleTouch = m_HandleMutipleTouch;
    m_Touch.GetTouchHandler().m_CancelPreviousTouches = m_CancelPreviousTouches;
}

void ScrollTouchController::OnDestroy()
{
    Super::OnDestroy();
    m_Touch.UnregisterTouchComponent();
}

Vector3 ScrollTouchController::FingerPoint(const TouchEvent& event, float depth) const
{
    return m_AssignedCamera->ScreenToWorld({event.m_Position.x, event.m_Position.y, depth});
}

bool ScrollTouchController::IsTouchInsideCollider(const TouchEvent& event) const
{
    const Bounds area = Get<Collider>()->WorldBounds();
    // Compared on the screen, since the event carries screen positions.
    const Vector3 low = m_AssignedCamera->WorldToScreen(area.m_Min), high = m_AssignedCamera->WorldToScreen(area.m_Max);
    return m_ScrollItemController->IsVertical() ? event.m_Position.x >= low.x && event.m_Position.x <= high.x
                                                : event.m_Position.y >= low.y && event.m_Position.y <= high.y;
}

bool ScrollTouchController::OnTouchBegan(const TouchEvent& event)
{
    if (!m_ScrollItemController || m_ScrollItemController->IsItemContainerDragged() || m_ScrollItemController->ItemContainers().empty())
        return false;
    m_TouchState = eTouchState::TOUCH_START;
    m_TouchSubState = eTouchSubState::TOUCH_FAIL;
    m_LastTouchedPosition = FingerPoint(event);
    m_DragPositionOffset = Owner()->Position();
    // The depth must be known before the next line takes the finger's point at it.
    m_Depth = m_AssignedCamera->WorldToScreen(Owner()->Position()).z;
    m_OffSet = Owner()->Position() - FingerPoint(event, m_Depth);
    return m_ScrollItemController->OnTouchStart(this);
}

void ScrollTouchController::OnTouchMoved(const TouchEvent& event)
{
    if (m_ScrollItemController->IsItemContainerDragged())
    {
        // While a slot is dragged this touch must not count as a scroll. The list still hears of
        // it, with the drag position left as it was.
        m_TouchSubState = eTouchSubState::TOUCH_FAIL;
        return m_ScrollItemController->OnTouchMoved(this);
    }
    // m_LastTouchedPosition stays at the start of the touch, so the factor scales the whole
    // travel: with 2, a finger 30 units on puts the position 60 units from where the area stood.
    const Vector3 way = (FingerPoint(event, m_Depth) - m_LastTouchedPosition) * m_TouchFactor;
    const Vector3 dragged = m_LastTouchedPosition + way + m_OffSet;
    m_DragPositionOffset = {dragged.x, dragged.y, Owner()->Position().z};
    if (m_TouchSubState == eTouchSubState::TOUCH_OUTSIDE)
        return;

    // The list hears once that the finger has left; the check above holds back the later moves.
    if (m_DraggingOutsideCancels && !IsTouchInsideCollider(event))
        m_TouchSubState = eTouchSubState::TOUCH_OUTSIDE;
    else
    {
        const Vector3 travel = FingerPoint(event) - m_LastTouchedPosition;
        const bool isVertical = m_ScrollItemController->IsVertical();
        const float tolerance = isVertical ? m_DragDeltaTolerance.y : m_DragDeltaTolerance.x;
        // The length counts both directions: with a tolerance of 10, a travel of (6, 9) is about
        // 10.8 long and passes. A travel for which Along gives 0 doesn't, however long.
        if (m_ScrollItemController->Along(travel) == 0 || Vector2{travel.x, travel.y}.Length() <= tolerance)
            return;
        m_TouchState = eTouchState::TOUCH_MOVE;
        m_TouchSubState = eTouchSubState::TOUCH_SCROLL;
    }
    m_ScrollItemController->OnTouchMoved(this);
}

void ScrollTouchController::OnTouchEnded(const TouchEvent&)
{
    // TOUCH_END lasts only for the call below. The substate is cleared after it, so the list can
    // still tell a scroll from a tap.
    m_TouchState = eTouchState::TOUCH_END;
    if (m_ScrollItemController)
        m_ScrollItemController->OnTouchEnd(this);
    m_TouchState = eTouchState::TOUCH_FAIL;
    m_TouchSubState = eTouchSubState::TOUCH_FAIL;
}
}
