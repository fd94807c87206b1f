#pragma once

namespace game
{
// The events that only this game reports.
class RTKTelemetry
{
public:
    // The game has been played here before this version came.
    static void HasLocalSavedData();
};
}
