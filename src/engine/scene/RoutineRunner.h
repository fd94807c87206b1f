#pragma once

#include "engine/scene/Routine.h"

namespace engine
{
class World;

// Carries on with the routines that components have started.
class RoutineRunner
{
public:
    explicit RoutineRunner(const World& world) : m_World(world) {}
    StartedRoutine Start(Component& owner, Routine routine);
    // Those whose wait is over, in the order in which they were started. Once a frame for each kind of moment:
    // NEXT_FRAME, END_OF_FRAME and PHYSICS_STEP.
    void Run(eWait moment);

private:
    // What decides whether a routine is due stands in the list itself: thousands may wait for seconds.
    struct sStarted
    {
        std::shared_ptr<sRoutineState> m_Root;
        double m_Until = 0;
        // The frame in which the wait began; for waits that end at their own moment, the count of moments.
        std::uint64_t m_Since = 0;
        eWait m_Kind = eWait::NEXT_FRAME;
        bool m_HasInner = false;
    };

    static const sRoutineState& StepInnermost(sRoutineState& root);
    bool Advance(std::size_t index);
    void BeginWait(sStarted& started, const Wait& wait) const;
    bool IsDue(const sStarted& started, eWait moment) const;
    static bool DropStoppedInner(sRoutineState& root);
    void DropFinished();

    const World& m_World;
    std::vector<sStarted> m_Routines;
    std::uint64_t m_Moment = 0;
};
}
