/*
 * Runs coroutines through a state that all copies of a Routine share and that owns the coroutine
 * frame. Step resumes the frame up to its next co_yield, which leaves a Wait in the promise for
 * CurrentWait to hand out. Stopping or finishing destroys the frame, and that Wait with it.
 */
#include "engine/scene/Routine.h"

#include <utility>

// Copies and ends stand here, since every `co_yield` of the game would build them again.

namespace engine
{
Routine::Routine() = default;
Routine::Routine(std::shared_ptr<sRoutineState> state) : m_State(std::move(state)) {}
Routine::Routine(const Routine&) = default;
Routine::Routine(Routine&&) noexcept = default;
Routine& Routine::operator=(const Routine&) = default;
Routine::~Routine() = default;

Wait::Wait(eWait kind, float seconds) : m_Kind(kind), m_Seconds(seconds) {}
Wait::Wait(const Routine& routine) : m_Kind(eWait::ROUTINE), m_Routine(routine.m_State) {}
// Copies of the wait share this one function, along with whatever it captured.
Wait::Wait(eWait kind, std::function<bool()> isOver) : m_Kind(kind), m_IsOver(std::make_shared<std::function<bool()>>(std::move(isOver))) {}
Wait::Wait(const Operation& operation) : Wait(eWait::NEXT_FRAME, [operation] { return operation.IsDone(); }) {}
Wait::Wait(const Wait&) = default;
Wait::Wait(Wait&&) noexcept = default;
Wait& Wait::operator=(const Wait&) = default;
Wait& Wait::operator=(Wait&&) noexcept = default;
Wait::~Wait() = default;

Routine::PromiseBase::PromiseBase() = default;
Routine::PromiseBase::~PromiseBase() = default;

Routine Routine::PromiseBase::MakeRoutine(std::coroutine_handle<> handle)
{
    auto state = std::make_shared<sRoutineState>();
    state->m_Handle = handle;
    // Points into the coroutine frame, so it may be read only while the routine is not over.
    state->m_Wait = &m_Wait;
    return Routine(std::move(state));
}

std::suspend_always Routine::PromiseBase::yield_value(Wait wait)
{
    m_Wait = std::move(wait);
    return {};
}

void sRoutineState::Release()
{
    for (; !m_Inner.empty(); m_Inner.pop_back())
        m_Inner.back().Stop();
    // The handle is cleared before the frame goes, so that a destructor in it that calls Release
    // again finds nothing to destroy.
    if (auto handle = std::exchange(m_Handle, nullptr))
        handle.destroy();
}

bool sRoutineState::Step()
{
    struct sStep
    {
        sRoutineState& m_State;
        // Runs also when the routine throws: the exception passes through resume and leaves the
        // coroutine done, so its frame is released here.
        ~sStep()
        {
            m_State.m_IsRunning = false;
            if (m_State.m_IsStopped || m_State.m_Handle.done())
                m_State.Release();
        }
    };
    {
        // The inner scope ends the step before IsOver is asked, or a finished routine would still
        // count as going on.
        const sStep step{*this};
        m_IsRunning = true;
        m_Handle.resume();
    }
    return !IsOver();
}

bool Routine::Step()
{
    // It may drop the last reference to itself.
    const auto state = m_State;
    return !IsOver() && state->Step();
}

const Wait& Routine::CurrentWait() const
{
    static const Wait s_None = NextFrame();
    return IsOver() ? s_None : *m_State->m_Wait;
}

void Routine::Stop()
{
    if (!m_State)
        return;
    m_State->m_IsStopped = true;
    // A frame may be destroyed only while suspended, so a running one is just marked and Step
    // releases it afterwards.
    if (!m_State->m_IsRunning)
        m_State->Release();
}

bool Routine::IsOver() const { return !m_State || m_State->IsOver(); }
}
