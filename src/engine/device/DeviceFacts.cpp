#include "engine/device/DeviceFacts.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/Characters.h"
#include "engine/data/Cryptography.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/NumberText.h"

#include <sys/sysinfo.h>
#include <sys/utsname.h>

#include <fstream>
#include <thread>

namespace engine
{
namespace
{
constexpr std::size_t SHORTEST_IDENTIFIER = 10;

std::string FirstLine(const char* file, const char* otherwise)
{
    std::string line;
    std::ifstream in(file);
    std::getline(in, line);
    line = Trim(line);
    return line.empty() ? otherwise : line;
}

std::string ProcessorName()
{
    std::string line;
    for (std::ifstream in("/proc/cpuinfo"); std::getline(in, line);)
        if (line.starts_with("model name"))
            return std::string(Trim(std::string_view(line).substr(line.find(':') + 1)));
    return "Unknown";
}

float BatteryLevel()
{
    std::error_code ignored;
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", ignored))
        if (FirstLine((supply.path() / "type").c_str(), "") == "Battery")
            if (const auto percent = ParseWhole(FirstLine((supply.path() / "capacity").c_str(), "")))
                return float(*percent) / 100;
    return -1;
}

std::string Identifier()
{
    const std::filesystem::path file = DataRoot() / "device";
    try
    {
        if (FileExists(file))
            if (const std::string known = ReadText(file); known.size() >= SHORTEST_IDENTIFIER)
                return known;
        const std::string made = MakeGuid();
        WriteFile(file, made);
        return made;
    }
    catch (const FileError& error)
    {
        LogWarning(std::string("the device has no lasting identifier, and saved games of this run will be refused later: ") + error.what());
        return MakeGuid();
    }
}

sDeviceFacts Gather()
{
    utsname system{};
    uname(&system);
    struct sysinfo memory = {};
    sysinfo(&memory);
    return {.m_Model = FirstLine("/sys/devices/virtual/dmi/id/product_name", "Computer"),
            // The one that the level of 28 belongs to, which the desktop answers as well.
            .m_System = std::string("Android OS 9 / API-28 (") + system.sysname + " " + system.release + ")",
            .m_Processor = ProcessorName(),
            .m_Architecture = system.machine,
            .m_ProcessorCount = int(std::thread::hardware_concurrency()),
            .m_Megabytes = int(memory.totalram * memory.mem_unit >> 20),
            .m_Battery = BatteryLevel(),
            .m_Identifier = Identifier()};
}

PerRun<sDeviceFacts> s_Device(Gather);
PerRun<sAppFacts> s_App;
PerRun<sOrientation> s_Orientation;
}

sDeviceFacts& DeviceFacts() { return *s_Device; }
sAppFacts& AppFacts() { return *s_App; }
sOrientation& Orientation() { return *s_Orientation; }
}
