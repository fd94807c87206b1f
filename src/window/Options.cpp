/*
 * Reads the command line into sOptions and writes the help, both from one table, so that an option
 * added there is known to both. Each row says whether a value follows and has a function that
 * stores it. Mistakes end the reading with std::invalid_argument, and an option given twice keeps
 * its last value.
 */
#include "window/Options.h"

#include <charconv>
#include <stdexcept>
#include <string_view>

namespace engine
{
namespace
{
int ReadNumber(std::string_view text, std::string_view option)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be a number: "12px" stops at the p, and an empty text or one too large
    // for an int gives an error.
    if (error != std::errc() || end != text.data() + text.size() || number < 1)
        throw std::invalid_argument(std::string(option) + " takes whole numbers from 1 on, not \"" + std::string(text) + "\"");
    return number;
}

void ReadSize(sOptions& options, std::string_view text)
{
    // "1280x720" has its x at 4, so the width is read from "1280" and the height from 5 on.
    // Without an x the whole text is the width and the height is empty, which ReadNumber refuses.
    const std::size_t x = std::min(text.find('x'), text.size());
    options.m_Width = ReadNumber(text.substr(0, x), "--size");
    // substr throws std::out_of_range beyond the end, hence the smaller of both.
    options.m_Height = ReadNumber(text.substr(std::min(x + 1, text.size())), "--size");
}

struct sOption
{
    std::string_view m_Name;
    // What follows it; nothing for a switch.
    std::string_view m_Value;
    std::string_view m_Help;
    // A plain pointer, so the lambdas in the table must not capture anything. Switches are given
    // an empty value.
    void (*m_Read)(sOptions& options, std::string_view value);
};

// The help lists them in this order.
constexpr sOption OPTIONS[] = {
    {"--help", "", "show this", [](sOptions& o, std::string_view) { o.m_IsHelp = true; }},
    {"--full-screen", "", "fill the whole screen (F11 while playing)", [](sOptions& o, std::string_view) { o.m_IsFullScreen = true; }},
    {"--size", "WxH", "size of the window in pixels, such as 1280x720", ReadSize},
    {"--screen", "KEY", "begin with this screen of resources/XML/Flow.xml, such as GAME_SCENE",
     [](sOptions& o, std::string_view v) { o.m_Screen = v; }},
    {"--link", "ADDRESS", "open the game by this link, such as pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE",
     [](sOptions& o, std::string_view v) { o.m_Link = v; }},
    {"--data", "DIR", "keep what is built and collected in this folder", [](sOptions& o, std::string_view v) { o.m_Data = v; }},
    {"--offscreen", "", "play without display and sound, each frame a 60th of a second, as fast as it goes",
     [](sOptions& o, std::string_view) { o.m_IsOffscreen = true; }},
    {"--online", "", "play as if there were internet; off screen nothing leaves this machine",
     [](sOptions& o, std::string_view) { o.m_IsOnline = true; }},
    {"--frames", "N", "end after so many frames", [](sOptions& o, std::string_view v) { o.m_Frames = ReadNumber(v, "--frames"); }},
    {"--touches", "FILE", "let a script play", [](sOptions& o, std::string_view v) { o.m_Touches = v; }},
    {"--picture", "FILE", "save the last picture as PNG", [](sOptions& o, std::string_view v) { o.m_Picture = v; }},
    {"--sound", "FILE", "save what could have been heard off screen as WAV", [](sOptions& o, std::string_view v) { o.m_Sound = v; }},
    {"--film", "FILE", "write every second picture there as it is, for ffmpeg; see content/films",
     [](sOptions& o, std::string_view v) { o.m_Film = v; }},
    {"--timings", "", "tell how long the start took", [](sOptions& o, std::string_view) { o.m_ShowsTimings = true; }},
};
}

// The name of the program must not be among the arguments, since the first one is already looked
// up as an option.
sOptions ReadOptions(std::span<const char* const> arguments)
{
    sOptions options;
    for (std::size_t i = 0; i < arguments.size(); ++i)
    {
        const std::string_view name = arguments[i];
        const sOption* found = nullptr;
        for (const sOption& option : OPTIONS)
            if (option.m_Name == name)
                found = &option;
        if (!found)
            throw std::invalid_argument("there is no option \"" + std::string(name) + "\"; --help lists them");
        // Has to be checked before the value is fetched, which would otherwise read past the end.
        // What follows is taken as it stands, even if it looks like an option.
        if (!found->m_Value.empty() && i + 1 == arguments.size())
            throw std::invalid_argument(std::string(name) + " needs " + std::string(found->m_Value) + " behind it");
        // Stepping on here keeps the loop from taking the value for the next option.
        found->m_Read(options, found->m_Value.empty() ? "" : arguments[++i]);
    }
    return options;
}

std::string HelpText()
{
    std::string text = "A toy railway for young children.\n\n";
    for (const sOption& option : OPTIONS)
    {
        std::string line = "  " + std::string(option.m_Name) + (option.m_Value.empty() ? "" : " ") + std::string(option.m_Value);
        // Lines the explanations up at column 20: "  --size WxH" has 12 characters and gets 8
        // spaces. A longer one than fits would still be parted from its explanation by two.
        line.resize(std::max<std::size_t>(line.size() + 2, 20), ' ');
        text += line + std::string(option.m_Help) + "\n";
    }
    return text + R"(
A script for --touches has one step a line; places are names of objects, or pixels from the lower left (the screen is 720 high).
  wait 2                wait for PlayButton        picture NAME (as NAME.png)
  tap PlayButton        hold Tray/Slot3 for 1.5    drag 200 80 to 640 360 in 0.8
  down 1 PLACE          move 1 PLACE               up 1       (finger 1)
  key BACK              wild 3 for 20 seed 7       pinch 640 360 from 100 to 300 in 0.5
  window 960 720        (another size for it)
)";
}
}
