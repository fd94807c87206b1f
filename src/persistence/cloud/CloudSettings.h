#pragma once

#include "app/modules/ModuleSettings.h"

namespace game
{
// Where the accounts service is, as long as the data server says nothing else.
class CloudSettings : public ModuleSettings
{
    ENGINE_CLASS(CloudSettings, ModuleSettings)

public:
    std::string m_Url, m_StagingUrl;

    // Those of the app, else the defaults.
    static Held<CloudSettings> Get();
};
}
