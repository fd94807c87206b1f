#pragma once

namespace game
{
// The card with the maker's other games.
class PemboNetworkHubMorePemboAdService
{
public:
    static bool MorePemboIsShowing() { return false; }
};
}
