/*
 * Collects the measurements that register themselves before main, and runs the wanted ones one
 * after another, each in a forked process. Report prints the rows and remembers whether a limit
 * was passed. A child process hands this on through its exit code, and main returns it for the
 * whole run.
 */
#include "bench/Measure.h"

#include "engine/resources/ResourceFolders.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

namespace bench
{
namespace
{
std::vector<const sMeasurement*>& All()
{
    // Made at the first call, because measurements in other files register while globals are still
    // being built, in no fixed order among files.
    static std::vector<const sMeasurement*> s_All;
    return s_All;
}

bool s_IsAnyOver = false;

// In a process of its own: the driver takes one window in each, and memory is counted from the beginning.
void RunAlone(const sMeasurement& one)
{
    // Text still in the buffer would be copied by fork and printed twice.
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0)
    {
        one.m_Run();
        std::exit(s_IsAnyOver);
    }
    // Stays -1 if fork fails, which then counts as over and is reported like a crash.
    int result = -1;
    if (child > 0)
        waitpid(child, &result, 0);
    s_IsAnyOver |= result != 0;
    if (!WIFEXITED(result))
        Report(std::string(one.m_Name) + " has crashed", 1, "", 0.5);
}
}

sMeasurement::sMeasurement(std::string_view name, void (*run)()) : m_Name(name), m_Run(run) { All().push_back(this); }

void Report(std::string_view name, double figure, std::string_view unit, double limit)
{
    // A figure equal to its limit is still ok.
    const bool isOver = limit > 0 && figure > limit;
    s_IsAnyOver |= isOver;
    std::printf("%-52.*s %9.3f %-20.*s ", int(name.size()), name.data(), figure, int(unit.size()), unit.data());
    if (limit > 0)
        std::printf("%9.3f  %s\n", limit, isOver ? "over" : "ok");
    else
        std::printf("%9s\n", "-");
    std::fflush(stdout);
}
}

// Runs those whose name is given, or all.
int main(int count, char** arguments)
{
    auto& folders = engine::ResourceFolders();
    folders.push_back(folders.front().parent_path() / "bench/resources");
    const std::vector<std::string_view> wanted(arguments + 1, arguments + count);
    std::printf("%-52s %9s %-20s %9s\n", "measurement", "figure", "", "limit");
    for (const bench::sMeasurement* one : bench::All())
        if (wanted.empty() || std::find(wanted.begin(), wanted.end(), one->m_Name) != wanted.end())
            bench::RunAlone(*one);
    return bench::s_IsAnyOver;
}
