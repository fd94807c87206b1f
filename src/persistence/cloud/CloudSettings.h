#pragma once

#include "modules/FrameworkSettings.h"

namespace game
{
// Where the accounts service is, as long as the data server says nothing else.
class CloudSettings : public SettingsOfApp<CloudSettings>
{
    ENGINE_CLASS(CloudSettings, SettingsOfApp<CloudSettings>)

public:
    std::string m_Url, m_StagingUrl;
};
}
