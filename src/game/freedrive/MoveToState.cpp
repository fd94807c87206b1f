/*
 * Sends the camera to a fixed place and view. Both are read once at the start, so objects that
 * move later are not followed.
 */
#include "game/freedrive/MoveToState.h"

#include "game/freedrive/Camera3DManager.h"

namespace game
{
ENGINE_FIELDS(MoveToState, m_CameraTarget)
ENGINE_FIELDS(MoveToNoLerpState)

void MoveToState::OnBegin()
{
    Super::OnBegin();
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    // Left on, snapping would put the camera at the target without a way.
    manager->SetSnapToPosition(false);
    manager->SetCameraPositionTarget(m_CameraTarget.m_TargetPosition->Position());
    manager->SetCameraLookAtTarget(m_CameraTarget.m_TargetLookAt->Position());
}

void MoveToNoLerpState::OnBegin()
{
    Super::OnBegin();
    Camera3DManager::Instance()->SetLookAtObject(GetCameraTarget().m_TargetLookAt);
}

void MoveToNoLerpState::OnEnd()
{
    // Cleared so that a later state doesn't keep looking at this object.
    Camera3DManager::Instance()->SetLookAtObject({});
    Super::OnEnd();
}
}
