#pragma once

#include "telemetry/TelemetryEvent.h"

namespace game
{
// Properties come all together, again and again; most are known already. Gives those that are new or different, and remembers them.
TelemetryParameters TakeChanges(TelemetryParameters& known, const TelemetryParameters& properties);
}
