#pragma once

namespace game
{
// How far the tutorial has come.
class FTUXTelemetry
{
public:
    static void SendOnboardingStartEvent();
    static void SendOnboardingCompleted();
};
}
