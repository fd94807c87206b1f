// A child that plays for an hour: what the game needs in the first minutes is all that it ever needs.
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
struct sWay
{
    const char *m_Hands, *m_Screen;
};
// A minute through everything that a child comes to again and again.
constexpr sWay ROUND[] = {
    {"wait for Controls/Collection/Key\nwait 1\ntap Controls/Collection/Key\nwait 3", "COLLECTION"},
    {"tap ChuffoClassic\nwait 1\ntap TrainsStage/Edge/Close\nwait 1\ntap Edge/Back\nwait 3", "MAIN_MENU"},
    {"tap Settings/Key\nwait 2", "AGE_GATE"},
    {"tap Keys/Digit6\ntap Keys/Digit1\ntap Keys/Digit9\ntap Keys/Digit5\ntap Keys/Digit7\nwait 3", "SETTINGS"},
    {"drag 640 200 to 640 600 in 0.5\nwait 1\nkey BACK\nwait 3", "MAIN_MENU"},
    {"wait for Controls/Play/Key\ntap Controls/Play/Key\nwait 5", "GAME_SCENE"},
    {"tap Stunts/Panel/Tab\nwait 2\ntap Toys/Panel/Tab\nwait 2\ntap ShowPlace/Panel/Key\nwait 3\ntap Photo/Key\nwait 2", "PHOTOFRAME"},
    {"tap Frame/Close\nwait 2\ntap 640 360\nwait 3\ntap Engine1/Whole/Key\nwait 4\ntap Return/Key\nwait 4", "GAME_SCENE"},
    {"tap Activation/Key\nwait 3\ntap Left/Return/Key\nwait 3", "GAME_SCENE"},
    {"key BACK\nwait 5", "MAIN_MENU"},
};

// PLAY_ROUNDS=60 plays an hour.
int Rounds()
{
    const char* const wanted = std::getenv("PLAY_ROUNDS");
    return wanted ? std::atoi(wanted) : 4;
}

void Play(World& world, std::string_view name, double (*memory)(), double most)
{
    Child child(world, "Showcase1");
    child.Hurry();
    child.Go(Child::OPEN_MENU, "MAIN_MENU");
    AgeGateInitializer::Configuration()->LoadFromJsonString(R"({"DefaultAgeGateChallengeType": "ACCESS_CODE"})");
    // Pictures that nobody sees are let go and come again, so the most at the end of a minute counts.
    const auto play = [&](int rounds)
    {
        double held = 0;
        for (int i = 0; i < rounds; ++i)
        {
            for (const auto& [hands, screen] : ROUND)
                child.Go(hands, screen);
            held = std::max(held, memory());
        }
        return held;
    };
    const double before = play(4);
    Report(std::string(name) + " after four minutes of play", before, "MB");
    Report("what " + std::to_string(Rounds()) + " more minutes add to it", play(Rounds()) - before, "MB", most);
}
}

MEASURE(LongPlay)
{
    World world;
    Play(world, "in use", MemoryInUse, 0.3);
}

MEASURE(LongPlayWithPictures)
{
    World world;
    // A driver that does nothing. It never lets go of what it was given, so only what the game tells it is counted.
    setenv("GALLIUM_NOOP", "1", true);
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    Screen::SetFramesPerPicture(60);
    Play(world, "on the card", [] { return double(GraphicsCard::HeldMemory()) / 1e6; }, 2);
}
}
