/*
 * Runs a state machine whose states write their life into one shared log: the id and a brace on
 * beginning, "u" and "l" for the two updates, and a closing brace on ending. The cases then
 * compare the whole string, which proves the order of the calls as well as their number. States
 * are components on the context's own object and must be handed over with SetStates before they
 * can be chosen by id.
 */
#include "core/state/Context.h"

#include "core/time/PauseManager.h"
#include "tests/support/GameTest.h"

namespace game
{
class TestState : public State
{
    ENGINE_CLASS(TestState, State)

public:
    static inline PerRun<std::string> s_Log;
    void OnBegin() override
    {
        Super::OnBegin();
        *s_Log += StateId() + "{";
    }
    void OnEnd() override
    {
        Super::OnEnd();
        *s_Log += "}";
    }
    void UpdateState() override
    {
        *s_Log += "u";
        // Written anew in each update, so a done flag set from outside lasts only until the next
        // one.
        SetDone(m_IsQuick);
    }
    void LateUpdateState() override { *s_Log += "l"; }
    bool m_IsQuick = false;
};
ENGINE_FIELDS(TestState, m_IsQuick)

class TestContext : public Context
{
    ENGINE_CLASS(TestContext, Context)

public:
    void SetStates(std::vector<Ref<State>> states)
    {
        m_States = std::move(states);
        AssignContextToAllStates();
    }
};
ENGINE_FIELDS(TestContext)

class ContextTest : public GameTest
{
protected:
    Ref<TestState> Make(const char* id, const char* next = "")
    {
        const auto state = m_Context->Owner()->AddComponent<TestState>();
        state->SetStateId(id);
        state->SetNextStateID(next);
        return state;
    }
    std::string RunFrames(int frames)
    {
        Run(frames);
        return std::exchange(*TestState::s_Log, "");
    }

    Ref<TestContext> m_Context = m_World->Create("Machine")->AddComponent<TestContext>();
    // These initializers call Make, which uses m_Context, so they must stay declared after it.
    Ref<TestState> m_Drag = Make("DRAG", "FOLLOW"), m_Follow = Make("FOLLOW"), m_Twin = Make("FOLLOW");
};

TEST_F(ContextTest, GoesOnWhenAStateIsDone)
{
    // The list has a hole and two states called FOLLOW; the first of them is the one found.
    m_Context->SetStates({m_Drag, {}, m_Follow, m_Twin});
    EXPECT_EQ(m_Follow->CurrentContext(), m_Context);
    EXPECT_EQ(RunFrames(1), "");
    m_Context->SetCurrentState("DRAG");
    int done = 0;
    m_Drag->OnStateDone = [&] { ++done; };
    m_Drag->m_IsQuick = true;
    EXPECT_EQ(RunFrames(2), "DRAG{ul}FOLLOW{ul");
    EXPECT_EQ(m_Context->CurrentState(), m_Follow);
    EXPECT_EQ(m_Context->PreviousStateId(), "DRAG");

    m_Context->SetCurrentState(m_Follow->StateId());
    m_Context->SetCurrentState("DRAG");
    m_Context->SetCurrentState("UNKNOWN");
    // Each switch takes effect at once, even to the state already running, and an unknown id ends
    // the current state without a successor.
    EXPECT_EQ(RunFrames(2), "}FOLLOW{}DRAG{}");
    EXPECT_FALSE(m_Context->CurrentState());
    // DRAG has ended twice, but being replaced does not count as being done.
    EXPECT_EQ(done, 1);
}

TEST_F(ContextTest, StandsStillWhileTheGameIsPaused)
{
    m_Context->SetStates({m_Drag, m_Follow});
    m_Context->SetCurrentState("DRAG");
    m_Drag->SetDone(true);
    PauseManager::Instance()->Pause();
    EXPECT_EQ(RunFrames(3), "DRAG{");
    PauseManager::Instance()->Resume();
    EXPECT_EQ(RunFrames(1), "}FOLLOW{ul");
}
}
