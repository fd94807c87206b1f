/*
 * Follows calls that are put off by a frame or by seconds, and the per-frame events that the
 * runner raises. Handlers made by Note add their text and the frame number to a log, so "a2" means
 * that a ran in frame 2. From there the cases cover order, failing handlers, targets that are gone
 * and cancelling. The timings fit frames of 0.05 seconds: a delay of 0.08 is over in frame 2.
 */
#include "core/time/DelayCall.h"

#include "core/time/UpdateRunner.h"
#include "tests/support/GameTest.h"

namespace game
{
class DelayCallTest : public GameTest
{
protected:
    auto Note(std::string text)
    {
        // The text is captured by value because the handler runs long after Note has returned.
        return [this, text] { m_Log += text + std::to_string(m_World->FrameCount()) + " "; };
    }
    std::string TakeLog() { return std::exchange(m_Log, ""); }
    std::string m_Log;
};

TEST_F(DelayCallTest, AFailingHandlerOfTheFrameStopsNobodyElse)
{
    Event<>& update = UpdateRunner::UpdateCallback();
    const auto runner = UpdateRunner::Instance();
    EXPECT_EQ(runner->Owner()->GetScene(), m_World->KeptScene());
    UpdateRunner::LateUpdateCallback().Add(runner, Note("late"));
    update.Add(runner, [] { throw std::runtime_error("broken"); });
    update.Add(runner, Note("frame"));
    Run(1);
    EXPECT_EQ(TakeLog(), "frame1 late1 ");
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(DelayCallTest, ByOneFrameWaitsForTheRunnersNextTurn)
{
    DelayCall::ByOneFrame(Note("a"));
    // Queued before the turn of frame 1, so it runs in 2; what it queues itself runs one frame later.
    DelayCall::ByOneFrame([this] { DelayCall::ByOneFrame(Note("b")); });
    UpdateRunner::LateUpdateCallback().Add(UpdateRunner::Instance(),
                                           [this]
                                           {
                                               // Queued after the runner's turn in frame 1, c is
                                               // picked up in frame 2 and runs in 3. It was queued
                                               // before b, so it comes first.
                                               if (m_World->FrameCount() == 1)
                                                   DelayCall::ByOneFrame(Note("c"));
                                           });
    Run(5);
    EXPECT_EQ(TakeLog(), "a2 c3 b3 ");
}

TEST_F(DelayCallTest, ACallOfSomethingThatIsGoneIsLeftOut)
{
    struct sGate : Object
    {
        ~sGate() override { ++m_Closed; }
        void Close() { ++m_Closed; }
        int m_Closed = 0;
    };
    sGate gate;
    auto gone = std::make_unique<sGate>();
    for (sGate* const one : {&gate, gone.get()})
    {
        DelayCall::ByOneFrame(one, &sGate::Close);
        DelayCall::BySeconds(0.01f, one, &sGate::Close);
    }
    // The object goes while both of its calls are waiting. They must be dropped without a log
    // entry, leaving the two calls of gate.
    gone.reset();
    Run(3);
    EXPECT_EQ(gate.m_Closed, 2);
    EXPECT_TRUE(TakeLogged().empty());
}

TEST_F(DelayCallTest, AFailingCallIsLoggedAndTheOthersRun)
{
    DelayCall::ByOneFrame([] { Ref<Component>()->Owner(); });
    DelayCall::ByOneFrame([] { throw std::runtime_error("broken"); });
    DelayCall::ByOneFrame(Note("a"));
    DelayCall::BySeconds(0, [] { throw std::runtime_error("broken"); });
    DelayCall::BySeconds(0, Note("b"));
    Run(3);
    // A delay of zero seconds is due in frame 1, ahead of the calls by one frame. The timed
    // failure is therefore the first of the three log entries.
    EXPECT_EQ(TakeLog(), "b1 a2 ");
    const auto logged = TakeLogged();
    ASSERT_EQ(logged.size(), 3u);
    EXPECT_NE(logged[1].find("Cancel the calls that are not needed"), std::string::npos);
    EXPECT_EQ(logged[2], "broken");
}

TEST_F(DelayCallTest, TimedCallsCanBeCancelled)
{
    EXPECT_EQ(DelayCall::BySeconds(0.08f, Note("a")), 1);
    const int cancelled = DelayCall::BySeconds(0.1f, Note("b"));
    DelayCall::BySeconds(0.18f, Note("c"), "hint");
    DelayCall::BySeconds(0.18f, Note("d"), "hint");
    // Tags are compared with case, so cancelling "hint" spares this call.
    DelayCall::BySeconds(0.18f, Note("e"), "Hint");
    EXPECT_TRUE(DelayCall::CancelWithID(cancelled));
    EXPECT_FALSE(DelayCall::CancelWithID(cancelled));
    // An empty tag cancels nothing, although a and b were scheduled without one.
    EXPECT_FALSE(DelayCall::CancelWithTag(""));
    EXPECT_TRUE(DelayCall::CancelWithTag("hint"));
    // Takes the place of a cancelled one.
    EXPECT_EQ(DelayCall::BySeconds(0.28f, Note("f")), 6);
    Run(8);
    EXPECT_EQ(TakeLog(), "a2 e4 f6 ");
    // Call 1 has already run, so there is nothing left to cancel.
    EXPECT_FALSE(DelayCall::CancelWithID(1));
}

TEST_F(DelayCallTest, ACallMayCancelItselfAndScheduleAnother)
{
    int id = 0;
    // The id is captured by reference, since it is assigned only after BySeconds returns; the call
    // itself waits for a frame.
    id = DelayCall::BySeconds(0.05f,
                              [&]
                              {
                                  DelayCall::CancelWithID(id);
                                  DelayCall::BySeconds(0.1f, Note("next"));
                              });
    Run(5);
    EXPECT_EQ(TakeLog(), "next3 ");
}
}
