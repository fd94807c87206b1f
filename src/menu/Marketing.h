#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Holds what the main menu shows for the maker: the button to the other games, and the question how the game is liked.
class Marketing : public SingletonComponent<Marketing>
{
    ENGINE_CLASS(Marketing, SingletonComponent<Marketing>)

public:
    static void ShowHubButton([[maybe_unused]] const std::string& location) {}
    static void StopHubButton() {}
    static void HideHubButton() {}
};
}
