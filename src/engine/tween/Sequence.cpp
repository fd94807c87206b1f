/*
 * Builds a timeline out of tweens: the sequence is itself a running tween, and its motion holds
 * the steps with their start times. Each addition makes the sequence as long as its steps, so that
 * with the linear ease its own time is also theirs.
 */
#include "engine/tween/Sequence.h"

#include "engine/tween/SequenceSteps.h"

#include <climits>

namespace engine
{
Sequence::Sequence() : Tween(Tweens::Start(nullptr, std::make_unique<SequenceSteps>(), 0, eEase::LINEAR))
{
    Steps().m_Owner = m_State.get();
}

SequenceSteps& Sequence::Steps() const { return static_cast<SequenceSteps&>(*m_State->m_Motion); }

// The step's length is measured here, so its delay, passes and speed have to be set before it is
// added.
const Sequence& Sequence::Add(double start, const Tween& step) const
{
    if (step.IsOver() || IsOver())
        return *this;
    TweenState& state = *step.m_State;
    // From now on the frame drops it from its list, and only the sequence moves it.
    state.m_IsInSequence = true;
    // One without an end would keep the sequence from ending, and its steps from having a place in it.
    if (state.m_Passes < 0)
        state.m_Passes = INT_MAX;
    if (state.m_Speed > 0)
    {
        // As far as can be told before it begins.
        state.m_Motion->Begin();
        state.m_Seconds = state.m_Motion->Distance() / state.m_Speed;
        state.m_Speed = 0;
    }
    Steps().Add({start, step.m_State, nullptr});
    m_State->m_Seconds = Steps().Length();
    return *this;
}

// Asks first, since a sequence that has been let go has no motion left for Steps() to reach.
const Sequence& Sequence::Append(const Tween& step) const { return IsOver() ? *this : Add(Steps().Length(), step); }
const Sequence& Sequence::Join(const Tween& step) const { return IsOver() ? *this : Add(Steps().LastStart(), step); }
const Sequence& Sequence::Insert(float seconds, const Tween& step) const { return Add(seconds, step); }

const Sequence& Sequence::Interval(float seconds) const
{
    if (IsOver())
        return *this;
    Steps().AddPause(seconds);
    m_State->m_Seconds = Steps().Length();
    return *this;
}

const Sequence& Sequence::AddCall(double start, TweenState::SharedCall call) const
{
    if (IsOver())
        return *this;
    Steps().Add({start < 0 ? Steps().Length() : start, nullptr, std::move(call)});
    m_State->m_Seconds = Steps().Length();
    return *this;
}
}
