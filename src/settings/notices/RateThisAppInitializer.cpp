/*
 * Registers the two start-up types with the engine, neither with fields.
 */
#include "settings/notices/RateThisAppInitializer.h"

#include "settings/notices/RateThisAppManager.h"

namespace game
{
ENGINE_FIELDS(RateThisAppSettings)
ENGINE_FIELDS(RateThisAppInitializer)
}
