#pragma once

#include "app/modules/ModuleSettings.h"

namespace game
{
// Which time server is asked.
class ValidatedTimeSettings : public ModuleSettings
{
    ENGINE_CLASS(ValidatedTimeSettings, ModuleSettings)

public:
    std::string m_HostName = "pool.ntp.org";
    int m_Port = 123;

    // Those of the app, else the defaults.
    static Held<ValidatedTimeSettings> Get();
};
}
