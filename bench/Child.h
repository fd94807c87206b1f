#pragma once

#include "engine/scene/World.h"

#include <string_view>

namespace game
{
// Plays the game by its keys, as a child does.
class Child
{
public:
    static constexpr double FRAME = 1 / 60.0;
    static constexpr const char *OPEN_MENU = "wait for Controls/Play/Key\nwait 2", *ENTER_LAYOUT = "tap Controls/Play/Key\nwait 5";

    // Starts the game with the tutorial done, the menu first, and some layouts like this one of the showcases, with one more engine.
    Child(World& world, std::string_view showcase, int layouts = 5);
    // Many times as fast as a child can.
    void Hurry() { m_Hurry = 8; }

    // Until the hands are done and this screen stands. Gives the longest frame, in milliseconds.
    double Go(std::string_view hands, std::string_view screen);
    // As often as in the game: other threads need their time, too. Gives what the frame took.
    double Step();

private:
    World& m_World;
    double m_Hurry = 1;
};
}
