#pragma once

namespace game
{
// How far the first ride has come.
class FTUXTelemetry
{
public:
    static void SendOnboardingStartEvent() {}
    static void SendOnboardingCompleted() {}
};
}
