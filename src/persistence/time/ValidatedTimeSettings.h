/*
 * Holds the address that NtpClient reads each time it starts a request.
 */
#pragma once

#include "modules/FrameworkSettings.h"

namespace game
{
// Which time server is asked.
class ValidatedTimeSettings : public SettingsOfApp<ValidatedTimeSettings>
{
    ENGINE_CLASS(ValidatedTimeSettings, SettingsOfApp<ValidatedTimeSettings>)

public:
    std::string m_HostName = "pool.ntp.org";
    // The standard port of NTP.
    int m_Port = 123;
};
}
