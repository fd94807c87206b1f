#pragma once

namespace game
{
// Tells the telemetry how much the child has done so far: gears, rides, photos, rewards.
class RTKTelemetryHandler
{
public:
    static void UpdateCustomUserProperties();
};
}
