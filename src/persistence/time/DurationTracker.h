/*
 * Measures a span as the difference between two readings of the device's clock, so Begin has to
 * come before CurrentTimeElapsed and End.
 */
#pragma once

#include "persistence/time/Timestamp.h"

namespace game
{
// How long something takes, in whole seconds or with their parts.
class DurationTracker
{
public:
    explicit DurationTracker(bool unTruncated = false) : m_UnTruncated(unTruncated) {}

    void Begin() { m_StartTime = Now(); }
    double CurrentTimeElapsed() const { return Now() - m_StartTime; }
    // Puts the start back to 0, so each End needs a Begin of its own.
    double End() { return Now() - std::exchange(m_StartTime, 0); }

private:
    double Now() const { return m_UnTruncated ? Timestamp::GetUnixTimestampUnTruncated() : Timestamp::GetUnixTimestamp(); }

    bool m_UnTruncated;
    double m_StartTime = 0;
};
}
