#pragma once

#include "app/loading/AutoLoader.h"
#include "app/device/LODManager.h"

namespace game
{
// Loads its part on devices of one strength only.
class LODAutoLoader : public AutoLoader
{
    ENGINE_CLASS(LODAutoLoader, AutoLoader)

protected:
    void OnStart() override;

private:
    LODManager::eDeviceStrength m_AssociatedDeviceStrength = LODManager::eDeviceStrength::MID_END;
};
}
