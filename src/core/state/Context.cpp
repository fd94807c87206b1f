/*
 * Runs one state at a time. Each frame first moves on if the current state is done and then
 * updates whichever is current, so a new state gets its first update in the frame in which it
 * begins. A pause skips both frame hooks, but SetCurrentState still works during it.
 */
#include "core/state/Context.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(Context, m_States)

void Context::OnCreate() { AssignContextToAllStates(); }

void Context::AssignContextToAllStates()
{
    std::erase_if(m_States, [](const Ref<State>& state) { return !state; });
    for (const Ref<State>& state : m_States)
        state->AssignContext(this);
}

void Context::OnFrame()
{
    if (PauseManager::IsPaused() || !m_CurrentState)
        return;
    if (m_CurrentState->IsDone())
        SetCurrentState(m_CurrentState->GetNextStateId());
    // Asked again, because an unknown next id leaves no current state.
    if (m_CurrentState)
        m_CurrentState->UpdateState();
}

void Context::OnLateFrame()
{
    if (!PauseManager::IsPaused() && m_CurrentState)
        m_CurrentState->LateUpdateState();
}

void Context::SetCurrentState(std::string_view stateId)
{
    // The id may be that of the state which ends, and its end may change it.
    const std::string next(stateId);
    if (m_CurrentState)
    {
        m_CurrentState->OnEnd();
        // Read after OnEnd, so an id that the state changes while ending is the one kept.
        m_PreviousStateId = m_CurrentState->StateId();
    }
    m_CurrentState = GetState(next);
    if (m_CurrentState)
        m_CurrentState->OnBegin();
}

Ref<State> Context::GetState(std::string_view stateId) const
{
    for (const Ref<State>& state : m_States)
        if (state && state->StateId() == stateId)
            return state;
    return {};
}
}
