#include "engine/scene/RoutineRunner.h"

#include "engine/scene/World.h"

namespace engine
{
StartedRoutine RoutineRunner::Start(Component& owner, Routine routine)
{
    if (routine.IsOver())
        return StartedRoutine(routine);
    if (!owner.m_Owner->IsActive() || owner.m_IsDying)
    {
        LogError(owner.Describe() + ": a routine needs an active object");
        routine.Stop();
        return StartedRoutine(routine);
    }
    routine.m_State->m_Owner = &owner;
    m_Routines.push_back(routine.m_State);
    owner.m_Routines.push_back(routine);
    Advance(*routine.m_State);
    return StartedRoutine(routine);
}

// Runs a routine, and those it waits for, until there is something to wait for.
void RoutineRunner::Advance(sRoutineState& root)
{
    const World& world = World::Current();
    while (true)
    {
        Routine current = root.m_Inner.empty() ? Routine(root.shared_from_this()) : root.m_Inner.back();
        // Also while an inner one runs: what is stopped from inside goes when the step is over.
        root.m_IsRunning = true;
        Guarded(&*root.m_Owner, "routine", [&] { current.Step(); });
        root.m_IsRunning = false;
        if (root.m_IsStopped)
            return root.Release();
        if (current.IsOver())
        {
            if (root.m_Inner.empty())
                return;
            root.m_Inner.pop_back();
            continue;
        }
        const Wait& wait = current.CurrentWait();
        if (wait.m_Routine && wait.m_Routine->m_Owner == nullptr && !wait.m_Routine->IsOver())
        {
            wait.m_Routine->m_Owner = root.m_Owner;
            root.m_Inner.push_back(Routine(wait.m_Routine));
            continue;
        }
        root.m_Pending = wait;
        root.m_Until = wait.m_Seconds + (wait.m_Kind == eWait::REAL_SECONDS ? world.RealNow() : world.Now());
        root.m_SinceMoment = m_Moment;
        root.m_SinceFrame = world.FrameCount();
        return;
    }
}

bool RoutineRunner::IsDue(sRoutineState& root, eWait moment) const
{
    const Wait& wait = root.m_Pending;
    const World& world = World::Current();
    const bool isOnce = wait.m_Kind == eWait::END_OF_FRAME || wait.m_Kind == eWait::PHYSICS_STEP;
    if (isOnce ? wait.m_Kind != moment || root.m_SinceMoment == m_Moment
               : moment != eWait::NEXT_FRAME || root.m_SinceFrame == world.FrameCount())
        return false;
    if (wait.m_Kind == eWait::SECONDS)
        return world.Now() > root.m_Until - World::TIME_TOLERANCE;
    if (wait.m_Kind == eWait::REAL_SECONDS)
        return world.RealNow() > root.m_Until - World::TIME_TOLERANCE;
    if (wait.m_Routine)
        return wait.m_Routine->IsOver();
    if (!wait.m_IsOver)
        return true;
    // A condition that fails ends the routine as an error in it would.
    bool isOver = false;
    if (!Guarded(&*root.m_Owner, "condition of a wait", [&] { isOver = (*wait.m_IsOver)(); }))
        Routine(root.shared_from_this()).Stop();
    return isOver;
}

void RoutineRunner::Run(eWait moment)
{
    ++m_Moment;
    bool isAnyOver = false;
    for (std::size_t i = 0, count = m_Routines.size(); i < count; ++i)
    {
        sRoutineState& routine = *m_Routines[i];
        if (!routine.IsOver() && IsDue(routine, moment))
            Advance(routine);
        isAnyOver |= routine.IsOver();
    }
    if (isAnyOver)
        DropFinished();
}

void RoutineRunner::DropFinished()
{
    std::erase_if(m_Routines,
                  [](const std::shared_ptr<sRoutineState>& routine)
                  {
                      // An owner that is gone has let go of them.
                      if (routine->IsOver() && routine->m_Owner)
                          std::erase_if(routine->m_Owner->m_Routines, [](const Routine& mine) { return mine.IsOver(); });
                      return routine->IsOver();
                  });
}
}
