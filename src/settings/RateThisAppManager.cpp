/*
 * Gives the engine an empty field list for RateThisAppManager.
 */
#include "settings/RateThisAppManager.h"

namespace game
{
ENGINE_FIELDS(RateThisAppManager)
}
