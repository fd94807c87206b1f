#pragma once

#include <functional>

namespace game
{
// A countdown that its owner ticks once a frame. It may be restarted from its own calls.
class Timer
{
public:
    explicit Timer(float seconds = 0, bool useUnscaledTime = false)
        : m_TimeLeft(seconds), m_StartTime(seconds), m_UseUnscaledTime(useUnscaledTime)
    {
    }
    virtual ~Timer() = default;

    // At the end, the second with this timer.
    std::function<void()> m_OnDone;
    std::function<void(Timer&)> m_OnTimerDone;
    // At every tick before the end.
    std::function<void()> m_OnUpdate;
    // Holds still while the game is paused.
    bool m_IsHandlingPauseManager = false;

    void Start(float seconds);
    void Start() { Start(m_StartTime); }
    void Restart() { Start(m_StartTime); }
    // Back to the full time, without the calls. A paused timer that is stopped stays paused until it starts.
    void Stop();
    void Reset();
    void Pause() { m_IsPaused = true; }
    // Also starts one that is not running.
    void Resume();
    // The tick.
    void Update();

    bool IsStarted() const { return m_IsStarted; }
    bool IsPaused() const { return m_IsPaused; }
    bool IsDone() const { return m_IsDone; }
    float TimeLeft() const { return m_TimeLeft; }
    float TimeSpent() const { return m_StartTime - m_TimeLeft; }
    // From 0 to 1.
    float Ratio() const;
    // By how much the last tick went past the end.
    float DoneTimeOver() const { return m_DoneTimeOver; }
    float StartTime() const { return m_StartTime; }
    // For the next start.
    void SetStartTime(float seconds) { m_StartTime = seconds; }

protected:
    virtual float DeltaTime() const;

private:
    float m_TimeLeft;
    float m_DoneTimeOver = 0;
    float m_StartTime;
    bool m_IsPaused = false;
    bool m_IsStarted = false;
    bool m_IsDone = false;
    bool m_UseUnscaledTime;
};
}
