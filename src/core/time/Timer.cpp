/*
 * Counts a start time down by the frame time of each tick. While time is left a tick calls
 * m_OnUpdate; the last one calls m_OnDone and then m_OnTimerDone.
 */
#include "core/time/Timer.h"

#include "core/time/PauseManager.h"

namespace game
{
namespace
{
// A callback may put another in its own place, so it runs as a copy.
template <class Callback, class... Args>
void Call(Callback callback, Args&... args)
{
    if (callback)
        callback(args...);
}
}

void Timer::Start(float seconds)
{
    m_StartTime = seconds;
    Reset();
    m_IsStarted = true;
}

void Timer::Stop()
{
    m_TimeLeft = m_StartTime;
    m_IsStarted = m_IsDone = false;
}

void Timer::Reset()
{
    Stop();
    m_IsPaused = false;
    m_DoneTimeOver = 0;
}

void Timer::Resume()
{
    m_IsPaused = false;
    if (!m_IsStarted)
        Start();
}

void Timer::Update()
{
    if (!m_IsStarted || m_IsPaused || (m_IsHandlingPauseManager && PauseManager::IsPaused()))
        return;
    m_TimeLeft -= DeltaTime();
    if (m_TimeLeft > 0)
        return Call(m_OnUpdate);
    // With 0.1 left and a tick of 0.25, this is 0.15.
    m_DoneTimeOver = -m_TimeLeft;
    m_TimeLeft = 0;
    // The state is settled before the calls, so a restart from within m_OnDone is not undone here.
    m_IsStarted = false;
    m_IsDone = true;
    Call(m_OnDone);
    Call(m_OnTimerDone, *this);
}

// A start time of 0 counts as complete, which avoids dividing by it. With 1 of 4 seconds left the
// result is 0.75.
float Timer::Ratio() const { return m_StartTime == 0 ? 1 : std::clamp(1 - m_TimeLeft / m_StartTime, 0.0f, 1.0f); }

float Timer::DeltaTime() const { return m_UseUnscaledTime ? RealFrameTime() : FrameTime(); }
}
