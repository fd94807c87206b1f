#pragma once

#include <chrono>

namespace game
{
// Of the average length. Whole ones only: 30 days are no month yet.
constexpr float AVERAGE_DAYS_PER_MONTH = 30.436875f;
constexpr float AVERAGE_DAYS_PER_YEAR = 365.2425f;

constexpr double TotalDays(std::chrono::duration<double> span) { return span / std::chrono::days(1); }
constexpr int GetTotalMonths(std::chrono::duration<double> span) { return int(TotalDays(span) / AVERAGE_DAYS_PER_MONTH); }
constexpr int GetTotalYears(std::chrono::duration<double> span) { return int(TotalDays(span) / AVERAGE_DAYS_PER_YEAR); }
}
