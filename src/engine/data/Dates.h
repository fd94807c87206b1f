#pragma once

#include "engine/base/Clock.h"

#include <optional>
#include <string>
#include <string_view>

// Dates as text, by a pattern of yyyy, MM, dd, HH or hh (of twelve), mm, ss and fff; all else stands as it is.

namespace engine
{
std::string DateText(UtcTime date, std::string_view pattern);
// Such as ToLocal makes it. It knows no parts of a second.
std::string DateText(const std::tm& date, std::string_view pattern);
// "-05:00:00", with "1." before it for a day.
std::string DurationText(std::chrono::seconds duration);

// Only a text of exactly this form and a date that exists.
std::optional<UtcTime> ParseDate(std::string_view text, std::string_view pattern);
// Of one of the forms in which dates are stored: with the year or the month first, with a time or without.
std::optional<UtcTime> ParseDate(std::string_view text);

std::int64_t ToUnixSeconds(UtcTime date);
}
