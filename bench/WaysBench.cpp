// The ways of a playing child: to the menu, into a layout and back, and what the game needs while nothing happens.
#include "bench/Measure.h"
#include "bench/Memory.h"
#include "core/json/JSONFile.h"
#include "engine/input/TouchScript.h"
#include "engine/render/GraphicsCard.h"
#include "engine/render/Screen.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/gates/AgeGateInitializer.h"
#include "ui/flow/FlowManager.h"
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

    // Until the hands are done and this screen stands. Gives the longest frame, in milliseconds.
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

    // Engines run on meanwhile, and set off stunts and sounds that ask for some memory.
    void Rest(double mostAllocations)
    {
        constexpr int FRAMES = 120;
        const sMemory before = Allocated();
        const double time = Median(FRAMES, [&] { return Step(); });
        const sMemory after = Allocated();
        Report("a frame at rest there", time, "ms", 2);
        Report("its allocations", double(after.m_Allocations - before.m_Allocations) / FRAMES, "", mostAllocations);
        // Half a second of a new sound is decoded at once.
        Report("their size", double(after.m_Bytes - before.m_Bytes) / FRAMES / 1000, "kB", 12);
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
        const double start = TimeWithWaiting();
        m_World.Step(FRAME);
        const double time = TimeWithWaiting() - start;
        std::this_thread::sleep_until(next);
        return time;
    }

    World& m_World;
};

// With three engines on their way.
void WriteLayout(const std::string& id)
{
    JSONFile layout;
    layout.Initialize("Configs/ShowcaseMaps/IphoneMode/Showcase1");
    layout.Values()["TrainIndex2"] = Hashtable{{"TrainObjectType", "WendleClassic"},
                                               {"TrainId", "WENDLE_CLASSIC"},
                                               {"ObjectType", eGridObjectType::TRAIN},
                                               {"TrainPosY", 0.1f},
                                               {"TrainPosZ", 2},
                                               {"TrainRotationY", 180}};
    layout.Values()["TrainCount"] = 3;
    layout.WriteFile(GridLoader::GetCustomFilePath(id));
}

// Five full layouts, the tutorial done, and the menu first.
void Prepare(World& world)
{
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    SaveManager::Instance()->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, true);
    // Or the first start would measure the device.
    UserPreferences::Save(GameConstants::ANDROID_QUALITY_KEY, 1);
    const std::vector<std::string> ids{"101", "102", "103", "104", "105"};
    for (const std::string& id : ids)
        WriteLayout(id);
    GridLoader::SaveBuilderModeIds(ids);
    FlowManager::SetFirstScreen("MAIN_MENU");
    world.Launch(world.ScenePath(0));
}

constexpr const char *OPEN_MENU = "wait for Controls/Play/Key\nwait 2", *ENTER_LAYOUT = "tap Controls/Play/Key\nwait 5";

struct sWay
{
    const char *m_Name, *m_Hands, *m_Screen;
    // Of a frame at rest, for which the child stays there a while.
    double m_MostAllocations = 0;
};
constexpr sWay WAYS_IN_A_LAYOUT[] = {
    {"to the stunts in the tray", "tap Stunts/Panel/Tab\nwait 2", "GAME_SCENE"},
    {"to the toys in the tray", "tap Toys/Panel/Tab\nwait 2", "GAME_SCENE", 8},
    {"to the railway's show", "tap ShowPlace/Panel/Key\nwait 3", "GAME_SCENE"},
    {"to a photo", "tap Photo/Key\nwait 2", "PHOTOFRAME"},
    {"back to the tray", "tap Frame/Close\nwait 2\ntap 640 360\nwait 3", "GAME_SCENE"},
    {"into an engine", "tap Engine1/Whole/Key\nwait 4", "GAME_SCENE", 8},
    {"out of it", "tap Return/Key\nwait 4", "GAME_SCENE"},
    {"into the child's room", "tap Activation/Key\nwait 3", "GAME_SCENE"},
    {"out of the room", "tap Left/Return/Key\nwait 3", "GAME_SCENE"},
};
constexpr sWay WAYS_IN_THE_MENU[] = {
    {"to the collection", "wait for Controls/Collection/Key\nwait 1\ntap Controls/Collection/Key\nwait 3", "COLLECTION", 12},
    {"back from it", "tap Edge/Back\nwait 3", "MAIN_MENU"},
    {"to the settings' gate", "tap Settings/Key\nwait 2", "AGE_GATE"},
    {"to the settings", "tap Keys/Digit6\ntap Keys/Digit1\ntap Keys/Digit9\ntap Keys/Digit5\ntap Keys/Digit7\nwait 3", "SETTINGS"},
    {"back from them", "key BACK\nwait 3", "MAIN_MENU"},
};
}

// Without a window there is no graphics card, and nothing of a driver: this is what the game itself holds.
MEASURE(MemoryWithoutDrawing)
{
    World world;
    Prepare(world);
    Child child(world);
    child.Go(OPEN_MENU, "MAIN_MENU");
    Report("in the menu", HeldMemory(), "MB", 40);
    child.Go(ENTER_LAYOUT, "GAME_SCENE");
    Report("in a layout", HeldMemory(), "MB", 45);
}

MEASURE(Ways)
{
    World world;
    // A driver that does nothing: on a tablet its work is the card's.
    setenv("GALLIUM_NOOP", "1", true);
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    Screen::SetFramesPerPicture(1);
    Prepare(world);

    Child child(world);
    const auto go = [&](const sWay& way)
    {
        Report("the longest frame " + std::string(way.m_Name), child.Go(way.m_Hands, way.m_Screen), "ms", 50);
        if (way.m_MostAllocations > 0)
            child.Rest(way.m_MostAllocations);
    };
    go({"of the start, before the menu", "wait 0.1", "MAIN_MENU"});
    go({"while the menu opens", OPEN_MENU, "MAIN_MENU", 8});
    go({"on the way into a layout", ENTER_LAYOUT, "GAME_SCENE", 15});
    // The driver's own memory is another one on each device.
    Report("on the card in a layout", double(GraphicsCard::HeldMemory()) / 1e6, "MB", 145);
    for (const sWay& way : WAYS_IN_A_LAYOUT)
        go(way);
    go({"on the way back", "key BACK\nwait 5", "MAIN_MENU"});
    AgeGateInitializer::Configuration()->LoadFromJsonString(R"({"DefaultAgeGateChallengeType": "ACCESS_CODE"})");
    for (const sWay& way : WAYS_IN_THE_MENU)
        go(way);
    Report("on the card in the menu after that", double(GraphicsCard::HeldMemory()) / 1e6, "MB", 165);
    // Behind the five layouts.
    for (int table = 0; table < 5; ++table)
        child.Go("wait for Arrows/Right/Key\ntap Arrows/Right/Key\nwait 1.5", "MAIN_MENU");
    go({"into a booklet", "wait 3\ntap Controls/Play/Key\nwait 5", "GAME_SCENE"});
    unsetenv("GALLIUM_NOOP");
}
}
