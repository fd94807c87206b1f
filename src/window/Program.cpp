#include "window/Program.h"

#include "engine/audio/Mixer.h"
#include "engine/audio/Wave.h"
#include "engine/base/Milestones.h"
#include "engine/base/Random.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/Desktop.h"
#include "engine/input/TouchScript.h"
#include "engine/net/Network.h"
#include "engine/render/Screen.h"
#include "engine/scene/World.h"
#include "modules/AppInitializer.h"
#include "ui/flow/FlowManager.h"
#include "window/Sight.h"
#include "window/Speaker.h"
#include "window/Window.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <thread>

namespace engine
{
namespace
{
constexpr double FRAME = 1.0 / 60;
// While minimised, the program wakes up this often to see whether it should end.
constexpr double NAP = 0.25;

// Drawing without a graphics card takes longer than all the rest.
constexpr int UNWATCHED_FRAMES_PER_PICTURE = 15;

volatile std::sig_atomic_t s_IsAskedToEnd = false;

// Keeps the game from running faster than 60 frames a second: some of it turns by steps per frame.
class Pace
{
public:
    // Sleeps until it is time, unless nobody has seen the last frame, and answers how long that was.
    double Next(bool isInHurry)
    {
        using namespace std::chrono;
        // The monitor may be about to take a picture: better early than a whole picture late.
        constexpr auto TOLERANCE = milliseconds(2);
        if (isInHurry)
            m_Due = steady_clock::now();
        std::this_thread::sleep_until(m_Due - TOLERANCE);
        const auto now = steady_clock::now();
        m_Due = std::max(m_Due, now - milliseconds(20)) + duration_cast<steady_clock::duration>(duration<double>(FRAME));
        return duration<double>(now - std::exchange(m_Last, now)).count();
    }
    // After a rest, which counts as no time.
    void Restart() { m_Due = m_Last = std::chrono::steady_clock::now(); }

private:
    std::chrono::steady_clock::time_point m_Last = std::chrono::steady_clock::now(), m_Due = m_Last;
};

void SavePicture(const std::filesystem::path& file)
{
    Screen::Draw();
    Picture picture = Screen::Picture()->ToPicture();
    // What lies behind the game's screen is nobody's concern.
    for (Colour32& pixel : picture.m_Pixels)
        pixel.a = 255;
    WriteFile(file, EncodePng(picture));
}

// 30 pictures a second, four bytes a pixel.
void Film(std::ostream& film)
{
    Screen::Draw();
    const Picture picture = Screen::Picture()->ToPicture();
    film.write(reinterpret_cast<const char*>(picture.m_Pixels.data()), std::streamsize(picture.m_Pixels.size() * sizeof(Colour32)));
}

// None when nobody is to play but the player. Its pictures go where the program was started.
std::unique_ptr<TouchScript> ReadTouches(const std::filesystem::path& file, Window& window)
{
    if (file.empty())
        return nullptr;
    try
    {
        auto script = std::make_unique<TouchScript>(ReadText(file));
        script->m_TakePicture = [](const std::string& name) { SavePicture(name + ".png"); };
        script->m_Resize = [&window](int width, int height) { window.Resize(width, height); };
        script->m_Find = FindOnScreen;
        return script;
    }
    catch (const std::invalid_argument& mistake)
    {
        throw std::invalid_argument(file.string() + ", " + mistake.what());
    }
}

void Play(const sOptions& options, World& world, Window& window)
{
    const std::unique_ptr<TouchScript> hands = ReadTouches(options.m_Touches, window);
    std::optional<Speaker> speaker;
    std::ofstream film;
    if (!options.m_Film.empty())
        film.open(options.m_Film, std::ios::binary);
    Pace pace;
    for (int frame = 0; window.HandleEvents() && !s_IsAskedToEnd && !world.IsQuitting(); ++frame)
    {
        if (options.m_Frames && frame == options.m_Frames)
            break;
        Mixer::Current().SetPaused(window.IsMinimised());
        if (window.IsMinimised())
        {
            window.Wait(NAP);
            pace.Restart();
            --frame;
            continue;
        }
        // Each module takes a frame, and the screen is empty meanwhile.
        const bool isInHurry = game::AppInitializer::IsStartingModules();
        const double seconds = options.m_IsOffscreen ? FRAME : pace.Next(isInHurry);
        if (hands)
            hands->Play(seconds);
        world.Step(seconds);
        if (frame == 0 || !isInHurry)
            window.Show();
        if (film.is_open() && frame % 2 == 0)
            Film(film);
        ReachMilestone("first picture");
        // Only now, since the first picture need not wait for them.
        if (frame == 0)
            window.FindControllers();
        if (!speaker && !options.m_IsOffscreen)
            speaker.emplace();
        if (speaker)
            speaker->Update();
        // A script ends the game with its last step, unless frames were counted.
        if (hands && hands->IsOver() && !options.m_Frames)
            break;
    }
}
}

namespace
{
// Fails when the game is already open, for instance behind another window.
void OpenData(const sOptions& options)
{
    try
    {
        SetDataRoot(options.m_Data.empty() ? UserDataRoot("railtots") : options.m_Data);
    }
    catch (const FileError&)
    {
        if (!options.m_IsOffscreen)
            Window::Tell("Railtots is open already, perhaps behind another window.");
        throw;
    }
}
}

int RunProgram(const sOptions& options)
{
    for (const int signal : {SIGHUP, SIGINT, SIGTERM})
        std::signal(signal, [](int) { s_IsAskedToEnd = true; });

    std::unique_ptr<Clock> clock;
    if (options.m_IsOffscreen)
        clock = std::make_unique<HandClock>();
    else
        clock = std::make_unique<SystemClock>();
    World world(std::move(clock));
    if (!options.m_Data.empty() || !options.m_IsOffscreen)
        OpenData(options);
    if (options.m_IsOnline)
        Network::SetConnection(eNetwork::LOCAL);
    if (!options.m_IsOffscreen)
    {
        Network::Open();
        // Each time another welcome, and other surprises.
        GlobalRandom() = Random::Unpredictable();
    }
    // Goes before the world does, so that nobody watches the game tidy up.
    Window window({.m_Width = options.m_Width,
                   .m_Height = options.m_Height,
                   .m_IsFullScreen = options.m_IsFullScreen,
                   .m_IsOffscreen = options.m_IsOffscreen});

    if (options.m_IsOffscreen)
        Screen::SetFramesPerPicture(UNWATCHED_FRAMES_PER_PICTURE);
    std::vector<float> heard;
    if (!options.m_Sound.empty())
        Mixer::Current().m_Record = [&](std::span<const float> samples) { heard.insert(heard.end(), samples.begin(), samples.end()); };
    game::FlowManager::SetFirstScreen(options.m_Screen);
    Desktop().m_Link = options.m_Link;
    world.Launch(world.ScenePath(0));
    Play(options, world, window);
    if (!options.m_Sound.empty())
        WriteFile(options.m_Sound, EncodeWave(heard, 2, Mixer::OutputRate()));
    if (!options.m_Picture.empty())
        SavePicture(options.m_Picture);
    if (options.m_ShowsTimings)
        for (const char* name : {"first picture", "first view", "first film"})
            if (const double time = MilestoneTime(name); time >= 0)
                std::printf("%s: %.2f s\n", name, time);
    return 0;
}
}
