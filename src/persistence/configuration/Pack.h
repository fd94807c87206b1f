#pragma once

#include <algorithm>
#include <string>
#include <vector>

namespace game
{
// The packs that the game knows by name. A document may define more.
enum class PackDefinitionData
{
    MINI_PACK_1,
    MINI_PACK_2,
    MINI_PACK_3,
    MINI_PACK_4,
    COUNTRYSIDE,
    AQUA_PARK,
    SPOOKY_FOREST,
    CITY_BLOCK,
    JURASSIC_COVE,
    WINTER_WONDERLAND,
    MAGICAL_KINGDOM,
    COASTER_CITY,
    UNLOCK_ALL,
    DEFAULT_TERRAINS_AND_TRACKS,
};

// Things of one theme that come into the game together: the countryside, the spooky forest, …
struct Pack
{
    std::string Name;
    // By their ids, such as "COTTAGE_1".
    std::vector<std::string> Items;
    bool IsFree = false;
    bool IsDisabled = false;

    bool Contains(std::string_view itemName) const { return std::ranges::find(Items, itemName) != Items.end(); }
};
}
