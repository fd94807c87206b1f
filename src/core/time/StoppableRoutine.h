#pragma once

#include "engine/Engine.h"

namespace game
{
// What stops a routine: `m_Fade.Stop();`. Stopped from inside, it still finishes its present step.
using StoppableRoutine = StartedRoutine;

// Runs a routine on a component. A pausable one holds still while the game is paused; the wait that it was in then begins
// anew.
StoppableRoutine StartStoppableRoutine(Ref<Component> component, Routine routine, bool isPausable = true);

// Waits as long as the game is paused: at least until the next frame, or until the end of this one.
Wait WaitIfPaused(bool waitForEndOfFrame = false);
}
