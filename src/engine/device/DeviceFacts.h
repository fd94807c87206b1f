#pragma once

#include <string>

namespace engine
{
// What the game can know about the machine it runs on. See Screen for what it draws on.
struct sDeviceFacts
{
    std::string m_Model;
    // The game's rules about versions read the number behind "Android OS ".
    std::string m_System;
    std::string m_Processor, m_Architecture;
    int m_ProcessorCount = 1;
    int m_Megabytes = 0;
    // 0 to 1; -1 without one.
    float m_Battery = -1;
    // "Charging", "Discharging", "NotCharging" or "Full".
    std::string m_BatteryState = "Unknown";
    // Random, made in the first run and kept with the game's data, so that no update of the system changes it: saved games are
    // signed with it.
    std::string m_Identifier;
};

// Those of this run. Tests may change them.
sDeviceFacts& DeviceFacts();
// Puts the identifier on the disk. Whoever saves something that only this device can read calls it first. Throws a FileError when
// there is no room; it costs nothing once it went well.
void KeepIdentifier();

// How a device or its screen is turned, numbered as stored data has it.
enum class eOrientation
{
    UNKNOWN,
    PORTRAIT,
    PORTRAIT_UPSIDE_DOWN,
    LANDSCAPE_LEFT,
    LANDSCAPE_RIGHT,
    // Follows the device into what is allowed.
    AUTO_ROTATION,
};

// A desktop never turns: it keeps in mind what the game asks for, and nothing follows from it.
struct sOrientation
{
    eOrientation m_Device = eOrientation::LANDSCAPE_LEFT, m_Screen = eOrientation::LANDSCAPE_LEFT;
    bool m_AllowsPortrait = false, m_AllowsPortraitUpsideDown = false, m_AllowsLandscapeLeft = true, m_AllowsLandscapeRight = true;
};
sOrientation& Orientation();

// What stores and services know of the game.
struct sAppFacts
{
    std::string m_Name = "Railtots";
    std::string m_Identifier = "com.pembo.railtots";
    // Both stand in the first lines of CMakeLists.txt. The code counts the versions.
    std::string m_Version, m_VersionCode;
};
sAppFacts& AppFacts();
}
