#pragma once

#include <string_view>

namespace game
{
// What the child does in the main menu.
class MainMenuTelemetry
{
public:
    static void OnMainMenuEntered() {}
    static void OnUserScrolled() {}
    static void SendCreateNewSlotEvent() {}
    // Completion in percent.
    static void SendDeleteSlotEvent([[maybe_unused]] bool isBlueprint, [[maybe_unused]] std::string_view id,
                                    [[maybe_unused]] int completion)
    {
    }
    static void SendMainMenuCloseEvent([[maybe_unused]] bool flag) {}
};
}
