/*
 * Adds the camera beside it to the touch manager at the start, unless it is there already, and
 * removes it when destroyed, if the manager still exists.
 */
#include "ui/cameras/CameraSetup.h"

#include "core/touch/TouchManager.h"

namespace game
{
ENGINE_FIELDS(CameraSetup, m_AddToTouchManager)

void CameraSetup::OnStart()
{
    const Ref<Camera> camera = Get<Camera>();
    if (m_AddToTouchManager && !TouchManager::Instance()->HasCamera(camera))
        TouchManager::Instance()->AddCamera(camera);
}

void CameraSetup::OnDestroy()
{
    if (m_AddToTouchManager && !TouchManager::IsInstanceNull())
        TouchManager::Instance()->RemoveCamera(Get<Camera>());
}
}
