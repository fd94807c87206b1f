#pragma once

#include <algorithm>
#include <chrono>
#include <string_view>
#include <vector>

// Measurements register themselves: `MEASURE(Hooks) { … Report("20,000 hooks", ratio, "times a bare loop", 1.3); }`.
// Each makes the World that it needs.

namespace bench
{
// Prints one row: the name, the figure, its limit, and "ok" or "over". A limit of 0 is none.
void Report(std::string_view name, double figure, std::string_view unit, double limit = 0);

// Milliseconds that a call takes.
template <class Run>
double Time(Run&& run)
{
    const auto start = std::chrono::steady_clock::now();
    run();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// The middle one of so many figures, which a busy moment of the machine does not spoil.
template <class Run>
double Median(int times, Run&& run)
{
    std::vector<double> all;
    while (times-- > 0)
        all.push_back(run());
    std::nth_element(all.begin(), all.begin() + all.size() / 2, all.end());
    return all[all.size() / 2];
}

struct sMeasurement
{
    sMeasurement(std::string_view name, void (*run)());
    std::string_view m_Name;
    void (*m_Run)();
};
}

#define MEASURE(Name)                                              \
    static void Name();                                            \
    static const bench::sMeasurement s_Measure##Name(#Name, Name); \
    static void Name()
