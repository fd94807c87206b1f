#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class Context;

// One thing that a state machine can be doing. It ends by SetDone, or when its context is told to go on to another.
class State : public SubjectObserver
{
    ENGINE_CLASS(State, SubjectObserver)

public:
    const std::string& StateId() const { return m_StateId; }
    void SetStateId(std::string id) { m_StateId = std::move(id); }
    // What follows when it is done.
    void SetNextStateID(std::string id) { m_NextStateID = std::move(id); }
    virtual std::string GetNextStateId() const { return m_NextStateID; }

    bool IsRunning() const { return m_IsRunning; }
    bool IsDone() const { return m_IsDone; }
    void SetDone(bool isDone) { m_IsDone = isDone; }

    std::function<void(State&)> m_OnStateBegin;
    // Called at the next end only.
    std::function<void()> OnStateDone;

    Ref<Context> CurrentContext() const { return m_CurrentContext; }

    // The context calls these. Overrides of the first three call the base.
    virtual void AssignContext(Ref<Context> context) { m_CurrentContext = context; }
    virtual void OnBegin();
    virtual void OnEnd();
    virtual void UpdateState() {}
    virtual void LateUpdateState() {}

private:
    std::string m_StateId, m_NextStateID;
    Ref<Context> m_CurrentContext;
    bool m_IsRunning = false;
    bool m_IsDone = false;
};
}
