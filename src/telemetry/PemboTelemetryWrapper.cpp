/*
 * Only expands the field macro for PemboTelemetryWrapper; its methods are inline in the header.
 */
#include "telemetry/PemboTelemetryWrapper.h"

namespace game
{
ENGINE_FIELDS(PemboTelemetryWrapper)
}
