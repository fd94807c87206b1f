/*
 * While this state lasts, the camera manager has one object to ride on and one to look at. They
 * are handed over at the beginning and taken back at the end.
 */
#include "game/freedrive/PiggyBackState.h"

#include "game/freedrive/Camera3DManager.h"

namespace game
{
ENGINE_FIELDS(PiggyBackState, m_CameraTarget)

void PiggyBackState::OnBegin()
{
    Super::OnBegin();
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    // OnEnd does not set this back, so it stays off for the next state unless that one changes it.
    manager->SetSnapToPosition(false);
    manager->SetPiggyBackObject(m_CameraTarget.m_TargetPosition);
    manager->SetLookAtObject(m_CameraTarget.m_TargetLookAt);
}

void PiggyBackState::OnEnd()
{
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    // Empty Refs release the objects, so the camera does not stay attached to them after the
    // state.
    manager->SetPiggyBackObject({});
    manager->SetLookAtObject({});
    Super::OnEnd();
}
}
