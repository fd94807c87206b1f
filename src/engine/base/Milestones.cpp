#include "engine/base/Milestones.h"

#include "engine/base/PerRun.h"

#include <time.h>
#include <unistd.h>

#include <fstream>
#include <map>
#include <string>

namespace engine
{
namespace
{
PerRun<std::map<std::string, double, std::less<>>> s_Times;

// The system notes the start of each process, in ticks since it booted.
double ProcessStart()
{
    std::ifstream stat("/proc/self/stat");
    std::string text;
    std::getline(stat, text);
    // The name of the program may hold anything; the 20th word after it is the start.
    std::size_t place = text.rfind(')');
    for (int word = 0; word < 20 && place != text.npos; ++word)
        place = text.find(' ', place + 1);
    return place == text.npos ? 0 : std::stod(text.substr(place)) / double(sysconf(_SC_CLK_TCK));
}
}

void ReachMilestone(std::string_view name)
{
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    static const double s_Start = ProcessStart();
    s_Times->emplace(name, double(now.tv_sec) + double(now.tv_nsec) * 1e-9 - s_Start);
}

double MilestoneTime(std::string_view name)
{
    const auto found = s_Times->find(name);
    return found == s_Times->end() ? -1 : found->second;
}
}
