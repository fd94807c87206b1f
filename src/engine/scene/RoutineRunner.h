#pragma once

#include "engine/scene/Routine.h"

namespace engine
{
// Carries on with the routines that components have started.
class RoutineRunner
{
public:
    StartedRoutine Start(Component& owner, Routine routine);
    // Those whose wait is over, in the order in which they were started. Once a frame for each kind of moment:
    // NEXT_FRAME, END_OF_FRAME and PHYSICS_STEP.
    void Run(eWait moment);

private:
    void Advance(sRoutineState& root);
    bool IsDue(sRoutineState& root, eWait moment) const;
    void DropFinished();

    std::vector<std::shared_ptr<sRoutineState>> m_Routines;
    // Counts the moments, so that a wait made in one is not over in the same.
    std::uint64_t m_Moment = 0;
};
}
