/*
 * Reads the system's clocks, moves the hand-driven one and converts UTC to local time.
 */
#include "engine/base/Clock.h"

#include <cmath>

namespace engine
{
Ticks SystemClock::Steady()
{
    timespec now{};
    // Unlike CLOCK_MONOTONIC, this one goes on while the machine sleeps.
    clock_gettime(CLOCK_BOOTTIME, &now);
    return std::chrono::duration_cast<Ticks>(std::chrono::seconds(now.tv_sec) + std::chrono::nanoseconds(now.tv_nsec));
}

UtcTime SystemClock::Utc() { return std::chrono::time_point_cast<Ticks>(std::chrono::system_clock::now()); }

void HandClock::Move(double seconds)
{
    // Rounded to the nearest tick: a sixtieth of a second becomes 166667.
    const Ticks step(std::llround(seconds * Ticks::period::den));
    m_Passed += step;
    m_Utc += step;
}

std::tm ToLocal(UtcTime utc)
{
    const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(utc).time_since_epoch().count();
    std::tm local{};
    localtime_r(&seconds, &local);
    return local;
}

// Includes summer time where it applies at that moment.
std::chrono::seconds LocalOffset(UtcTime utc) { return std::chrono::seconds(ToLocal(utc).tm_gmtoff); }
}
