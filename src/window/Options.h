#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <string>

namespace engine
{
// What the player, or a test, asks for on the command line.
struct sOptions
{
    bool m_IsHelp = false;
    bool m_IsOffscreen = false;
    // As if the device were online, though nothing leaves the machine off screen.
    bool m_IsOnline = false;
    bool m_IsFullScreen = false;
    bool m_ShowsTimings = false;
    // 0 for as long as the player likes.
    int m_Frames = 0;
    // 0 for most of the monitor.
    int m_Width = 0, m_Height = 0;
    // The key of a screen in the flow file, to begin with.
    std::string m_Screen;
    // Into the game, as a page of the net would give it.
    std::string m_Link;
    std::filesystem::path m_Data, m_Touches, m_Picture, m_Sound, m_Film;
};

// Throws std::invalid_argument with a sentence for the player.
sOptions ReadOptions(std::span<const char* const> arguments);
std::string HelpText();
}
