/*
 * Lets AutoLoader's OnStart run only if the device's level matches its own.
 */
#include "ui/loading/LODAutoLoader.h"

namespace game
{
ENGINE_FIELDS(LODAutoLoader, m_AssociatedDeviceStrength)

void LODAutoLoader::OnStart()
{
    if (LODManager::Instance()->Level() == m_AssociatedDeviceStrength)
        Super::OnStart();
}
}
