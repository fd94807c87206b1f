/*
 * When the state begins, gives the camera manager the positions of two scene objects, one to stand
 * at and one to look at. They are read at that moment, and both objects must be set.
 */
#include "game/freedrive/ZoomOutState.h"

#include "game/freedrive/Camera3DManager.h"

namespace game
{
ENGINE_FIELDS(ZoomOutState, m_ZoomOutPosition, m_ZoomOutLookAtTarget)

void ZoomOutState::OnBegin()
{
    Super::OnBegin();
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    manager->SetSnapToPosition(false);
    manager->SetCameraPositionTarget(m_ZoomOutPosition->Position());
    manager->SetCameraLookAtTarget(m_ZoomOutLookAtTarget->Position());
}
}
