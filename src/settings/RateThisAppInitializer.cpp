/*
 * Gives the engine empty field lists for both rating classes.
 */
#include "settings/RateThisAppInitializer.h"

namespace game
{
ENGINE_FIELDS(RateThisAppSettings)
ENGINE_FIELDS(RateThisAppInitializer)
}
