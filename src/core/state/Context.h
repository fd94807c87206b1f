#pragma once

#include "core/state/State.h"

namespace game
{
// A state machine: it runs one of its states, and goes on to the next when that is done. It stands still while the game is
// paused, and begins when somebody sets the first state.
class Context : public SubjectObserver
{
    ENGINE_CLASS(Context, SubjectObserver)

public:
    // Ends the present state and begins this one, even if it is the same. An unknown id leaves none.
    virtual void SetCurrentState(std::string_view stateId);
    Ref<State> CurrentState() const { return m_CurrentState; }
    // Of the one that ended last; empty at first.
    const std::string& PreviousStateId() const { return m_PreviousStateId; }
    // The first of this id.
    virtual Ref<State> GetState(std::string_view stateId) const;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    virtual void AssignContextToAllStates();

    std::vector<Ref<State>> m_States;

private:
    Ref<State> m_CurrentState;
    std::string m_PreviousStateId;
};
}
