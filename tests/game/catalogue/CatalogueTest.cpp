// What the lists of the game say of the same things.
#include "core/extensions/EnumExtensions.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/LayoutFiles.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"

namespace game
{
using Global::Blueprints;
using Global::Utilities::JsonUtilities;
using ePreset = eCollectionPreset;

class CatalogueTest : public GameTest
{
protected:
    // A fixture is built anew for each test, after its GameTest base, so the collection data is
    // set up again before every test body runs.
    CatalogueTest() { CollectionData::Initialize(false); }
};

TEST_F(CatalogueTest, EveryThingLiesInOneTrayAndBelongsToOnePack)
{
    // Filled from the trays first, because the two loops after it look up what they find here.
    // With the loops in another order each lookup would fail.
    std::set<std::string> known;
    for (const auto& [type, key] : Global::TrayItemData::TRAYS_DEFINITION_KEYS)
        for (const JsonValue& entry : JsonUtilities::GetArrayListFromJson(Global::TrayItemData::TRAYS_DEFINITION_PATH, key))
        {
            // The trays hold asset names, while packs and blueprints hold ids, so each name is
            // also turned into its id and back. A name that doesn't survive this would be compared
            // wrongly below.
            const std::string item = entry.To<std::string>();
            EXPECT_TRUE(known.insert(item).second) << item << " lies in two places";
            EXPECT_EQ(EnumToAssetName(AssetNameToEnum(item)), item);
            // An item in no pack fails here just as one in two packs does.
            EXPECT_EQ(PackDefinition::Instance()->GetPacksForItem(AssetNameToEnum(item)).size(), 1u) << item;
        }
    // The other direction: packs and blueprints may name nothing that the trays lack. Their ids
    // become asset names before the lookup, since that is what the set holds.
    for (const auto& pack : PackDefinition::Instance()->Packs())
        for (const std::string& id : pack->Items)
            EXPECT_TRUE(known.contains(EnumToAssetName(id))) << id << " lies in no tray";
    for (const std::string& blueprint : Blueprints::BlueprintIds())
        for (const char* const id : Blueprints::BlueprintsRequirements(blueprint))
            EXPECT_TRUE(known.contains(EnumToAssetName(id))) << id << " of " << blueprint << " lies in no tray";
}

TEST_F(CatalogueTest, WhatIsNeitherFreeNorOwnedCanBeWon)
{
    // Every skin but those that all children have and that of the tutorial is some prize.
    std::multiset<std::string> prizes;
    // A multiset, unlike a set, keeps duplicates. A skin promised by two blueprints, or by a
    // blueprint and the list of other items, therefore counts 2 and fails at the end.
    for (const std::string& blueprint : Blueprints::BlueprintIds())
    {
        prizes.insert(Blueprints::TrainSkinPerBluePrint(blueprint));
        // Requirements can be things other than engines, and those that name no member of
        // eEngineId are passed over.
        for (const char* const id : Blueprints::BlueprintsRequirements(blueprint))
            if (MemberNamed<eEngineId>(id))
                prizes.insert(id);
    }
    // These go in unfiltered. An id that is no skin does no harm, as the last loop asks for the
    // counts of skins alone.
    for (const char* const id : Blueprints::NonBlueprintItems())
        prizes.insert(id);
    // The bag only fills gaps: a skin is added if nothing before has promised it. One that is in
    // the bag and on a blueprint still counts once, so this loop has to come after the others.
    for (const std::string& item : WinnableObjectManager::Instance()->BaggedItems())
        if (const std::string id = AssetNameToEnum(item); MemberNamed<eEngineId>(id) && !prizes.contains(id))
            prizes.insert(id);
    for (const eEngineId skin : AllMembers<eEngineId>())
    {
        const std::string id(NameOf(skin));
        // An owned skin must be offered nowhere (0), any other exactly once (1). A new skin thus
        // fails until it has a prize or is named here.
        const bool isOwned = skin == eEngineId::NONE || skin == eEngineId::CHUFFO_SPOOKY || id.ends_with("CLASSIC");
        EXPECT_EQ(prizes.count(id), isOwned ? 0u : 1u) << id;
    }
}

TEST_F(CatalogueTest, AThingKnowsItsWorld)
{
    EXPECT_EQ(GenericFunctions::GetItemType("StandardLoop"), eGridObjectType::STUNT) << "by the name of the whole";
    // An unknown name gets an answer and not an error: NONE for its type, and further down short
    // green grass for its terrain.
    EXPECT_EQ(GenericFunctions::GetItemType("Nothing"), eGridObjectType::NONE);
    EXPECT_EQ(GenericFunctions::GetTerrainTypeForItem("IceMountain"), eTerrainType::WHITE_SNOW);
    EXPECT_EQ(GenericFunctions::GetTrainArchetypeForItem("IceMountain"), eEngineArcheType::FERROW);
    EXPECT_EQ(GenericFunctions::GetTerrainTypeForItem("Nothing"), eTerrainType::SHORT_GREEN_GRASS);
    EXPECT_EQ(Global::TrainData::TRAIN_TO_ARCHTYPE(eEngineId::SAFFRA_NIGHT_TIME), eEngineArcheType::SAFFRA);
    // The number itself is pinned, not just the name. A member put in ahead of this one would
    // shift it to 12 and fail here.
    EXPECT_EQ(int(eEngineId::OBRAK_CLASSIC), 11) << "layouts of old keep their engines";
}

TEST_F(CatalogueTest, TheCollectionShowsAPartOfWhatHasSeveral)
{
    struct sCase
    {
        std::string m_Item, m_Shown;
        ePreset m_Preset;
    };
    // The first entry spells out sCase so that the type of the whole list can be deduced; the
    // others can then be bare braces.
    for (const auto& [item, shown, preset] : {sCase{"StandardLoopVertical", "StandardLoopHorizontal", ePreset::STUNT_TILE},
                                              {"SpookyCastleRampRight", "SpookyCastleRampLeft", ePreset::SEVEN_TILE_STRAIGHT},
                                              {"CliffJump", "CliffJumpLeft", ePreset::FIVE_TILE_STRAIGHT_JUMP},
                                              {"ShipWreckFront", "ShipWreckFront", ePreset::NOT_FOUND},
                                              {"StandardBoostVertical", "StandardBoostVertical", ePreset::EIGHT_TILE_LOOP},
                                              {"Volcano", "Volcano", ePreset::STUNT_TILE}})
    {
        // GetPresetForObject takes the id by reference and may replace it with the part to show,
        // hence the copy. StandardLoopVertical comes back as StandardLoopHorizontal, while
        // ShipWreckFront has no preset and stays as it was.
        std::string id = item;
        EXPECT_EQ(CollectionData::GetPresetForObject(id), preset) << item;
        EXPECT_EQ(id, shown);
    }
    EXPECT_EQ(CollectionData::GetTemplatePathForItem("Volcano"), "Prefabs/GridObjects/Stunts/");
    EXPECT_EQ(CollectionData::GetTemplatePathFromTrayType(eGridObjectType::WAGON), "");
}

TEST_F(CatalogueTest, TheCollectionShowsAllStuntsButPlainRamps)
{
    for (const JsonValue& entry : JsonUtilities::GetArrayListFromJson(Global::TrayItemData::TRAYS_DEFINITION_PATH, "STUNT_TRAY"))
    {
        const std::string item = entry.To<std::string>();
        // A copy again, since the call may rewrite it and the check still needs the name from the
        // tray.
        std::string shown = item;
        // Two truths are compared, so it fails both ways: for a stunt without a preset, and for a
        // StandardRamp that has one.
        EXPECT_EQ(CollectionData::GetPresetForObject(shown) == ePreset::NOT_FOUND, item.starts_with("StandardRamp")) << item;
    }
}

TEST_F(CatalogueTest, AThingOfSeveralPartsIsWonAsAWhole)
{
    // One part is saved, yet the other parts and the whole must read as rewarded too.
    GenericFunctions::SaveUnlockedItem("SeaSerpentBack");
    for (const char* const part : {"SeaSerpentHead", "SeaSerpentBack", "SeaSerpentTail", "SeaSerpent"})
        EXPECT_TRUE(GenericFunctions::IsItemRewarded(part)) << part;
    // The plain name of the whole is no key in the save, so asking SaveManager for it directly
    // misses the prize. Ask IsItemRewarded instead.
    EXPECT_FALSE(SaveManager::Instance()->Load("SeaSerpent", false));
}

TEST_F(CatalogueTest, ANewGameKeepsNothingOfTheOldOne)
{
    // One of the child's own, one that came with the game, and a plan.
    const char* const plan = "COUNTRYSIDE_Blueprint1";
    LayoutFiles::SaveBuilderModeIds({"7"});
    for (const char* const id : {"7", "Showcase1", plan})
        WriteFile(LayoutFiles::GetCustomFilePath(id), "{}");
    // Every kind of progress checked below is made first, or the checks after the reset would
    // prove nothing.
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    GenericFunctions::SaveUnlockedItem("ChuffoHero");
    Blueprints::SetRewarded(plan, true);
    GearCount::Add();
    GenericFunctions::Reset();
    // Takes away whatever was logged up to here; the messages themselves are not checked.
    TakeLogged();
    // Whatever ends the app now.
    const PreferenceStore written(DataRoot() / "preferences.json");
    // The default is true on purpose. A key missing from the file would read as true and fail, so
    // the reset has to write false.
    EXPECT_FALSE(written.Get("ChuffoHero", true));
    EXPECT_FALSE(written.Get("FTUX_COMPLETED", true));
    EXPECT_FALSE(written.Get("Rewarded_" + std::string(plan), true)) << "or nobody would ever get its engine again";
    for (const char* const id : {"7", "Showcase1", plan})
        EXPECT_FALSE(LayoutFiles::DoesBuilderModeIdExist(id, true)) << id;
    // The same now through the running game, whose own state must agree with the file.
    EXPECT_FALSE(GenericFunctions::IsTutorialOver());
    EXPECT_FALSE(GenericFunctions::IsTrainSkinUnlocked("ChuffoHero"));
    EXPECT_FALSE(Blueprints::IsRewarded(plan));
    EXPECT_EQ(GearCount::Collected(), 0);
}

TEST_F(CatalogueTest, AListMayBeOneText)
{
    ReplaceResource("Configs/Trays.json", R"({ "A": "1, 2.5,,True , Cottage1", "B": 5 })");
    // The text is cut at commas, blanks are trimmed and the empty piece is dropped, so five pieces
    // give four values. Each takes the type it looks like: 1 a whole number, 2.5 a fraction, True
    // a truth, and the rest stays text.
    EXPECT_EQ(JsonUtilities::GetArrayListFromJson("Configs/Trays", "A"), (ArrayList{1, 2.5, true, "Cottage1"}));
    // A number is neither a list nor a text, so the caller's default comes back.
    EXPECT_EQ(JsonUtilities::GetArrayListFromJson("Configs/Trays", "B", {"none"}), ArrayList{"none"});
}

TEST_F(CatalogueTest, TheTutorialShowsTheWayForThisScreen)
{
    using eStep = eBuilderModeFTUXType;
    // Tests run on a screen of 16:9.
    EXPECT_STREQ(Global::FTUXData::FtuxMapName(), "FTUX_IphoneMode");
    const auto tiles = Global::FTUXData::GetFtuxTileDataByFtuxType(eStep::THIRD_PLACE_TRACKS);
    ASSERT_EQ(tiles.size(), 4u);
    EXPECT_TRUE(tiles.back().m_SpawnGearAtTile);
    EXPECT_EQ(Global::FTUXData::FTUX_TYPE_TO_TRACK_TRAY_ITEMS(eStep::SECOND_PLACE_TRACKS).size(), 2u);
    EXPECT_TRUE(Global::FTUXData::GetFtuxTileDataByFtuxType(eStep::FREE_FORM).empty());

    // That this file exists is enough, for it holds an empty object. The same step now has seven
    // tiles where it had four, although the screen hasn't changed.
    WriteFile(DataFolder() / "FTUX_IpadMode.json", "{}");
    EXPECT_EQ(Global::FTUXData::GetFtuxTileDataByFtuxType(eStep::THIRD_PLACE_TRACKS).size(), 7u) << "it was begun on another";
}
}
