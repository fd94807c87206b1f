#pragma once

#include <string_view>

namespace game
{
// What the child does in the main menu: how long it stays, how much it looks around, where it goes, which layouts come and go.
class MainMenuTelemetry
{
public:
    static constexpr const char* TOTAL_MAP_CLEARED_SAVE_KEY = "TOTAL_MAP_CLEARED_SAVE_KEY";

    static void Init();
    static void OnMainMenuEntered();
    static void OnUserScrolled();
    // Also for a blueprint that the child can open now.
    static void SendCreateNewSlotEvent();
    // Completion in percent. What is kept of the layout goes with it.
    static void SendDeleteSlotEvent(bool isBlueprint, std::string_view id, int completion);
    static void SendMainMenuCloseEvent(bool flag);
};
}
