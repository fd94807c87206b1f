/*
 * Keeps the running and done flags in step with the begin and end that the context calls.
 */
#include "core/state/State.h"

#include "core/state/Context.h"

namespace game
{
ENGINE_FIELDS(State, m_StateId, m_NextStateID)

void State::OnBegin()
{
    if (m_OnStateBegin)
        m_OnStateBegin(*this);
    m_IsRunning = true;
    m_IsDone = false;
}

void State::OnEnd()
{
    m_IsRunning = false;
    // Taken out before the call, so a handler that is set during it stays for the following end.
    if (const auto done = std::exchange(OnStateDone, {}))
        done();
}
}
