/*
 * Tests a countdown that moves only when Update is called and reports through three callbacks. The
 * fixture turns these into letters: u for an update, d for done and t for the call that passes the
 * timer. One string thus shows which calls came and in what order.
 */
#include "core/time/Timer.h"

#include "core/time/PauseManager.h"
#include "tests/support/GameTest.h"

namespace game
{
class TimerTest : public GameTest
{
protected:
    TimerTest()
    {
        m_Timer.m_OnUpdate = [this] { m_Log += "u"; };
        m_Timer.m_OnDone = [this] { m_Log += "d"; };
        m_Timer.m_OnTimerDone = [this](Timer& timer) { m_Log += &timer == &m_Timer ? "t" : "?"; };
    }
    // World time has to move before the timer is updated, or the timer would see the step one call
    // late. The log is emptied each time, so a result covers one tick.
    std::string Tick(float seconds)
    {
        m_World->Step(seconds);
        m_Timer.Update();
        return std::exchange(m_Log, "");
    }

    Timer m_Timer{0.16f};
    std::string m_Log;
};

TEST_F(TimerTest, CountsDownToItsCalls)
{
    EXPECT_EQ(Tick(0.1f), "");
    m_Timer.Start();
    EXPECT_EQ(Tick(0.04f), "u");
    // The ratio is the share already spent: 0.04 of 0.16.
    EXPECT_FLOAT_EQ(m_Timer.Ratio(), 0.25f);
    EXPECT_FLOAT_EQ(m_Timer.TimeSpent(), 0.04f);
    EXPECT_EQ(Tick(0.1f), "u");
    // The step that ends the countdown brings no u. In all 0.04 + 0.1 + 0.05 = 0.19 s have passed,
    // 0.03 over the 0.16.
    EXPECT_EQ(Tick(0.05f), "dt");
    EXPECT_TRUE(m_Timer.IsDone());
    EXPECT_FALSE(m_Timer.IsStarted());
    EXPECT_EQ(m_Timer.TimeLeft(), 0);
    EXPECT_NEAR(m_Timer.DoneTimeOver(), 0.03f, 1e-6f);
    EXPECT_EQ(Tick(0.1f), "");
    // A timer without length counts as finished instead of dividing by zero.
    EXPECT_EQ(Timer(0).Ratio(), 1);
}

TEST_F(TimerTest, RestartsFromItsOwnCall)
{
    m_Timer.m_OnDone = [this]
    {
        m_Timer.m_OnDone = {};
        m_Timer.Start(0.05f);
    };
    m_Timer.Start(0.01f);
    EXPECT_EQ(Tick(0.02f), "t");
    EXPECT_TRUE(m_Timer.IsStarted());
    // The 0.01 s by which the first run went over is not taken from the second.
    EXPECT_EQ(m_Timer.TimeLeft(), 0.05f);
    EXPECT_EQ(Tick(0.1f), "t");
}

TEST_F(TimerTest, HoldsStill)
{
    // Resuming a timer that was never started starts it.
    m_Timer.Resume();
    EXPECT_TRUE(m_Timer.IsStarted());
    m_Timer.Pause();
    EXPECT_EQ(Tick(0.1f), "");
    m_Timer.Resume();
    PauseManager::Instance()->Pause();
    // The pause manager is ignored unless the timer is told to follow it.
    EXPECT_EQ(Tick(0.1f), "u");
    m_Timer.m_IsHandlingPauseManager = true;
    EXPECT_EQ(Tick(0.1f), "");
    PauseManager::Instance()->Resume();
    // Only two steps of 0.1 s have counted, and 0.2 is over 0.16.
    EXPECT_EQ(Tick(0.1f), "dt");

    m_Timer.Start();
    m_Timer.Pause();
    m_Timer.Stop();
    // Stopping keeps the pause; only a reset lifts it.
    EXPECT_TRUE(m_Timer.IsPaused());
    m_Timer.Reset();
    EXPECT_FALSE(m_Timer.IsPaused());
}

TEST_F(TimerTest, RealTimeIsNotCapped)
{
    Timer real(1, true), game(1);
    real.Start();
    game.Start();
    m_World->Step(0.75);
    real.Update();
    game.Update();
    EXPECT_FLOAT_EQ(real.TimeLeft(), 0.25f);
    // Game time takes at most 0.1 s from this step, while real time takes all 0.75.
    EXPECT_FLOAT_EQ(game.TimeLeft(), 0.9f);
}
}
