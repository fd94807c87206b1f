/*
 * Names the path under which the configuration of the gates is requested when the application
 * launches.
 */
#pragma once

#include "persistence/configuration/LaunchConfiguration.h"
#include "settings/gates/AgeGateConfiguration.h"

namespace game
{
// The rules of all gates.
class AgeGateInitializer : public LaunchConfiguration<AgeGateConfiguration>
{
public:
    static void OnApplicationLaunch() { Begin("DynamicConfigs/AgeGate"); }
};
}
