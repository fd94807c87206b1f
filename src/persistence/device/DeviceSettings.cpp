/*
 * Names the fields of DeviceSettings to the engine's field macro.
 */
#include "persistence/device/DeviceSettings.h"

namespace game
{
ENGINE_FIELDS(DeviceSettings, m_InternalMarker, m_HostUrls, m_PublicKey)
}
