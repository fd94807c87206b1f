#pragma once

#include "modules/FrameworkSettings.h"

namespace game
{
// How the maker's own devices are told from all others. What is empty tells none.
class DeviceSettings : public SettingsOfApp<DeviceSettings>
{
    ENGINE_CLASS(DeviceSettings, SettingsOfApp<DeviceSettings>)

public:
    // In the names of these devices, in any letter case.
    std::string m_InternalMarker;
    // Addresses in the maker's own network, and the only key that a server there may show: upper-case hexadecimal digits.
    std::vector<std::string> m_HostUrls;
    std::string m_PublicKey;
};
}
