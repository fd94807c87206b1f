/*
 * Sets the camera's targets from the vehicle's place in every late update. At first the camera
 * travels there; on arrival the callback turns snapping on, and from then on it sits exactly at
 * its place behind the vehicle. Only then can a drag end this state.
 */
#include "game/freedrive/FollowState.h"

#include "core/state/Context.h"
#include "game/freedrive/Camera3DManager.h"
#include "game/freedrive/DragState.h"
#include "game/freedrive/Player.h"
#include "game/freedrive/PlayerManager.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(FollowState, m_Target, m_FollowRotation, m_FollowDistance, m_FollowDistanceLerpVelocityMultiplier)

void FollowState::OnCreate()
{
    Super::OnCreate();
    // The distance set in the fields is also the first goal, so nothing changes until
    // SetTargetDistance is called.
    m_TargetDistance = m_FollowDistance;
}

void FollowState::OnStart()
{
    Super::OnStart();
    if (const auto drag = Cast<DragState>(CurrentContext()->GetState("DRAG_STATE")))
        drag->m_OnDragBegin.AddOnce(this, &FollowState::OnDragBegin);
}

void FollowState::OnBegin()
{
    Super::OnBegin();
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    manager->SetSnapToPosition(false);
    manager->SetVelocities(100, 700);
    manager->m_OnTargetReached = [] { Camera3DManager::Instance()->SetSnapToPosition(true); };
    AimAtTarget();
}

void FollowState::OnEnd()
{
    // An arrival callback left behind would switch snapping on during the next state. Snapping
    // itself stays as it is, so a drag that follows moves the camera at once.
    Camera3DManager::Instance()->m_OnTargetReached = {};
    Super::OnEnd();
}

void FollowState::UpdateState()
{
    // Each frame covers a part of what is left: at a multiplier of 3 and 0.02 seconds it is 6
    // percent, from 100 towards 200 giving 106. The clamp keeps a long frame from overshooting.
    m_FollowDistance = Lerp(m_FollowDistance, m_TargetDistance, Clamp01(FrameTime() * m_FollowDistanceLerpVelocityMultiplier));
}

void FollowState::AimAtTarget()
{
    if (!m_Target && !PlayerManager::IsInstanceNull())
        m_Target = PlayerManager::Instance()->FirstPlayer()->Vehicle()->Owner();
    if (!m_Target)
        return;
    const Vector3 place = m_Target->Position();
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    // Without rotation and at distance 50, the camera stands 50 below the vehicle's z. The
    // vehicle's own heading plays no part.
    manager->SetCameraPositionTarget(place - Quaternion::FromAngles(m_FollowRotation) * Vector3{0, 0, m_FollowDistance});
    manager->SetCameraLookAtTarget(place);
}

void FollowState::OnDragBegin()
{
    if (!IsRunning() || !Camera3DManager::Instance()->SnapToPosition())
        return;
    SetNextStateID("DRAG_STATE");
    SetDone(true);
}
}
