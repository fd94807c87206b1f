#include "telemetry/ProductAnalyticsInitializer.h"

namespace game
{
ENGINE_FIELDS(ProductAnalyticsSettings)
ENGINE_FIELDS(ProductAnalyticsInitializer)
}
