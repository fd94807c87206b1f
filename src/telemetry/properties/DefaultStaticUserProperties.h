#pragma once

#include "telemetry/TelemetryEvent.h"

namespace game
{
// What stays the same as long as the game runs.
class DefaultStaticUserProperties
{
public:
    struct Keys
    {
        static constexpr const char* APP_VERSION = "APP_VERSION";
        static constexpr const char* BUILD_NUMBER = "BUILD_NUMBER";
    };

    static TelemetryParameters KeyValuePairs();
};
}
