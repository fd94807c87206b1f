/*
 * Gives the device settings out of the framework settings, or a newly made asset when either is
 * absent, so callers such as Device can use the result without a null check.
 */
#include "app/device/DeviceSettings.h"

#include "app/modules/FrameworkSettings.h"

namespace game
{
ENGINE_FIELDS(DeviceSettings, m_InternalMarker, m_HostUrls, m_PublicKey)

Held<DeviceSettings> DeviceSettings::Get()
{
    const Ref<FrameworkSettings> all = FrameworkSettings::Instance();
    if (const Ref<DeviceSettings> settings = all ? all->Get<DeviceSettings>() : Ref<DeviceSettings>())
        return settings;
    return MakeAsset<DeviceSettings>();
}
}
