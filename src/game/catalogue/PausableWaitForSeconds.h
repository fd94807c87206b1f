#pragma once

#include "engine/scene/Routine.h"

namespace game
{
// For routines: `co_yield PausableWaitForSeconds(2);`. Time in which the game is paused doesn't count.
engine::Wait PausableWaitForSeconds(float seconds, bool timeScaled = true);
}
