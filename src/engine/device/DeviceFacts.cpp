#include "engine/device/DeviceFacts.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/Characters.h"
#include "engine/data/Cryptography.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/NumberText.h"
#include "engine/data/Seal.h"

#include <sys/sysinfo.h>
#include <sys/utsname.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <thread>

namespace engine
{
namespace
{
constexpr std::size_t SHORTEST_IDENTIFIER = 10;

bool IsIdentifierLetter(char letter) { return (letter >= '0' && letter <= '9') || (letter >= 'a' && letter <= 'z') || letter == '-'; }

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

// What the system says of the battery; empty without one.
std::string AskBattery(const char* question)
{
    std::error_code ignored;
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", ignored))
        if (FirstLine((supply.path() / "type").c_str(), "") == "Battery")
            return FirstLine((supply.path() / question).c_str(), "");
    return "";
}

float BatteryLevel()
{
    const auto percent = ParseWhole(AskBattery("capacity"));
    return percent ? float(*percent) / 100 : -1;
}

std::string BatteryState()
{
    const std::string state = AskBattery("status");
    return state.empty() ? "Unknown" : state == "Not charging" ? "NotCharging" : state;
}

// The device's identifier, twice: saved games are lost without it.
std::array<std::filesystem::path, 2> IdentifierFiles() { return {DataRoot() / "device", DataRoot() / "device.copy"}; }

struct sIdentifier
{
    std::string m_Text;
    // At least one of the files holds it, or both.
    bool m_IsKept = false, m_IsSafe = false;
    // One of the files may hold another, but can't be read now.
    bool m_IsDoubtful = false;
};

// Earlier versions wrote no sum, so a text without one may be whole, or the beginning of one that has lost its end. It counts only
// when nothing better is found.
sIdentifier FindIdentifier()
{
    sIdentifier found;
    for (const auto& file : IdentifierFiles())
        try
        {
            if (!FileExists(file))
                continue;
            const std::string content = ReadText(file);
            const auto sealed = Unseal(content);
            const std::string_view text = sealed ? Trim(*sealed) : "";
            if (text.size() < SHORTEST_IDENTIFIER || !std::ranges::all_of(text, IsIdentifierLetter))
            {
                LogWarning(file.string() + " is damaged");
                continue;
            }
            if (sealed->size() < content.size())
                return {.m_Text = std::string(text), .m_IsKept = true};
            if (!found.m_IsKept)
                found = {.m_Text = std::string(text), .m_IsKept = true};
        }
        catch (const FileError& error)
        {
            LogWarning(std::string("a copy of the device's identifier can't be read: ") + error.what());
            found.m_IsDoubtful = true;
        }
    if (!found.m_IsKept)
        found.m_Text = MakeGuid();
    return found;
}

PerRun<sIdentifier> s_Identifier(FindIdentifier);

sDeviceFacts Gather()
{
    try
    {
        KeepIdentifier();
    }
    catch (const FileError&)
    {
        // Whoever saves something asks again, and tells the player.
    }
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
            .m_BatteryState = BatteryState(),
            .m_Identifier = s_Identifier->m_Text};
}

PerRun<sDeviceFacts> s_Device(Gather);
PerRun<sAppFacts> s_App([] { return sAppFacts{.m_Version = APP_VERSION, .m_VersionCode = APP_VERSION_CODE}; });
PerRun<sOrientation> s_Orientation;
}

sDeviceFacts& DeviceFacts() { return *s_Device; }

void KeepIdentifier()
{
    sIdentifier& identifier = *s_Identifier;
    if (identifier.m_IsSafe)
        return;
    if (identifier.m_IsDoubtful && !identifier.m_IsKept)
        throw FileError("cannot read", IdentifierFiles()[0], std::make_error_code(std::errc::io_error));
    const std::string content = Seal(identifier.m_Text);
    try
    {
        for (const auto& file : IdentifierFiles())
        {
            if (!FileExists(file) || ReadFile(file) != content)
                WriteFile(file, content);
            identifier.m_IsKept = true;
        }
        identifier.m_IsSafe = true;
    }
    catch (const FileError&)
    {
        // A second copy can wait.
        if (!identifier.m_IsKept)
            throw;
    }
}

sAppFacts& AppFacts() { return *s_App; }
sOrientation& Orientation() { return *s_Orientation; }
}
