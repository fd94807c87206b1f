/*
 * Registers the camera beside it under a name and gives the name back when destroyed.
 */
#include "ui/cameras/ManagedCamera.h"

#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(ManagedCamera, m_CameraName)

void ManagedCamera::OnCreate()
{
    const Ref<CameraManager> cameras = CameraManager::Instance();
    cameras->RegisterCamera(m_CameraName, Get<Camera>(), true);
    // RegisterCamera returns nothing, so a lookup shows whether the name went to this camera.
    m_IsRegistered = (*cameras)[m_CameraName] == Get<Camera>();
}

void ManagedCamera::OnDestroy()
{
    if (m_IsRegistered && !CameraManager::IsInstanceNull())
        CameraManager::Instance()->UnregisterCamera(m_CameraName);
}
}
