#pragma once

#include "persistence/time/Timestamp.h"

namespace game
{
// How long something takes, in whole seconds or with their parts. Both ends must be asked for alike.
class DurationTracker
{
public:
    void Begin(bool unTruncated = false) { m_StartTime = Now(unTruncated); }
    double CurrentTimeElapsed(bool unTruncated = false) const { return Now(unTruncated) - m_StartTime; }
    double End(bool unTruncated = false) { return Now(unTruncated) - std::exchange(m_StartTime, 0); }

private:
    static double Now(bool unTruncated) { return unTruncated ? Timestamp::GetUnixTimestampUnTruncated() : Timestamp::GetUnixTimestamp(); }

    double m_StartTime = 0;
};
}
