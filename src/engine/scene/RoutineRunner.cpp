#include "engine/scene/RoutineRunner.h"

#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{
namespace
{
// Such a wait is over at the next moment of its kind; all others are looked at once in every frame.
bool HasOwnMoment(eWait kind) { return kind == eWait::END_OF_FRAME || kind == eWait::PHYSICS_STEP; }
}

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
    m_Routines.push_back({.m_Root = routine.m_State});
    owner.m_Routines.push_back(routine);
    Advance(m_Routines.size() - 1);
    return StartedRoutine(routine);
}

// Steps the one that waits for no other.
const sRoutineState& RoutineRunner::StepInnermost(sRoutineState& root)
{
    sRoutineState& innermost = root.m_Inner.empty() ? root : *root.m_Inner.back().m_State;
    // Also while an inner one runs: what is stopped from inside goes when the step is over.
    root.m_IsRunning = true;
    // It may have been stopped by the one that it waited for.
    if (!innermost.IsOver())
        Guarded(&*root.m_Owner, "routine", [&] { innermost.Step(); });
    root.m_IsRunning = false;
    if (root.m_IsStopped)
        root.Release();
    return innermost;
}

// Runs a routine, and those it waits for, until there is something to wait for. False when it is over.
bool RoutineRunner::Advance(std::size_t index)
{
    static const Wait s_NextFrame = NextFrame();
    // Others may be started meanwhile, which moves the list.
    sRoutineState& root = *m_Routines[index].m_Root;
    // So many of those that it waits for have begun before.
    std::size_t begunBefore = root.m_Inner.size();
    for (root.m_Pending = nullptr; !root.m_Pending;)
    {
        const sRoutineState& current = StepInnermost(root);
        if (root.IsOver())
            return false;
        if (current.IsOver())
        {
            root.m_Inner.pop_back();
            // One that was over at once is waited for too, or a loop around it would never let go.
            if (root.m_Inner.size() >= begunBefore)
                root.m_Pending = &s_NextFrame;
            begunBefore = std::min(begunBefore, root.m_Inner.size());
        }
        else if (const auto& next = current.m_Wait->m_Routine; next && !next->m_Owner && !next->IsOver())
        {
            next->m_Owner = root.m_Owner;
            root.m_Inner.push_back(Routine(next));
        }
        else
            root.m_Pending = current.m_Wait;
    }
    BeginWait(m_Routines[index], *root.m_Pending);
    return true;
}

void RoutineRunner::BeginWait(sStarted& started, const Wait& wait) const
{
    started.m_Kind = wait.m_Kind;
    started.m_Until = wait.m_Seconds + (wait.m_Kind == eWait::REAL_SECONDS ? m_World.RealNow() : m_World.Now());
    started.m_Since = HasOwnMoment(wait.m_Kind) ? m_Moment : m_World.FrameCount();
    started.m_HasInner = !started.m_Root->m_Inner.empty();
}

bool RoutineRunner::IsDue(const sStarted& started, eWait moment) const
{
    if (HasOwnMoment(started.m_Kind) ? started.m_Kind != moment || started.m_Since == m_Moment
                                     : moment != eWait::NEXT_FRAME || started.m_Since == m_World.FrameCount())
        return false;
    if (started.m_HasInner && DropStoppedInner(*started.m_Root))
        return true;
    if (started.m_Kind == eWait::SECONDS)
        return m_World.Now() > started.m_Until - World::TIME_TOLERANCE;
    if (started.m_Kind == eWait::REAL_SECONDS)
        return m_World.RealNow() > started.m_Until - World::TIME_TOLERANCE;

    sRoutineState& root = *started.m_Root;
    if (root.IsOver())
        return true;
    if (root.m_Pending->m_Routine)
        return root.m_Pending->m_Routine->IsOver();
    if (!root.m_Pending->m_IsOver)
        return true;
    // It may stop this very routine, or start others, which moves the list.
    Routine routine(started.m_Root);
    const auto condition = root.m_Pending->m_IsOver;
    bool isOver = false;
    // One that fails ends the routine as an error in it would.
    if (!Guarded(&*root.m_Owner, "condition of a wait", [&] { isOver = (*condition)(); }))
        routine.Stop();
    return isOver || routine.IsOver();
}

// Somebody else may have stopped one that this waits for, and its wait is gone with it.
bool RoutineRunner::DropStoppedInner(sRoutineState& root)
{
    const auto stopped = std::find_if(root.m_Inner.begin(), root.m_Inner.end(), [](const Routine& inner) { return inner.IsOver(); });
    if (stopped == root.m_Inner.end())
        return false;
    std::for_each(stopped, root.m_Inner.end(), [](Routine& inner) { inner.Stop(); });
    root.m_Inner.erase(stopped, root.m_Inner.end());
    return true;
}

void RoutineRunner::Run(eWait moment)
{
    ++m_Moment;
    bool isAnyOver = false;
    // Those that are started meanwhile have had their step.
    for (std::size_t i = 0, count = m_Routines.size(); i < count; ++i)
        if (IsDue(m_Routines[i], moment) && (m_Routines[i].m_Root->IsOver() || !Advance(i)))
            isAnyOver = true;
    if (isAnyOver)
        DropFinished();
}

void RoutineRunner::DropFinished()
{
    std::erase_if(m_Routines,
                  [](const sStarted& started)
                  {
                      const sRoutineState& root = *started.m_Root;
                      // An owner that is gone has let go of them.
                      if (root.IsOver() && root.m_Owner)
                          std::erase_if(root.m_Owner->m_Routines, [](const Routine& mine) { return mine.IsOver(); });
                      return root.IsOver();
                  });
}
}
