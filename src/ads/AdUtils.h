#pragma once

#include "engine/base/Clock.h"

namespace game
{
// Times as whole seconds since 1970.
class AdUtils
{
public:
    static double GetUnixTimestamp();
    // By the clock that nobody can turn, as exactly as it is saved: to a minute or two.
    static float GetValidatedUnixTimestamp();
    static engine::UtcTime FromUnixTimeStamp(double timestamp);

    static double GetSecondsSinceDisplayed(double lastShownTime) { return GetUnixTimestamp() - lastShownTime; }
    static double GetValidatedSecondsSinceDisplayed(double lastShownTime);
    static double GetSecondsSinceInitialization(double initializationTime) { return GetUnixTimestamp() - initializationTime; }
};
}
