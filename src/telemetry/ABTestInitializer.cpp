#include "telemetry/ABTestInitializer.h"

namespace game
{
ENGINE_FIELDS(ABTestSettings)
ENGINE_FIELDS(ABTestInitializer)
}
