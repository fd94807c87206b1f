#include "engine/device/DeviceFacts.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/Characters.h"
#include "engine/data/Cryptography.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"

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
            .m_Identifier = Identifier()};
}

PerRun<sDeviceFacts> s_Device(Gather);
PerRun<sAppFacts> s_App;
}

sDeviceFacts& DeviceFacts() { return *s_Device; }
sAppFacts& AppFacts() { return *s_App; }
}
