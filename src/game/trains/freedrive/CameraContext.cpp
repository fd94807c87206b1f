/*
 * Moves the 3D camera once per late frame, and does nothing while no camera manager exists.
 */
#include "game/trains/freedrive/CameraContext.h"

#include "game/trains/freedrive/Camera3DManager.h"

namespace game
{
ENGINE_FIELDS(CameraContext)

void CameraContext::OnLateFrame()
{
    Super::OnLateFrame();
    if (!Camera3DManager::IsInstanceNull())
        Camera3DManager::Instance()->UpdateCamera();
}
}
