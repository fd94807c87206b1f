#pragma once

#include "persistence/configuration/LaunchConfiguration.h"
#include "settings/SettingsConfiguration.h"

namespace game
{
// The settings, and what the family has chosen in them.
class SettingsInitializer : public LaunchConfiguration<SettingsConfiguration>
{
public:
    static void OnApplicationLaunch();
};
}
