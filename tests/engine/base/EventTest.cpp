/*
 * Checks which handlers an event calls when the list or the objects change while it is being
 * raised, and how long held assets live. The order of calls is read from a log that the handlers
 * write.
 */
#include "tests/engine/sample/Sound.h"
#include "tests/engine/scene/Witness.h"

namespace game
{
using EventTest = ProbeTest;

TEST_F(EventTest, AnEventIsRaisedAsItStood)
{
    Event<int> event;
    const auto a = MakeProbe("a"), b = MakeProbe("b");
    std::string log;
    EventToken second = 0;
    event.Add(a,
              [&](int i)
              {
                  log += "1:" + std::to_string(i) + " ";
                  // All three changes happen in the middle of a raise. The removed handler is
                  // still called this time, the added one has to wait for the next, and the one of
                  // the destroyed probe is skipped at once.
                  event.Remove(second);
                  event.Add(a, [&](int) { log += "new "; });
                  DestroyNow(b);
              });
    second = event.Add(a, [&](int) { log += "2 "; });
    event.Add(b, [&](int) { log += "never "; });
    event.Add(a, [&](int) { log += "3 "; });
    const Event<int> copy = event;
    event.Raise(7);
    EXPECT_EQ(log, "1:7 2 3 ");
    log.clear();
    event.Raise(8);
    EXPECT_EQ(log, "1:8 3 new ");
    // An error is the business of whoever raised the event, and the handlers after it are not called.
    event.Clear();
    event.Add(a, [](int) { throw std::runtime_error("no rails"); });
    event.Add(a, [&](int) { log += "never "; });
    EXPECT_THROW(event.Raise(9), std::runtime_error);
    EXPECT_EQ(log.find("never"), log.npos);
}

TEST_F(EventTest, PlainObjectsHearEventsAndHeldAssetsLastAsLongAsTheirUsers)
{
    class Clock : public Object
    {
    public:
        void Tick(int seconds) { m_Seconds += seconds; }
        int m_Seconds = 0;
    };
    Event<int> event;
    auto clock = std::make_unique<Clock>();
    event.Add(clock, &Clock::Tick);
    event.Raise(2);
    EXPECT_EQ(clock->m_Seconds, 2);
    // The raise after this must not touch the deleted clock.
    clock.reset();
    event.Raise(2);

    const Ref<Sound> sound = static_cast<Sound*>(Sound::StaticClass().m_Make());
    {
        Held<Sound> first = sound, second = first;
        Run(1);
        // Held again before the end of the frame.
        Destroy(first);
        Destroy(second);
        // One new hold before the frame ends is enough to keep the sound. The Ref alone does not,
        // as the last check shows.
        first = sound;
        Run(1);
        EXPECT_TRUE(sound);
    }
    Run(1);
    EXPECT_FALSE(sound);
}

}
