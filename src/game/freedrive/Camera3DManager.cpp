/*
 * Moves the camera once a frame in one of four ways: put on its target, carried by an object,
 * turning where it stands, or travelling. Setting a position target records the start of a way,
 * and Travel measures its progress against that. The arrival callback is checked in all of these
 * but the first.
 */
#include "game/freedrive/Camera3DManager.h"

#include "core/state/Context.h"
#include "game/freedrive/CameraState.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(Camera3DManager, m_Camera, m_CameraContext, m_MinVelocity, m_MaxVelocity, m_MinDistance)

void Camera3DManager::SetCameraPositionTarget(Vector3 target)
{
    // The target must be set before the distance is measured. Each call begins a new way from
    // where the camera is now, even if the target is the same.
    m_CameraPositionTarget = target;
    m_InitialDistanceFromTargetPosition = DistanceToTarget();
    m_InitialLookAtPosition = m_CurrentLookAtPosition;
}

float Camera3DManager::DistanceToTarget() const { return Vector3::Distance(m_Camera->Owner()->Position(), m_CameraPositionTarget); }

void Camera3DManager::CheckDestination()
{
    // The callback is taken out before it runs, so it runs once and can itself set the next one.
    if (m_OnTargetReached && DistanceToTarget() <= m_MinDistance)
        std::exchange(m_OnTargetReached, {})();
}

void Camera3DManager::UpdateCamera()
{
    const Ref<SceneObject> camera = m_Camera->Owner();
    const auto state = Cast<CameraState>(m_CameraContext->CurrentState());
    if (m_SnapToPosition)
    {
        camera->SetPosition(m_CameraPositionTarget);
        m_CurrentLookAtPosition = m_CameraLookAtTarget;
    }
    else if (state && state->IsCarried() && m_LookAtObject && m_PiggyBackObject)
    {
        CheckDestination();
        camera->SetPosition(m_PiggyBackObject->Position());
        m_CurrentLookAtPosition = m_LookAtObject->Position();
    }
    else if (m_InitialDistanceFromTargetPosition <= 0)
    {
        m_CurrentLookAtPosition = TurnOnTheSpot();
        CheckDestination();
    }
    else
        m_CurrentLookAtPosition = Travel();
    camera->LookAt(m_CurrentLookAtPosition);
}

Vector3 Camera3DManager::TurnOnTheSpot() const
{
    // The speed is the one that Travel worked out last.
    return MoveTowards(m_CurrentLookAtPosition, m_CameraLookAtTarget, m_Velocity * FrameTime());
}

// Slow at both ends and fast half-way. The view turns in step with the way.
Vector3 Camera3DManager::Travel()
{
    constexpr float PI = std::numbers::pi_v<float>;
    const float ahead = DistanceToTarget() / m_InitialDistanceFromTargetPosition;
    // For a way of 200 with speeds 50 and 100, it begins at 50 with a smooth time of 4 seconds.
    // Half-way the speed is 100 and the time about 1.7, and at the end the time nears 0 so that
    // the camera really arrives. The lowest speed must be above zero, as it is divided by at both
    // ends.
    m_Velocity = m_MinVelocity + (m_MaxVelocity - m_MinVelocity) * std::sin(PI * ahead);
    const float done = (1 - ahead) * (1 - ahead);
    const float smoothTime = m_InitialDistanceFromTargetPosition / m_Velocity * (1 + std::cos(PI * done)) / 2;
    const Ref<SceneObject> camera = m_Camera->Owner();
    camera->SetPosition(SmoothDamp(camera->Position(), m_CameraPositionTarget, m_VelocityVector, smoothTime, FrameTime()));

    // Measured again after the step, so the view fits the new place: with three quarters of the
    // way left it has turned by one quarter.
    const float stillAhead = DistanceToTarget() / m_InitialDistanceFromTargetPosition;
    const Vector3 between = Lerp(m_InitialLookAtPosition, m_CameraLookAtTarget, Clamp01(1 - stillAhead));
    CheckDestination();
    const auto state = Cast<CameraState>(m_CameraContext->CurrentState());
    return m_LookAtObject && state && state->KeepsTargetInSight() ? m_LookAtObject->Position() : between;
}

Vector3 Camera3DManager::GetWorldPositionFromScreen(Vector2 screenPoint, float groundHeight) const
{
    const Ray ray = m_Camera->ScreenRay({screenPoint.x, screenPoint.y, 0});
    // A level ray never meets the ground, so its origin is returned. Otherwise, from height 110 to
    // ground 10 with a slope of -0.5, the point lies 200 along the ray. A ray that leads away from
    // the ground gives a point behind its origin.
    if (ray.m_Direction.y == 0)
        return ray.m_Origin;
    return ray.m_Origin + ray.m_Direction * ((groundHeight - ray.m_Origin.y) / ray.m_Direction.y);
}
}
