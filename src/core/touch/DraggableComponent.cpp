/*
 * Moves the owner's object by the way the finger has gone in the world since it came down, then
 * passes the move on to the owner.
 */
#include "core/touch/DraggableComponent.h"

namespace game
{
namespace
{
// 1 for each coordinate that follows.
constexpr Vector3 FOLLOWING[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {1, 0, 1}, {0, 1, 1}, {1, 1, 1}};
}

bool DraggableComponent::FingerBegin(const TouchEvent& event)
{
    if (!SliderComponent::FingerBegin(event))
        return false;
    if (!m_AssignedCamera)
        m_AssignedCamera = Camera::Main();
    m_ObjectAtBegin = Owner()->Position();
    // Must be set before FingerPoint, which reads it.
    m_Depth = m_AssignedCamera->WorldToScreen(m_ObjectAtBegin).z;
    m_FingerAtBegin = FingerPoint(event);
    return true;
}

void DraggableComponent::FingerMove(const TouchEvent& event)
{
    if (!Owner())
        return;
    // For XZ_AXIS the factor is (1, 0, 1), so a way of (2, 3, 1) becomes (2, 0, 1).
    Owner()->SetPosition(m_ObjectAtBegin + (FingerPoint(event) - m_FingerAtBegin) * FOLLOWING[int(m_Axis)]);
    SliderComponent::FingerMove(event);
}

Vector3 DraggableComponent::FingerPoint(const TouchEvent& event) const
{
    return m_AssignedCamera->ScreenToWorld({event.m_Position.x, event.m_Position.y, m_Depth});
}
}
