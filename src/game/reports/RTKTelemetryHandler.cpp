/*
 * Turns numbers, lists and tallies into the text of telemetry values, and sends the totals that
 * describe the player. It keeps no state: the totals are read again at each call. The separators
 * differ: commas stand between the items of a list, while each pair of a tally ends with a
 * semicolon.
 */
#include "game/reports/RTKTelemetryHandler.h"

#include "core/json/JsonValue.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/reports/InGameTelemetry.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"

#include <cmath>

namespace game
{
void RTKTelemetryHandler::UpdateCustomUserProperties()
{
    // Without either of them nothing is sent at all, rather than a set with totals missing.
    if (WinnableObjectManager::IsInstanceNull() || SaveManager::IsInstanceNull())
        return;
    PemboTelemetry::SetUserProperties({
        {"TOTAL_NB_GEARS_AVAILABLE", std::to_string(InGameTelemetry::TotalGearSpawned())},
        {"TOTAL_NB_GEARS_COLLECTED", std::to_string(InGameTelemetry::TotalGearCollected())},
        {"TOTAL_NB_AR_USED", std::to_string(InGameTelemetry::TotalArUsage())},
        {"TOTAL_NB_CAM_USED", std::to_string(InGameTelemetry::Total3DCameraUsage())},
        {"TOTAL_NB_PICTURE_TAKEN", std::to_string(InGameTelemetry::TotalPictureTaken())},
        {"TOTAL_NB_FIRST_PERSON", std::to_string(InGameTelemetry::TotalFirstPersonModeEntered())},
        {"TOTAL_NB_GEARS_TRACK", std::to_string(InGameTelemetry::TotalGearCollectedFromTrackSpawned())},
        {"TOTAL_NB_GEARS_TERRAIN", std::to_string(InGameTelemetry::TotalGearCollectedFromTerrainSpawned())},
        {"TOTAL_NB_REWARDS", std::to_string(WinnableObjectManager::Instance()->NumberOfUnlockedItems())},
    });
}

// In the default rounding mode 2.5 gives "2" and 3.5 gives "4". The cast keeps to_string from
// printing decimals.
std::string RTKTelemetryHandler::RoundFloatToInt(double seconds) { return std::to_string(std::int64_t(std::nearbyint(seconds))); }

std::string RTKTelemetryHandler::FormatQueue(std::vector<std::string>& queue)
{
    std::string list;
    // The loop runs over the items moved out, while the caller's list is empty already.
    for (const std::string& item : std::exchange(queue, {}))
        list += (list.empty() ? "" : ",") + item;
    return list;
}

std::string RTKTelemetryHandler::FormatDictionary(const Hashtable& tally)
{
    std::string list;
    for (const auto& [key, count] : tally)
        list += key + ":" + std::to_string(count.To<int>()) + ";";
    return list;
}
}
