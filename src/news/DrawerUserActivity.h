#pragma once

#include <string>
#include <vector>

namespace game
{
// Gathers what happens in the drawer with the maker's other games, and tells it when the drawer opens, when it leads to a store, and when
// the page around it closes. Only that last report empties it.
class DrawerUserActivity
{
public:
    static constexpr const char* NO_TAP = "NoTap";
    static constexpr const char* NO_APPS = "NoApps";

    static void AddTelemetry(const std::string& key, std::string value);
    // A game's code and the name of its picture. The last one counts.
    static void IconTapped(const std::string& app, const std::string& asset);
    // A store was opened.
    static void PromptStore(const std::string& campaignToken);
    static void AddDrawerAppTappedPosition(const std::string& position);

    static void OpenPNDrawer();
    static void OpenPNPromptDrawer();
    static void ClosePNLandingPage();
};
}
