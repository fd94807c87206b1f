/*
 * Moves the clocks by hand with Run and compares game time, real time, UTC and audio time. Only
 * the last test reads the clocks of the machine.
 */
#include "tests/support/GameTest.h"

namespace game
{
using ClockTest = GameTest;

TEST_F(ClockTest, FramesMoveTheTimeAndAHitchIsCut)
{
    Clock().SetUtc(std::chrono::sys_days(std::chrono::year(2031) / 1 / 1));
    const UtcTime start = UtcNow();
    Run(1, 0);
    EXPECT_GT(FrameTime(), 0);
    Run(1, 90);
    // A frame of 90 s counts as 0.1 s for the game, while real time and UTC move by all of it.
    EXPECT_FLOAT_EQ(FrameTime(), 0.1f);
    EXPECT_FLOAT_EQ(RealFrameTime(), 90);
    EXPECT_NEAR(GameTime(), 0.1, 1e-4);
    EXPECT_NEAR(RealTime(), 90, 1e-4);
    EXPECT_EQ(UtcNow(), start + std::chrono::seconds(90));
    EXPECT_EQ(start, UtcTime(std::chrono::seconds(1924992000)));
    EXPECT_EQ(AudioTime(), RealTime());
    m_World->m_AudioClock = [] { return 3.5; };
    EXPECT_EQ(AudioTime(), 3.5);
}

TEST_F(ClockTest, AWaitWithinAFrameEnds)
{
    const Ticks start = Stopwatch();
    int readings = 0;
    while (Stopwatch() - start < std::chrono::seconds(1))
        ++readings;
    // Each reading moves the test clock by 10 ms, so the hundredth ends the wait and is not
    // counted.
    EXPECT_EQ(readings, 99);
    EXPECT_EQ(RealTime(), 0);
}

TEST_F(ClockTest, TheMachinesClocksRun)
{
    SystemClock clock;
    const Ticks start = clock.Steady();
    while (clock.Steady() == start)
    {
    }
    EXPECT_GT(clock.Steady(), start);
    EXPECT_GT(clock.Utc(), UtcTime(std::chrono::sys_days(std::chrono::year(2024) / 1 / 1)));
    const UtcTime summer = std::chrono::sys_days(std::chrono::year(2024) / 7 / 1);
    // tm_year counts from 1900, and a day in July is in 2024 in whatever time zone.
    EXPECT_EQ(ToLocal(summer).tm_year, 124);
}
}
