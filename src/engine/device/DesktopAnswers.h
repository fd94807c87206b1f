#pragma once

#include "engine/device/DeviceCalls.h"

namespace engine
{
struct sDeviceClass
{
    std::string_view m_Name;
    std::vector<std::pair<std::string_view, DeviceCalls::Answer>> m_Functions;
};

// What a desktop answers to the calls that the game makes.
std::vector<sDeviceClass> DesktopAnswers();
}
