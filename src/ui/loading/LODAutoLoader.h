#pragma once

#include "device/LODManager.h"
#include "ui/loading/AutoLoader.h"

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
