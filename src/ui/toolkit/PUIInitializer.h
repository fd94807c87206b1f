#pragma once

#include "persistence/configuration/LaunchConfiguration.h"
#include "ui/toolkit/PemboUIConfiguration.h"

namespace game
{
// The widgets' configuration, from the launch of the app on.
class PUIInitializer : public LaunchConfiguration<PemboUIConfiguration>
{
public:
    static void OnApplicationLaunch() { Begin("DynamicConfigs/PemboUI"); }
};
}
