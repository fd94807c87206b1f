/*
 * Finds a device function by its class and function name, joined with a dot, and runs it. The map
 * starts out with what DesktopAnswers() lists, and Set adds to it or replaces entries.
 */
#include "engine/device/DeviceCalls.h"

#include "engine/base/PerRun.h"
#include "engine/device/DesktopAnswers.h"

namespace engine
{
namespace
{
std::string FullName(std::string_view type, std::string_view function) { return std::string(type) + "." + std::string(function); }

PerRun<std::map<std::string, DeviceCalls::Answer>> s_Answers(
    []
    {
        std::map<std::string, DeviceCalls::Answer> answers;
        // emplace keeps the first of two entries with the same full name, whereas Set overwrites.
        for (const sDeviceClass& type : DesktopAnswers())
            for (const auto& [function, answer] : type.m_Functions)
                answers.emplace(FullName(type.m_Name, function), answer);
        return answers;
    });
}

Value DeviceCalls::Call(std::string_view type, std::string_view function, const DeviceArguments& arguments)
{
    const std::string name = FullName(type, function);
    const auto found = s_Answers->find(name);
    if (found == s_Answers->end())
        throw DeviceError("the device has no " + name);
    // A copy, since the call may replace itself.
    const Answer answer = found->second;
    // Whatever std::exception the answer throws, a missing argument's too, leaves here as a
    // DeviceError that starts with the full name.
    try
    {
        return answer(arguments);
    }
    catch (const std::exception& error)
    {
        throw DeviceError(name + ": " + error.what());
    }
}

void DeviceCalls::Set(std::string_view type, std::string_view function, Answer answer)
{
    (*s_Answers)[FullName(type, function)] = std::move(answer);
}
}
