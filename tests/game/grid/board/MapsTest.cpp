// The little worlds that are drawn in content/maps.
#include "core/extensions/EnumExtensions.h"
#include "core/json/JSONFile.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "tests/support/GameTest.h"

namespace game
{
using Global::Blueprints;
using Global::BuilderModeSaveData;
using Items = std::set<std::string>;

// Maps are held against the catalogue: Read collects what lies on a map, Needs what a blueprint
// demands, and Shows tells whether one demand can be met on a map. All three look things up in the
// catalogue, so the constructor loads it before a test body runs.
class MapsTest : public GameTest
{
protected:
    MapsTest()
    {
        CollectionData::Initialize(false);
        WinnableObjectManager::Instance()->LoadWinnableItems();
    }

    // All things on a map. Its entries are as the game expects them, or the test fails.
    static Items Read(const std::string& path)
    {
        JSONFile map;
        map.Initialize(path);
        const Hashtable& layout = map.Values();
        Items items;
        // If the width or the depth is absent the product is 0, which fails the check below and
        // skips the loop.
        const int tiles = layout.GetValue("GridWidth", 0) * layout.GetValue("GridDepth", 0);
        EXPECT_GT(tiles, 0) << path;
        // Tiles count from 1, as on the board, but the roaming things further down count from 0.
        for (int i = 1; i <= tiles; ++i)
        {
            const Hashtable* const tile = layout.GetTable("TileIndex" + std::to_string(i));
            const std::string item = tile ? tile->GetValue("SnapObject", "") : "";
            // A tile without a thing must say "None". An absent or empty entry is a failure, not
            // an empty tile.
            EXPECT_FALSE(item.empty()) << path << " says nothing of tile " << i;
            if (item != "None")
                Add(items, item, tile->GetValue("ObjectType", eGridObjectType::NONE), path);
        }
        for (int i = 0; i < layout.GetValue("RoamingIndexCount", 0); ++i)
        {
            const Hashtable* const toy = layout.GetTable("RoamingIndex" + std::to_string(i));
            Add(items, toy->GetValue("RoamingObject", ""), toy->GetValue("ObjectType", eGridObjectType::NONE), path);
        }
        return items;
    }
    // The type written in the map must be the tray that the catalogue gives for the item. The set
    // keeps one entry, however often a piece lies on the map.
    static void Add(Items& items, const std::string& item, eGridObjectType type, const std::string& path)
    {
        EXPECT_EQ(CollectionData::GetTrayFromItem(item), type) << item << " in " << path;
        items.insert(item);
    }

    // What a blueprint waits for, with all parts of each thing. Engines can't stand on maps.
    static Items Needs(const std::string& blueprint)
    {
        const Ref<WinnableObjectManager> known = WinnableObjectManager::Instance();
        Items items;
        for (const char* const need : Blueprints::BlueprintsRequirements(blueprint))
        {
            // Requirements are names of enum members, while maps use asset names, so the name is
            // converted before the lookup. Exceptions leads from an item to its group, and
            // AssetToExceptions from the group to all its parts. The engine check below takes the
            // unconverted name, since it compares with enum members.
            const std::string item = EnumToAssetName(need);
            const auto group = known->Exceptions().find(item);
            if (group != known->Exceptions().end())
                std::ranges::copy(known->AssetToExceptions().at(group->second), std::inserter(items, items.end()));
            else if (!MemberNamed<eEngineId>(need))
                items.insert(item);
        }
        return items;
    }
    // One part of a thing is enough.
    static bool Shows(const Items& map, const char* need)
    {
        const Ref<WinnableObjectManager> known = WinnableObjectManager::Instance();
        const std::string item = EnumToAssetName(need);
        const auto group = known->Exceptions().find(item);
        // Engines count as shown at once, because no map can hold them. The parts are looked up
        // with at(), which throws for an unknown key, so it is reached only when a group was
        // found.
        return MemberNamed<eEngineId>(need) ||
               (group == known->Exceptions().end() ? map.contains(item)
                                                   : std::ranges::any_of(known->AssetToExceptions().at(group->second),
                                                                         [&](const std::string& part) { return map.contains(part); }));
    }
};

TEST_F(MapsTest, ABlueprintNeedsNothingThatIsWonLater)
{
    const std::vector<std::string>& free = WinnableObjectManager::Instance()->FreeAndUnlockedItems();
    for (const char* const screen : {"IpadMode/", "IphoneMode/"})
    {
        // Each screen starts again from the free items, and the set grows level by level. A thing
        // needed by a blueprint of level 1 may lie on any map of level 2, but not on another map
        // of level 1 unless that one needs it too.
        Items owned(free.begin(), free.end());
        for (int level = 1; level <= Blueprints::MAX_LEVEL_BY_PACK; ++level)
        {
            // Worlds of one level come in any order, so none may count on another.
            Items later = owned;
            for (const std::string& id : Blueprints::BlueprintsOfLevel(level))
            {
                const Items map = Read(BuilderModeSaveData::BLUEPRINT_BASE_PATH + std::string(screen) + id), needs = Needs(id);
                for (const std::string& item : map)
                    EXPECT_TRUE(owned.contains(item) || needs.contains(item)) << id << " wants " << item << " too early";
                // This is the opposite check: a blueprint must not wait for something that its own
                // map doesn't show.
                for (const char* const need : Blueprints::BlueprintsRequirements(id))
                    EXPECT_TRUE(Shows(map, need)) << id << " waits for " << need << " and has none";
                later.insert(needs.begin(), needs.end());
            }
            // Only now, with the whole level checked, do its things count as owned.
            owned = later;
        }
    }
}

TEST_F(MapsTest, AllOtherMapsAreThere)
{
    // Read makes the checks itself, so its result can be dropped here. These maps have no folder
    // for each screen, unlike the showcase maps below.
    for (const std::string_view id : BuilderModeSaveData::INTRO_BUILDER_MODE_IDS)
        Read(BuilderModeSaveData::IntroMapPath() + std::string(id));
    for (const char* const screen : {"IpadMode/", "IphoneMode/"})
        for (const std::string_view id : BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS)
            Read(BuilderModeSaveData::SHOWCASE_MAPS_PATH + std::string(screen) + std::string(id));
    // The size counts different items, not pieces, so a whole track made of one kind of piece
    // still gives 1.
    for (const char* const id : {Global::FTUXData::IPAD_MODE_MAP_NAME, Global::FTUXData::IPHONE_MODE_MAP_NAME})
        EXPECT_EQ(Read(Global::FTUXData::FTUX_MAP_PATH + std::string(id)).size(), 1u) << "only the track for the first engine";
}
}
