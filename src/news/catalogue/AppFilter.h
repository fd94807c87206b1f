#pragma once

#include <string>
#include <vector>

namespace game
{
// Which of the maker's other games are worth showing. All go by their codes.
class AppFilter
{
public:
    // Whether a game is on this device.
    static bool IsAppInstalled(std::string_view app);
    // Leaves out what the player's country doesn't get, and what he has already; or that comes last.
    static void FilterApps(std::vector<std::string>& apps, bool showsInstalled, bool reprioritizesInstalled);
    // The number of those before them. Names may say more behind their code, as "FGL_2" does.
    static std::size_t MoveInstalledAppsBack(std::vector<std::string>& apps);
    // The band of ducks always comes fifth, or last of fewer.
    static void PlaceTheBand(std::vector<std::string>& apps);
};
}
