/*
 * Gathers the saved play counters, a sum of two of them and the number of unlocked items as texts,
 * and hands them over in a single call.
 */
#include "telemetry/RTKTelemetryHandler.h"

#include "game/catalogue/WinnableObjectManager.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
// Each is saved under its name with an addition.
constexpr const char* COUNTERS[] = {"TOTAL_NB_GEARS_AVAILABLE", "TOTAL_NB_AR_USED",     "TOTAL_NB_CAM_USED",     "TOTAL_NB_PICTURE_TAKEN",
                                    "TOTAL_NB_FIRST_PERSON",    "TOTAL_NB_GEARS_TRACK", "TOTAL_NB_GEARS_TERRAIN"};

// A counter that was never saved counts as 0, so its property is sent all the same.
int Total(const std::string& counter) { return SaveManager::Instance()->Load(counter + "_SAVE_KEY", 0); }
}

void RTKTelemetryHandler::UpdateCustomUserProperties()
{
    TelemetryParameters properties;
    for (const char* const counter : COUNTERS)
        properties[counter] = std::to_string(Total(counter));
    // Summed at each call from saved values: 3 and 4 give 7.
    properties["TOTAL_NB_GEARS_COLLECTED"] = std::to_string(Total("TOTAL_NB_GEARS_TRACK") + Total("TOTAL_NB_GEARS_TERRAIN"));
    properties["TOTAL_NB_REWARDS"] = std::to_string(WinnableObjectManager::Instance()->NumberOfUnlockedItems());
    PemboTelemetry::SetUserProperties(properties);
}
}
