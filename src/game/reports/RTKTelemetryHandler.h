#pragma once

#include <string>
#include <vector>

namespace game
{
class Hashtable;

// What the trackers of this game share.
class RTKTelemetryHandler
{
public:
    // Tells the telemetry how much the child has done so far: gears, rides, photos, rewards.
    static void UpdateCustomUserProperties();

    // Seconds as they are reported: whole ones, a half to the even side.
    static std::string RoundFloatToInt(double seconds);
    // "CHUFFO_CLASSIC,DORRIK_CLASSIC". The list is empty afterwards.
    static std::string FormatQueue(std::vector<std::string>& queue);
    // "TRACK:3;TOY:1;", in the order of the table.
    static std::string FormatDictionary(const Hashtable& tally);
};
}
