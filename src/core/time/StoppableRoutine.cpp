/*
 * Holds routines still during a pause by wrapping them in another that does not step them.
 */
#include "core/time/StoppableRoutine.h"

#include "core/time/PauseManager.h"

namespace game
{
namespace
{
Routine HoldWhilePaused(Routine routine)
{
    // While paused, Step is not reached and the last wait is handed out again: a wait of 2 seconds
    // starts over at 2.
    while (PauseManager::IsPaused() || routine.Step())
        co_yield routine.CurrentWait();
}
}

StoppableRoutine StartStoppableRoutine(Ref<Component> component, Routine routine, bool isPausable)
{
    return component->Start(isPausable ? HoldWhilePaused(std::move(routine)) : std::move(routine));
}

Wait WaitIfPaused(bool waitForEndOfFrame)
{
    return Until([] { return !PauseManager::IsPaused(); }, waitForEndOfFrame ? eWait::END_OF_FRAME : eWait::NEXT_FRAME);
}
}
