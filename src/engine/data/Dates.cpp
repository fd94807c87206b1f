/*
 * Turns points in time into text and back by one shared table of pattern parts. Write and
 * ParseDate both walk the pattern from the left and ask PartAt what stands next; the one appends
 * the number that the part points to, the other cuts as many characters off the text and stores
 * them. Between text and time stands sDate, plain numbers filled from a UtcTime, a std::tm, a
 * duration or a text.
 */
#include "engine/data/Dates.h"

#include "engine/data/NumberText.h"

#include <algorithm>

namespace engine
{
namespace
{
struct sDate
{
    int m_Year = 1, m_Month = 1, m_Day = 1, m_Hour = 0, m_Minute = 0, m_Second = 0, m_Millisecond = 0;
};

struct sPart
{
    // The limits count when a text is read; Write does not look at them.
    std::string_view m_Pattern;
    int sDate::* m_Value;
    int m_Lowest, m_Highest;
};
constexpr sPart PARTS[] = {
    {"yyyy", &sDate::m_Year, 1, 9999}, {"MM", &sDate::m_Month, 1, 12},         {"dd", &sDate::m_Day, 1, 31},
    {"HH", &sDate::m_Hour, 0, 23},     {"hh", &sDate::m_Hour, 1, 12},          {"mm", &sDate::m_Minute, 0, 59},
    {"ss", &sDate::m_Second, 0, 59},   {"fff", &sDate::m_Millisecond, 0, 999},
};

// Null means that the pattern goes on with a character that stands for itself.
const sPart* PartAt(std::string_view pattern)
{
    const auto found =
        std::find_if(std::begin(PARTS), std::end(PARTS), [&](const sPart& part) { return pattern.starts_with(part.m_Pattern); });
    return found == std::end(PARTS) ? nullptr : found;
}

std::string Write(const sDate& date, std::string_view pattern)
{
    std::string text;
    while (!pattern.empty())
    {
        const sPart* const part = PartAt(pattern);
        if (!part)
        {
            text += pattern[0];
            pattern.remove_prefix(1);
            continue;
        }
        int value = date.*part->m_Value;
        // On a clock of twelve, 0 becomes 12, 12 stays 12 and 13 becomes 1.
        if (part->m_Pattern == "hh")
            value = (value + 11) % 12 + 1;
        const std::string digits = std::to_string(value);
        // Pads to the width of the part, so 7 under "fff" is "007". A longer number is kept whole;
        // the min stops the unsigned difference from wrapping.
        text.append(part->m_Pattern.size() - std::min(digits.size(), part->m_Pattern.size()), '0').append(digits);
        pattern.remove_prefix(part->m_Pattern.size());
    }
    return text;
}
}

std::string DateText(UtcTime date, std::string_view pattern)
{
    // Rounding down keeps the time of day positive before 1970: one second before it is 1969-12-31
    // 23:59:59.
    const auto day = std::chrono::floor<std::chrono::days>(date);
    const std::chrono::year_month_day calendar(day);
    const std::chrono::hh_mm_ss time(std::chrono::floor<std::chrono::milliseconds>(date - day));
    return Write({int(calendar.year()), int(unsigned(calendar.month())), int(unsigned(calendar.day())), int(time.hours().count()),
                  int(time.minutes().count()), int(time.seconds().count()), int(time.subseconds().count())},
                 pattern);
}

std::string DateText(const std::tm& date, std::string_view pattern)
{
    // A std::tm counts years from 1900 and months from 0.
    return Write({date.tm_year + 1900, date.tm_mon + 1, date.tm_mday, date.tm_hour, date.tm_min, date.tm_sec, 0}, pattern);
}

std::string DurationText(std::chrono::seconds duration)
{
    // The parts come without a sign, which is put in front once: -90061 seconds become
    // "-1.01:01:01".
    const std::chrono::hh_mm_ss time(duration);
    const auto days = time.hours().count() / 24;
    return (time.is_negative() ? "-" : "") + (days ? std::to_string(days) + "." : "") +
           Write(
               {.m_Hour = int(time.hours().count() % 24), .m_Minute = int(time.minutes().count()), .m_Second = int(time.seconds().count())},
               "HH:mm:ss");
}

std::optional<UtcTime> ParseDate(std::string_view text, std::string_view pattern)
{
    sDate date;
    while (!pattern.empty())
    {
        const sPart* const part = PartAt(pattern);
        const std::size_t length = part ? part->m_Pattern.size() : 1;
        if (text.size() < length)
            return {};
        const std::string_view piece = text.substr(0, length);
        if (!part && piece != pattern.substr(0, 1))
            return {};
        if (part)
        {
            // The test for digits comes first, so that a sign or a blank can't fill a place: "+5"
            // is no month.
            const auto value = piece.find_first_not_of("0123456789") == piece.npos ? ParseWhole(piece) : std::nullopt;
            if (!value || *value < part->m_Lowest || *value > part->m_Highest)
                return {};
            date.*part->m_Value = *value;
        }
        text.remove_prefix(length);
        pattern.remove_prefix(length);
    }
    // Each number may be in its range and the day still not exist, such as February 30. Text left
    // over after the pattern fails too.
    const auto calendar = std::chrono::year(date.m_Year) / date.m_Month / date.m_Day;
    if (!text.empty() || !calendar.ok())
        return {};
    return std::chrono::sys_days(calendar) + std::chrono::hours(date.m_Hour) + std::chrono::minutes(date.m_Minute) +
           std::chrono::seconds(date.m_Second) + std::chrono::milliseconds(date.m_Millisecond);
}

std::optional<UtcTime> ParseDate(std::string_view text)
{
    text = Trim(text);
    // The forms differ in length or separators, so a text fits one of them at most. A time without
    // "Z" is taken as UTC as well.
    for (const char* pattern : {"MM/dd/yyyy HH:mm:ss", "yyyy-MM-dd", "yyyy-MM-ddTHH:mm:ss", "yyyy-MM-ddTHH:mm:ssZ", "yyyy-MM-dd HH:mm:ss",
                                "MM/dd/yyyy", "yyyy/MM/dd"})
        if (const auto date = ParseDate(text, pattern))
            return date;
    return {};
}

std::int64_t ToUnixSeconds(UtcTime date) { return std::chrono::duration_cast<std::chrono::seconds>(date.time_since_epoch()).count(); }
}
