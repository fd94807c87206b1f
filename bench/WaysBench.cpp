// The ways of a playing child: to the menu, into a layout and back, and what the game needs while nothing happens.
#include "app/flow/FlowManager.h"
#include "bench/Measure.h"
#include "bench/Memory.h"
#include "engine/data/Files.h"
#include "engine/input/TouchScript.h"
#include "engine/render/GraphicsCard.h"
#include "engine/render/Screen.h"
#include "engine/resources/ResourceFolders.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "settings/UserPreferences.h"
#include "window/Sight.h"
#include "window/Window.h"

#include <cstdlib>
#include <thread>

namespace game
{
using namespace bench;

namespace
{
constexpr double FRAME = 1 / 60.0;

class Child
{
public:
    explicit Child(World& world) : m_World(world) {}

    // Until the hands are done and this screen stands. Gives the longest frame, in milliseconds of the game's own thread.
    double Go(std::string_view hands, std::string_view screen)
    {
        TouchScript script(hands);
        script.m_Find = FindOnScreen;
        double longest = 0;
        for (int frame = 0; frame < 1200 && (!script.IsOver() || !IsAt(screen)); ++frame)
        {
            script.Play(FRAME);
            longest = std::max(longest, Step());
        }
        if (!IsAt(screen))
            Report("but the child never comes to " + std::string(screen), 1, "", 0.5);
        return longest;
    }

    void Rest(const std::string& where, double mostAllocations, double mostKilobytes)
    {
        constexpr int FRAMES = 120;
        const sMemory before = Allocated();
        for (int i = 0; i < FRAMES; ++i)
            Step();
        const sMemory after = Allocated();
        Report("allocations a frame at rest " + where, double(after.m_Allocations - before.m_Allocations) / FRAMES, "", mostAllocations);
        Report("their size", double(after.m_Bytes - before.m_Bytes) / FRAMES / 1000, "kB", mostKilobytes);
    }

private:
    static bool IsAt(std::string_view screen)
    {
        const auto flow = FlowManager::IsInstanceNull() ? Ref<FlowManager>() : FlowManager::Instance();
        return flow && !flow->IsBusy() && flow->CurrentView() && flow->CurrentView()->Key() == screen;
    }

    // As often as in the game: other threads need their time, too.
    double Step()
    {
        const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(FRAME);
        const double start = ThreadTime();
        m_World.Step(FRAME);
        const double time = ThreadTime() - start;
        std::this_thread::sleep_until(next);
        return time;
    }

    World& m_World;
};
}

MEASURE(Ways)
{
    World world;
    // A driver that does nothing: on a tablet its work is the card's.
    setenv("GALLIUM_NOOP", "1", true);
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    Screen::SetFramesPerPicture(1);
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    // Or the first start would measure the device.
    UserPreferences::Save(GameConstants::ANDROID_QUALITY_KEY, 1);
    const std::vector<std::string> ids{"101", "102", "103", "104", "105"};
    const std::string full = ReadText(ResourceFolders().front() / "Configs/ShowcaseMaps/IphoneMode/Showcase1.json");
    for (const std::string& id : ids)
        WriteFile(GridLoader::GetCustomFilePath(id), full);
    GridLoader::SaveBuilderModeIds(ids);
    FlowManager::SetFirstScreen("MAIN_MENU");
    world.Launch(world.ScenePath(0));

    Child child(world);
    Report("the longest frame of the start, before the menu", child.Go("wait 0.1", "MAIN_MENU"), "ms", 250);
    Report("the longest frame while the menu opens", child.Go("wait for Controls/Play/Key\nwait 2", "MAIN_MENU"), "ms", 50);
    child.Rest("in the menu", 60, 30);
    Report("the longest frame on the way into a layout", child.Go("tap Controls/Play/Key\nwait 5", "GAME_SCENE"), "ms", 50);
    child.Rest("in a layout", 60, 30);
    Report("memory in a layout, pictures included", HeldMemory(), "MB", 200);
    Report("on the card", GraphicsCard::HeldMemory() / 1e6, "MB", 200);
    Report("the longest frame on the way back", child.Go("key BACK\nwait 5", "MAIN_MENU"), "ms", 50);
    Report("memory in the menu after that", HeldMemory(), "MB", 200);
    Report("on the card", GraphicsCard::HeldMemory() / 1e6, "MB", 200);
    unsetenv("GALLIUM_NOOP");
}
}
