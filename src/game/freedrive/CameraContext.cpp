/*
 * The states run first, so the camera moves by the targets they set in this same frame.
 */
#include "game/freedrive/CameraContext.h"

#include "game/freedrive/Camera3DManager.h"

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
