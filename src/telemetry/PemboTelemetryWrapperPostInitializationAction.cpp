#include "telemetry/PemboTelemetryWrapperPostInitializationAction.h"

namespace game
{
ENGINE_FIELDS(PemboTelemetryWrapperPostInitializationAction)
}
