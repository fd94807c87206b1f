/*
 * Follows one touch by its id and tells how far it went. Each frame keeps the old position first
 * and then moves to the touch, so the difference between the two is the way of that frame.
 */
#include "ui/widgets/fingers/FingerComponent.h"

#include "core/extensions/VectorExtensions.h"
#include "engine/input/Input.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(FingerComponent, m_Camera)

void FingerComponent::OnFrame()
{
    m_LastPosition = Position();
    SetPosition();
}

void FingerComponent::InitPosition()
{
    SetPosition();
    m_LastPosition = Position();
}

void FingerComponent::SetPosition()
{
    if (!m_Camera)
        m_Camera = CameraManager::Instance()->MainCamera();
    const auto& touches = Input::Touches();
    // Without a touch of this id the marker stays where it is. Otherwise its own screen depth goes
    // into the conversion, which keeps its distance from the camera.
    const auto touch = std::ranges::find(touches, m_FingerId, &sTouch::m_Finger);
    if (IsActive() && m_Camera && touch != touches.end())
        Owner()->SetPosition(m_Camera->ScreenToWorld({touch->m_Position.x, touch->m_Position.y, m_Camera->WorldToScreen(Position()).z}));
}

bool FingerComponent::IsMoving(bool useThreshold) const
{
    constexpr float MOVE_THRESHOLD = 0.001f;
    const float way = DeltaPosition().Length();
    return useThreshold ? way > MOVE_THRESHOLD : way > 0;
}

bool FingerComponent::IsMovingInSameDirection(Ref<FingerComponent> finger) const
{
    return IsSameDirection(DeltaPosition(), finger->DeltaPosition());
}

void FingerComponent::EndFinger()
{
    // Emptied before the call, so it runs once and a callback set meanwhile survives. The id is -1
    // by then, so the callback finds the marker inactive.
    const auto callback = std::exchange(m_OnFingerEndedDelegate, {});
    m_FingerId = -1;
    if (callback)
        callback();
}
}
