#pragma once

#include "engine/data/Dates.h"
#include "persistence/time/ValidatedTime.h"

namespace game
{
// Dates go by the clock that nobody can turn, spans of time by the device's own.
struct Timestamp
{
    static constexpr std::string_view DATE_FORMAT = "yyyy-MM-dd";

    // Midnight of today, and this moment.
    static engine::UtcTime GetDateTime() { return std::chrono::floor<std::chrono::days>(GetUTCDateTime()); }
    static engine::UtcTime GetUTCDateTime() { return ValidatedTime::UtcTime(); }
    static std::string Today() { return engine::DateText(GetDateTime(), DATE_FORMAT); }

    // Since 1970, in whole seconds or with their parts.
    static double GetUnixTimestamp() { return double(engine::ToUnixSeconds(engine::UtcNow())); }
    static double GetUnixTimestampUnTruncated() { return std::chrono::duration<double>(engine::UtcNow().time_since_epoch()).count(); }
};
}
