/*
 * Asks for the device list at start and leaves the level alone.
 */
#include "device/LODManager.h"

#include "persistence/dataserver/DataServerClient.h"

namespace game
{
ENGINE_FIELDS(LODManager)

void LODManager::Initialize()
{
    Super::Initialize();
    DataServerClient::GetJSONFileForKey(LOD_DEVICE_LIST, {});
}
}
