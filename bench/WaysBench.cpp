// The ways of a playing child: to the menu, into a layout and back, and what the game needs while nothing happens.
#include "bench/Child.h"
#include "bench/Measure.h"
#include "bench/Memory.h"
#include "engine/render/GraphicsCard.h"
#include "engine/render/Screen.h"
#include "settings/gates/AgeGateInitializer.h"
#include "window/Window.h"

#include <cstdlib>

namespace game
{
using namespace bench;

namespace
{
// Engines run on meanwhile, and set off stunts and sounds that ask for some memory.
void Rest(Child& child, double mostAllocations)
{
    constexpr int FRAMES = 120;
    const sMemory before = Allocated();
    const double time = Median(FRAMES, [&] { return child.Step(); });
    const sMemory after = Allocated();
    Report("a frame at rest there", time, "ms", 2);
    Report("its allocations", double(after.m_Allocations - before.m_Allocations) / FRAMES, "", mostAllocations);
    // Half a second of a new sound is decoded at once.
    Report("their size", double(after.m_Bytes - before.m_Bytes) / FRAMES / 1000, "kB", 12);
}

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
    Child child(world, "Showcase1");
    child.Go(Child::OPEN_MENU, "MAIN_MENU");
    Report("in the menu", HeldMemory(), "MB", 40);
    child.Go(Child::ENTER_LAYOUT, "GAME_SCENE");
    Report("in a layout", HeldMemory(), "MB", 45);
}

// As quick and as small as with five.
MEASURE(ManyLayouts)
{
    World world;
    Child child(world, "Showcase1", 200);
    Report("the longest frame of the start with 200 layouts", child.Go("wait 0.1", "MAIN_MENU"), "ms", 50);
    child.Go(Child::OPEN_MENU, "MAIN_MENU");
    Report("in the menu", HeldMemory(), "MB", 40);
    double longest = 0;
    for (int table = 0; table < 8; ++table)
        longest = std::max(longest, child.Go("wait for Arrows/Right/Key\ntap Arrows/Right/Key\nwait 1.5", "MAIN_MENU"));
    Report("the longest frame to the next tables", longest, "ms", 16);
    Report("the longest frame on the way into a layout", child.Go(Child::ENTER_LAYOUT, "GAME_SCENE"), "ms", 50);
    Report("the longest frame on the way back", child.Go("key BACK\nwait 5", "MAIN_MENU"), "ms", 50);
}

MEASURE(Ways)
{
    World world;
    // A driver that does nothing: on a tablet its work is the card's.
    setenv("GALLIUM_NOOP", "1", true);
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    Screen::SetFramesPerPicture(1);
    Child child(world, "Showcase1");
    const auto go = [&](const sWay& way)
    {
        Report("the longest frame " + std::string(way.m_Name), child.Go(way.m_Hands, way.m_Screen), "ms", 50);
        if (way.m_MostAllocations > 0)
            Rest(child, way.m_MostAllocations);
    };
    go({"of the start, before the menu", "wait 0.1", "MAIN_MENU"});
    go({"while the menu opens", Child::OPEN_MENU, "MAIN_MENU", 1});
    go({"on the way into a layout", Child::ENTER_LAYOUT, "GAME_SCENE", 15});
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
