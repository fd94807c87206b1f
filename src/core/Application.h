#pragma once

#include <string_view>

namespace game
{
struct Application
{
    // The name under which stores and services know the game.
    static constexpr std::string_view identifier = "com.pembo.railtots";
};
}
