#pragma once

#include <chrono>
#include <cstdint>
#include <ctime>

namespace engine
{
// Steps of 100 nanoseconds.
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
using UtcTime = std::chrono::sys_time<Ticks>;

// Where the world takes the time from.
class Clock
{
public:
    virtual ~Clock() = default;

    // Since some moment before the start. Never turned back, and counts the time that the machine sleeps.
    virtual Ticks Steady() = 0;
    // For measuring within a frame.
    virtual Ticks Stopwatch() { return Steady(); }
    virtual UtcTime Utc() = 0;
    // The world begins a frame that is so much later than the last.
    virtual void Move(double) {}
};

// The machine's own time.
class SystemClock : public Clock
{
public:
    Ticks Steady() override;
    UtcTime Utc() override;
};

// Stands still but for the frames: a run with it is the same every time.
class HandClock : public Clock
{
public:
    Ticks Steady() override { return m_Passed; }
    // Each reading takes 10 ms, so that a loop which waits within a frame ends.
    Ticks Stopwatch() override { return m_Passed + (m_Readings += std::chrono::milliseconds(10)); }
    UtcTime Utc() override { return m_Utc; }
    void Move(double seconds) override;

    void SetUtc(UtcTime utc) { m_Utc = utc; }

private:
    Ticks m_Passed{}, m_Readings{};
    UtcTime m_Utc = std::chrono::sys_days(std::chrono::year(2024) / 5 / 14) + std::chrono::hours(10);
};

// Date and time of day where the device is.
std::tm ToLocal(UtcTime utc);
// How far the local time is ahead of UTC at that moment.
std::chrono::seconds LocalOffset(UtcTime utc);
}
