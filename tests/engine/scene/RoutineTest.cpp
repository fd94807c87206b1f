/*
 * Tests routines, which are coroutines that yield what they wait for and are stepped by the frames
 * of the world. The small routines at the top write to a log when they go on, and the tests start
 * them on a probe, run frames and compare the log. Some carry an sHeld, whose counter shows
 * whether their frames and parameters have been freed. A routine may wait for another one, so the
 * tests also cover how an end, an error or a stop reaches whoever waits.
 */
#include "tests/engine/scene/Witness.h"

#include <thread>

namespace game
{
using RoutineTest = ProbeTest;

namespace
{
// Counts its living copies. A coroutine keeps its parameters until it is destroyed, so a counter
// back at 0 proves that no routine still holds one.
struct sHeld
{
    explicit sHeld(int& count) : m_Count(&count) { ++count; }
    sHeld(const sHeld& other) : m_Count(other.m_Count) { ++*m_Count; }
    ~sHeld() { --*m_Count; }
    int* m_Count;
};

Routine Count(std::string* log, std::string name, int times, sHeld)
{
    for (int i = 0; i < times; ++i)
    {
        *log += name + std::to_string(i) + " ";
        co_yield Seconds(0.1f);
    }
}

// As the game's pause does it: steps another routine, and hands out its last wait again while the game stands still.
Routine HoldWhile(bool* isPaused, Routine inner)
{
    // Each step's wait is handed out at least once; while the flag is set it is repeated and inner
    // is not stepped.
    while (inner.Step())
        do
            co_yield inner.CurrentWait();
        while (*isPaused);
}

Routine Both(std::string* log, int* held)
{
    co_yield Count(log, "in", 2, sHeld(*held));
    *log += "out ";
    co_yield EndOfFrame();
    *log += "end ";
}

Routine StopAll(Ref<Witness> owner, std::string* log, sHeld)
{
    co_yield NextFrame();
    owner->StopRoutines();
    *log += "rest ";
    co_yield NextFrame();
    *log += "never ";
}

Routine Fail(std::string* log)
{
    co_yield NextFrame();
    *log += "failing ";
    throw std::runtime_error("no rails");
}

Routine Follow(std::string* log, StartedRoutine other, Operation operation)
{
    co_yield other;
    *log += "ended ";
    co_yield operation;
    *log += "done ";
    co_yield Until([]() -> bool { throw std::runtime_error("no signal"); });
    *log += "never ";
}

Routine Mark(std::string* log, std::string what, Wait wait)
{
    co_yield wait;
    *log += what;
}

Routine Nothing() { co_return; }

Routine LoopAround(int* rounds)
{
    for (; *rounds < 1000; ++*rounds)
        co_yield Nothing();
}

Routine StopOther(Routine* other)
{
    co_yield NextFrame();
    other->Stop();
}
}

// The bars mark the draw phase of each frame. The waits of 0.1 s end in every second frame: x1
// comes in the second and x2 in the fourth. The nested count ends after its second wait, which
// lets "out" follow, and "end" comes after the last bar because it waits for the end of the frame.
TEST_F(RoutineTest, RoutinesWaitNestHoldAndStop)
{
    const auto probe = MakeProbe("a");
    std::string log;
    int held = 0;
    bool isPaused = false;
    m_World->At(ePhase::DRAW, [&] { log += "| "; });
    StartedRoutine first = probe->Start(HoldWhile(&isPaused, Both(&log, &held)));
    probe->Start(Count(&log, "x", 9, sHeld(held)));
    EXPECT_EQ(log, "in0 x0 ");
    Run(4);
    EXPECT_EQ(log, "in0 x0 | in1 x1 | | out x2 | end ");
    EXPECT_TRUE(first.IsOver());
    // The nested count has released its share; only the one of x is left.
    EXPECT_EQ(held, 1);

    log.clear();
    isPaused = true;
    first = probe->Start(HoldWhile(&isPaused, Count(&log, "y", 9, sHeld(held))));
    Run(5);
    EXPECT_EQ(log.find("y1"), log.npos);
    isPaused = false;
    Run(2);
    EXPECT_NE(log.find("y1"), log.npos);

    // Stopped from inside: the step runs to its end, then everything is let go.
    probe->Start(StopAll(probe, &log, sHeld(held)));
    log.clear();
    Run(3);
    EXPECT_NE(log.find("rest "), log.npos);
    EXPECT_EQ(log.find("never"), log.npos);
    EXPECT_EQ(held, 0);
}

TEST_F(RoutineTest, AnErrorEndsOneRoutineAndThoseWhoWaitGoOn)
{
    const auto probe = MakeProbe("a");
    std::string log;
    Operation operation;
    // Fail is started before Follow, since it is an argument. When it throws in the first frame,
    // Follow goes on in that same frame.
    probe->Start(Follow(&log, probe->Start(Fail(&log)), operation));
    Run(1);
    EXPECT_EQ(log, "failing ended ");
    Run(2);
    EXPECT_EQ(log, "failing ended ");
    // An operation may be finished on another thread; the routine goes on in a later frame.
    std::thread([&] { operation.Finish(); }).join();
    Run(3);
    EXPECT_EQ(log, "failing ended done ");
    EXPECT_EQ(TakeLogged(), (std::vector<std::string>{"a:Witness: routine: no rails", "a:Witness: condition of a wait: no signal"}));
}

TEST_F(RoutineTest, EachWaitEndsInItsMoment)
{
    const auto probe = MakeProbe("a");
    std::string log;
    m_World->At(ePhase::PHYSICS, [&] { log += "physics "; });
    m_World->At(ePhase::TWEENS, [&] { log += "tweens "; });
    m_World->At(ePhase::DRAW, [&] { log += "draw "; });
    const std::pair<const char*, Wait> waits[] = {{"end ", EndOfFrame()}, {"next ", NextFrame()},       {"step ", PhysicsStep()},
                                                  {"zero ", Seconds(0)},  {"real ", RealSeconds(0.2f)}, {"game ", Seconds(0.2f)}};
    for (const auto& [what, wait] : waits)
        probe->Start(Mark(&log, what, wait));
    Run(1, 0.02f);
    // One physics step fits into 0.02 s. The waits end around the phases: the step before physics,
    // the next frame and zero seconds before the tweens, the end after drawing.
    EXPECT_EQ(log, "step physics next zero tweens draw end ");
    log.clear();
    // A hitch of half a second is at most 0.1 s of game time.
    Run(1, 0.5f);
    // 0.1 s of game time makes five steps of 0.02 s. The real wait of 0.2 s is over, but the game
    // wait has seen at most 0.02 + 0.1 = 0.12 s and needs the third frame.
    EXPECT_EQ(log, "physics physics physics physics physics real tweens draw ");
    log.clear();
    Run(1, 0.1f);
    EXPECT_NE(log.find("game "), log.npos);
}

TEST_F(RoutineTest, TheyEndWithTheirObjectAndNotWithTheFlagOfTheirComponent)
{
    const auto probe = MakeProbe("a");
    std::string log;
    int held = 0;
    probe->Start(Count(&log, "", 9, sHeld(held)));
    EXPECT_EQ(log, "0 ");
    // Disabling the component leaves the routine running, while deactivating the object ends it
    // for good: activating again does not bring it back.
    probe->SetEnabled(false);
    Run(4);
    EXPECT_EQ(log, "0 1 2 ");
    probe->Owner()->SetActive(false);
    probe->Owner()->SetActive(true);
    Run(4);
    EXPECT_EQ(log, "0 1 2 ");

    probe->Owner()->SetActive(false);
    // On an inactive object, Start logs an error and returns a routine that is already over; on a
    // destroyed one it throws.
    EXPECT_TRUE(probe->Start(Mark(&log, "never", NextFrame())).IsOver());
    EXPECT_EQ(TakeLogged(), (std::vector<std::string>{"a:Witness: a routine needs an active object"}));
    DestroyNow(probe);
    EXPECT_THROW((void)probe->Start(Mark(&log, "never", NextFrame())), MissingReference);
}

TEST_F(RoutineTest, WhoeverWaitsForARoutineThatIsStoppedGoesOn)
{
    const auto probe = MakeProbe("a");
    std::string log;
    Routine inner = Mark(&log, "never ", Seconds(60));
    probe->Start(Mark(&log, "on ", inner));
    Run(2);
    // The copy that the outer routine waits for is the same routine, so stopping this handle wakes
    // the outer one long before the 60 s.
    inner.Stop();
    Run(1);
    EXPECT_EQ(log, "on ");
}

TEST_F(RoutineTest, ALoopAroundWhatIsOverAtOnceLetsFramesPass)
{
    const auto probe = MakeProbe("a");
    int rounds = 0;
    // Waiting for a routine that ends at once still costs a frame, or this loop would spin through
    // all its rounds inside Start.
    probe->Start(LoopAround(&rounds));
    EXPECT_EQ(rounds, 0);
    Run(2);
    EXPECT_EQ(rounds, 2);
}

TEST_F(RoutineTest, ARoutineMayStopTheOneThatWaitsForIt)
{
    const auto probe = MakeProbe("a");
    std::string log;
    // Declared first because StopOther needs its address; the pointer is followed only a frame
    // later, when middle has its value.
    Routine middle;
    middle = Mark(&log, "never ", StopOther(&middle));
    probe->Start(Mark(&log, "on ", middle));
    Run(2);
    EXPECT_EQ(log, "on ");
}

TEST_F(RoutineTest, AConditionMayStopItsRoutineAndStartOthers)
{
    const auto probe = MakeProbe("a");
    std::string log;
    // Stopping the routines lets go of the one whose wait holds this condition, and the hundred
    // new ones crowd the list it stood in. The captured text must still be readable afterwards, so
    // the condition has to outlive its own call.
    const auto condition = [=, &log, text = std::string("a text that lives in the condition")]
    {
        probe->StopRoutines();
        for (int i = 0; i < 100; ++i)
            probe->Start(Mark(&log, "", NextFrame()));
        log += text;
        throw std::runtime_error("no signal");
        // Not reached, but it gives the lambda the return type bool.
        return true;
    };
    probe->Start(Mark(&log, "never ", Until(condition)));
    Run(2);
    EXPECT_EQ(log, "a text that lives in the condition");
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
