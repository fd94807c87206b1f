/*
 * Sends a fixed event through the telemetry, without further state.
 */
#include "telemetry/RTKTelemetry.h"

#include "telemetry/PemboTelemetry.h"

namespace game
{
void RTKTelemetry::HasLocalSavedData() { PemboTelemetry::LogEvent("HasLocalSavedData", {{"custom", "True"}}); }
}
