/*
 * Holds the table of blueprints, with what each needs and which skin it gives, and answers
 * questions about them by id. An id is put together from pack and level, and its place in the list
 * of ids is the place of its row in the table, so one lookup turns an id into a row and the
 * getters read a column of it. Whether a blueprint can be opened is worked out from the owned
 * items at each call, while the flags for rewarded and shown lie in the save. An id outside the
 * table gives an empty text or list, and never counts as completed.
 */
#include "game/catalogue/tables/Blueprints.h"

#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/OwnedItems.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"

namespace game::Global
{
namespace
{
// Skin: what its completion wins. Needs: what must be won first, in the order in which the surprise bag gives it.
struct sBlueprint
{
    // A view and not a plain pointer, so that a search by pack compares the letters and not the
    // addresses.
    std::string_view m_Pack;
    // From 1 to MAX_LEVEL_BY_PACK. The loops over the levels of a pack look no higher, so a row
    // beyond that would not be found by them.
    int m_Level;
    const char* m_TitleKey;
    const char* m_Skin;
    // Places that a row leaves out are null, and the list ends at the first null, so no gap may
    // stand between two needs. The first row fills all seven; an eighth need calls for a larger
    // array.
    std::array<const char*, 7> m_Needs;
};
// The titles of winter and water stand under each other's keys.
// content/look/toybox.py reads this table, too, and NON_BLUEPRINT_ITEMS: plain texts and numbers.
// clang-format off
constexpr sBlueprint BLUEPRINTS[] = {
    {"COUNTRYSIDE", 1, "BP_MAP_CS_EASY", "CHUFFO_CONSTRUCTION",
     {"GRASS_HILL_TUNNEL_VERTICAL", "GREEN_SUSPENSION_BRIDGE_VERTICAL", "COTTAGE_1", "WATER_TOWER", "ROUND_TREE", "ROCK_FORMATION_1",
      "ROCK_FORMATION_2"}},
    {"COUNTRYSIDE", 2, "BP_MAP_CS_MEDIUM", "CHUFFO_AQUATIC",
     {"STANDARD_BOOST_VERTICAL", "MERROWBY_STATION_ROOF_TUNNEL_VERTICAL", "STANDARD_SPIN_RAIL", "TRAIN_STATION", "STANDARD_LOOP_VERTICAL"}},
    {"COUNTRYSIDE", 3, "BP_MAP_CS_HARD", "CHUFFO_HERO",
     {"FOUNDRY_VERTICAL", "GRASS_MOUNTAIN", "STANDARD_HOUSE", "WINDMILL_VERTICAL", "STANDARD_WHIRL_RAIL"}},
    {"WINTER_WONDERLAND", 1, "BP_MAP_AQ_EASY", "FERROW_RACER", {"COTTAGE_3", "ICE_BRIDGE_VERTICAL", "PINE_TREE", "CONE_TREE"}},
    {"WINTER_WONDERLAND", 2, "BP_MAP_AQ_MEDIUM", "FERROW_CHILLIN",
     {"FERROW_GRAFFITI", "ICE_WORKSHOP_VERTICAL", "IGLOO_TUNNEL_VERTICAL", "LIGHTHOUSE", "FROZEN_LOOP"}},
    {"WINTER_WONDERLAND", 3, "BP_MAP_AQ_HARD", "FERROW_SPACE", {"GINGERBREAD_CHURCH", "ICE_WALL_VERTICAL", "ICE_MOUNTAIN", "TITANIC_SHIP"}},
    {"SPOOKY_FOREST", 1, "BP_MAP_SP_EASY", "WENDLE_CHOCOLATE",
     {"WOODEN_BRIDGE_VERTICAL", "COTTAGE_2", "STONE_WALL", "SPIDER_TREE", "SCARECROW"}},
    {"SPOOKY_FOREST", 2, "BP_MAP_SP_MEDIUM", "WENDLE_SPOOKY",
     {"WENDLE_DINO", "SPOOKY_CASTLE_RAMP_RIGHT", "PILE_OF_DEAD_LEAVES_VERTICAL", "HOLLOW_LOG_TUNNEL_VERTICAL", "PIRATE_SHIP"}},
    {"SPOOKY_FOREST", 3, "BP_MAP_SP_HARD", "WENDLE_ANIMAL", {"WITCH_CAULDRON", "WITCH_HAT_TOWER", "SPOOKY_MANSION", "TIMBER_LOGS_VERTICAL"}},
    {"AQUA_PARK", 1, "BP_MAP_WI_EASY", "VELMORE_LAUNCHER", {"PARASOL", "PALM_TREE", "RAINBOW_BRIDGE_VERTICAL", "SAND_CASTLE"}},
    {"AQUA_PARK", 2, "BP_MAP_WI_MEDIUM", "VELMORE_AQUATIC",
     {"VELMORE_SPOOKY", "SHIP_WRECK_BACK", "WATERSLIDE_LOOP", "WATER_BALLOONS_VERTICAL", "DOLPHIN_DUO"}},
    {"AQUA_PARK", 3, "BP_MAP_WI_HARD", "VELMORE_SPACE", {"GIANT_GEYSER_FALLS", "WHIRLPOOL_TUBE", "ICE_CREAM_STAND_VERTICAL", "SAILBOAT_SHIP"}},
    {"JURASSIC_COVE", 1, "BP_MAP_JU_EASY", "RUSKO_BUMBLEBEE",
     {"PREHISTORIC_TREE", "DINO_EGG_NEST", "SKIN_AND_BONES_HUT", "CRUDE_STONE_BRIDGE_VERTICAL"}},
    {"JURASSIC_COVE", 2, "BP_MAP_JU_MEDIUM", "RUSKO_DINO",
     {"RUSKO_NEON", "PREHISTORIC_RHINO_VERTICAL", "TRICERATOPS_SKULL_TUNNEL_VERTICAL", "DINO_SPINE_RAIL", "TREX_HEAD_FOSSIL"}},
    {"JURASSIC_COVE", 3, "BP_MAP_JU_HARD", "RUSKO_STEEL", {"CRYSTAL_MINE_VERTICAL", "STEGOSAURUS_RIB_CAGE", "VOLCANO", "SEA_SERPENT_HEAD"}},
    {"CITY_BLOCK", 1, "BP_MAP_CT_EASY", "NOBBEL_NEON",
     {"CITY_APARTMENT_COMPLEX_1", "CITY_APARTMENT_COMPLEX_2", "GRAFFITI_ADVERTISEMENT_PANEL", "TOP_HAT_SHAPED_TREE"}},
    {"CITY_BLOCK", 2, "BP_MAP_CT_MEDIUM", "NOBBEL_GRAFFITI",
     {"NOBBEL_ADVENT", "POST_OFFICE_VERTICAL", "HOSPITAL", "DELIVERY_BOXES_VERTICAL", "CARGO_SHIP"}},
    {"CITY_BLOCK", 3, "BP_MAP_CT_HARD", "NOBBEL_ROBOT", {"SKYSCRAPER_DROP_RAIL", "FIRE_STATION", "POLICE_STATION", "FACTORY"}},
    {"MAGICAL_KINGDOM", 1, "BP_MAP_MK_EASY", "GRIMBLE_COW", {"CLIFF_JUMP_RIGHT", "CASTLE_WALL", "TIMBER_FRAMED_HOUSE", "MUSHROOM_CLUSTER"}},
    {"MAGICAL_KINGDOM", 2, "BP_MAP_MK_MEDIUM_ALT", "GRIMBLE_HERO",
     {"GRIMBLE_WARRIOR", "ENCHANTED_FOREST_VERTICAL", "FLOATING_ISLANDS", "CASTLE_TOWER"}},
    {"MAGICAL_KINGDOM", 3, "BP_MAP_MK_HARD", "GRIMBLE_COWBOY", {"MAGIC_TOADSTOOL_VERTICAL", "WEEPING_WILLOW", "TROLL_BRIDGE_VERTICAL"}},
    {"MAGICAL_KINGDOM", 4, "BP_MAP_MK_HARD2", "GRIMBLE_SUSHI", {"FAIRY_CORNER_HOUSE", "MEGALITH"}},
    {"MAGICAL_KINGDOM", 5, "BP_MAP_MK_HARD3", "GRIMBLE_MEDIEVAL", {"MEDIEVAL_CASTLE", "ELDER_TREE"}},
    {"COASTER_CITY", 1, "BP_MAP_CC_EASY", "SAFFRA_SWEET",
     {"BAKERY_VERTICAL", "BALLOON_BRIDGE", "BOUNCY_CASTLE", "BALLOONS", "CLASSIC_COASTER_2"}},
    {"COASTER_CITY", 2, "BP_MAP_CC_MEDIUM", "SAFFRA_SPOOKY", {"SAFFRA_BEACH", "ROLLER_COASTER_2", "ROLLER_COASTER_1", "FERRIS_WHEEL"}},
    {"COASTER_CITY", 3, "BP_MAP_CC_HARD", "SAFFRA_COWBOY", {"CLASSIC_COASTER_3", "CAROUSEL", "FUN_HOUSE"}},
    {"COASTER_CITY", 4, "BP_MAP_CC_HARD2", "SAFFRA_NIGHT_TIME",
     {"HOT_DOG_STAND", "COTTON_CANDY_STAND", "POPCORN_MACHINE", "STANDARD_LOOP_VERTICAL"}},
    {"COASTER_CITY", 5, "BP_MAP_CC_HARD3", "SAFFRA_RAINBOW", {"FIRE_HOOP_JUMP_RIGHT", "BIG_TOP"}},
};
// clang-format on

// All booklets of a pack look alike.
struct sBooklet
{
    // Spelled as in BLUEPRINTS, for this is what a blueprint's row is matched with.
    std::string_view m_Pack;
    const char* m_Band;
    const char* m_Title;
};
// Each pack that BLUEPRINTS names must have a row here, because LookOf reads the row it finds
// without asking whether there is one. A new pack therefore needs a line in both tables.
constexpr sBooklet BOOKLETS[] = {
    {"COUNTRYSIDE", "CountryGradient", "CountryBanner"},
    {"WINTER_WONDERLAND", "WinterGradient", "WinterBanner"},
    {"SPOOKY_FOREST", "SpookyGradient", "SpookyBanner"},
    {"AQUA_PARK", "AquaGradient", "AquaBanner"},
    {"JURASSIC_COVE", "JurassicGradient", "JurassicBanner"},
    {"CITY_BLOCK", "CityGradient", "CityBanner"},
    {"MAGICAL_KINGDOM", "MagicalKingdomGradient", "MagicalBanner"},
    {"COASTER_CITY", "CoasterCityGradient", "CoasterBanner"},
};

// None of these stands in BLUEPRINTS, neither as a need nor as a prize. They are written like the
// names there, so they too must be turned into asset names before they are compared with what is
// owned.
constexpr const char* NON_BLUEPRINT_ITEMS[] = {
    "COGWORT_NEON",    "COGWORT_ELECTRIC",   "COGWORT_AQUATIC", "COGWORT_SPACE",   "KAZUMO_HERO",     "KAZUMO_PATCHWORK",
    "KAZUMO_ELECTRIC", "KAZUMO_ANIMAL",      "OBRAK_HERO",      "OBRAK_GRAFFITI",  "OBRAK_NIGHTTIME", "OBRAK_AQUATIC",
    "ZINNA_ROBOT",     "ZINNA_CONSTRUCTION", "ZINNA_ANIMAL",    "ZINNA_NIGHTTIME",
};

// Both prefixes are followed by an id, as in "Rewarded_COUNTRYSIDE_Blueprint1". With any other
// text, flags that were saved before would no longer be found and would read as false.
constexpr const char* REWARDED_KEY = "Rewarded_";
constexpr const char* ACQUIRED_KEY = "Aquired_";

// None for any other id.
const sBlueprint* Find(std::string_view blueprintId)
{
    // The ids stand in the order of the table, so the distance from the first id is the row:
    // "COUNTRYSIDE_Blueprint3" is found at 2 and gives BLUEPRINTS[2].
    const std::vector<std::string>& ids = Blueprints::BlueprintIds();
    const auto found = std::ranges::find(ids, blueprintId);
    return found == ids.end() ? nullptr : &BLUEPRINTS[found - ids.begin()];
}

// The caller names the column by a pointer to a member, so that one search serves both the band
// and the title.
const char* LookOf(std::string_view blueprintId, const char* sBooklet::* part)
{
    const sBlueprint* const blueprint = Find(blueprintId);
    // Goes from the id to the pack and from there to the booklet: "WINTER_WONDERLAND_Blueprint2"
    // leads to WINTER_WONDERLAND, and its band is "WinterGradient".
    return blueprint ? (*std::ranges::find(BOOKLETS, blueprint->m_Pack, &sBooklet::m_Pack)).*part : "";
}

// Those of its levels, from the given one on, that can be opened and have not been shown yet.
void AddNew(std::vector<std::string>& ids, std::string_view packId, int firstLevel)
{
    // Runs up to level 5 for every pack, though some have only three. "COUNTRYSIDE_Blueprint4" is
    // none of the table, so it doesn't count as completed and is left out. Each level is judged by
    // itself: the third is added even if the second still lacks something.
    for (int level = firstLevel; level <= Blueprints::MAX_LEVEL_BY_PACK; ++level)
        if (const std::string id = Blueprints::MakeId(packId, level);
            !Blueprints::IsAquired(id) && Blueprints::BlueprintRequirementsCompleted(id))
            ids.push_back(id);
}
}

// Built at the first call and kept until the program ends, so the reference stays valid. It must
// hold one id for each row, unsorted and without gaps, since Find uses the position in this list
// as the position in the table.
const std::vector<std::string>& Blueprints::BlueprintIds()
{
    static const std::vector<std::string> s_Ids = []
    {
        std::vector<std::string> ids;
        for (const sBlueprint& blueprint : BLUEPRINTS)
            ids.push_back(MakeId(blueprint.m_Pack, blueprint.m_Level));
        return ids;
    }();
    return s_Ids;
}

// In the order of the table. Level 4 gives "MAGICAL_KINGDOM_Blueprint4" and
// "COASTER_CITY_Blueprint4"; a level that no pack has gives an empty list.
std::vector<std::string> Blueprints::BlueprintsOfLevel(int level)
{
    std::vector<std::string> ids;
    for (const sBlueprint& blueprint : BLUEPRINTS)
        if (blueprint.m_Level == level)
            ids.push_back(MakeId(blueprint.m_Pack, level));
    return ids;
}

bool Blueprints::Contains(std::string_view blueprintId) { return Find(blueprintId) != nullptr; }

// The flags in the save are kept under this text, so a change of its form would part them from
// their blueprints.
std::string Blueprints::MakeId(std::string_view packId, int level) { return std::string(packId) + BlueprintBaseID + std::to_string(level); }

const char* Blueprints::BluePrintIdToLocalizedKey(std::string_view blueprintId)
{
    const sBlueprint* const blueprint = Find(blueprintId);
    return blueprint ? blueprint->m_TitleKey : "";
}

std::span<const char* const> Blueprints::BlueprintsRequirements(std::string_view blueprintId)
{
    const sBlueprint* const blueprint = Find(blueprintId);
    if (!blueprint)
        return {};
    const auto& needs = blueprint->m_Needs;
    // Stops at the first null, or after the seventh place if all are filled:
    // "MAGICAL_KINGDOM_Blueprint5" gives two needs. The span points into the constant table, so it
    // can be kept.
    return {needs.begin(), std::ranges::find(needs, nullptr)};
}

const char* Blueprints::TrainSkinPerBluePrint(std::string_view blueprintId)
{
    const sBlueprint* const blueprint = Find(blueprintId);
    return blueprint ? blueprint->m_Skin : "";
}

const char* Blueprints::BannerColorPerBluePrint(std::string_view blueprintId) { return LookOf(blueprintId, &sBooklet::m_Band); }
const char* Blueprints::TitlecolorPerBluePrint(std::string_view blueprintId) { return LookOf(blueprintId, &sBooklet::m_Title); }
std::span<const char* const> Blueprints::NonBlueprintItems() { return NON_BLUEPRINT_ITEMS; }

bool Blueprints::BlueprintRequirementsCompleted(std::string_view blueprintId)
{
    const std::vector<std::string>& won = OwnedItems();
    // The table writes "STANDARD_LOOP_VERTICAL" where the list of owned items has
    // "StandardLoopVertical"; without the conversion nothing would match. That item is needed by
    // two blueprints, and once owned it counts for both.
    const auto isWon = [&](const char* item) { return std::ranges::find(won, EnumToAssetName(item)) != won.end(); };
    // An unknown id has an empty list of needs, and a test of all items in an empty list is true.
    // Only the question whether the blueprint exists keeps such an id from counting as completed.
    return Contains(blueprintId) && std::ranges::all_of(BlueprintsRequirements(blueprintId), isWon);
}

int Blueprints::CurrentBlueprintLevel(std::string_view packId)
{
    int level = MAX_LEVEL_BY_PACK;
    // Comes down from the top to the highest level that is completed, without looking at those
    // below it: with the third complete and the second not, the answer is 3. Levels that a pack
    // doesn't have are passed over. Level 1 is never tested, so it is also the answer for a pack
    // where nothing is won.
    while (level > 1 && !BlueprintRequirementsCompleted(MakeId(packId, level)))
        --level;
    return level;
}

bool Blueprints::IsRewarded(std::string_view blueprintId)
{
    // A blueprint about which nothing was saved yet counts as not rewarded.
    return SaveManager::Instance()->Load(REWARDED_KEY + std::string(blueprintId), false);
}
void Blueprints::SetRewarded(std::string_view blueprintId, bool isRewarded)
{
    SaveManager::Instance()->Save(REWARDED_KEY + std::string(blueprintId), isRewarded);
}

bool Blueprints::IsAquired(std::string_view blueprintId)
{
    return SaveManager::Instance()->Load(ACQUIRED_KEY + std::string(blueprintId), false);
}
void Blueprints::SetAquired(std::string_view blueprintId, bool isAcquired)
{
    // Once this is saved as true, the blueprint no longer appears in the two lists below.
    SaveManager::Instance()->Save(ACQUIRED_KEY + std::string(blueprintId), isAcquired);
}

// The packs come in the order of PackDefinition, and the levels of each pack in rising order.
std::vector<std::string> Blueprints::GetBlueprintCompletedButNotAquired()
{
    std::vector<std::string> ids;
    // Packs without blueprints have none that could be complete.
    for (const auto& pack : PackDefinition::Instance()->Packs())
        AddNew(ids, pack->Name, 1);
    return ids;
}

std::vector<std::string> Blueprints::GetBlueprintCompletedButNotAquiredbyPack(std::string_view packId)
{
    std::vector<std::string> ids;
    // If the first two levels of COUNTRYSIDE are completed and neither has been shown, this gives
    // only "COUNTRYSIDE_Blueprint2", while the list for all packs has both.
    AddNew(ids, packId, 2);
    return ids;
}
}
