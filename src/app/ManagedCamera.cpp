/*
 * Registers its camera under m_CameraName when created and takes that name out when destroyed.
 */
#include "app/ManagedCamera.h"

#include "app/CameraManager.h"

namespace game
{
ENGINE_FIELDS(ManagedCamera, m_CameraName)

void ManagedCamera::OnCreate() { CameraManager::Instance()->RegisterCamera(m_CameraName, Get<Camera>(), true); }

void ManagedCamera::OnDestroy()
{
    // At shutdown the manager may be gone first.
    if (!CameraManager::IsInstanceNull())
        CameraManager::Instance()->UnregisterCamera(m_CameraName);
}
}
