/*
 * Expands ENGINE_FIELDS for CrashReporter in one place, outside its header.
 */
#include "tests/game/trains/TrafficTest.h"

namespace game
{
ENGINE_FIELDS(CrashReporter)
}
