#pragma once

#include <map>
#include <string>

namespace game
{
// For those who lie below the telemetry and have something to tell it. All others call PemboTelemetry, which takes what comes here, too.
struct Reports
{
    using Values = std::map<std::string, std::string>;

    static void LogEvent(const std::string& name, const Values& values = {}) { Taker().LogEvent(name, values); }
    static void SetUserProperties(const Values& values) { Taker().SetUserProperties(values); }

    struct sTaker
    {
        void (*LogEvent)(const std::string& name, const Values& values);
        void (*SetUserProperties)(const Values& values);
    };
    // Nobody hears anything before there is one.
    static sTaker& Taker();
};
}
