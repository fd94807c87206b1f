/*
 * Plays the game of winning prizes from start to end and checks what WinnableObjectManager
 * chooses, gives away and remembers. Start loads the items, FindNextWinnableObject(true) puts one
 * into the bag, and Win saves it, adds it to the unlocked ones and moves on. Ownership is read
 * back from SaveManager, so whatever a test saves or replaces in the configuration has to be there
 * before Start. Clear followed by Start stands for an app that was closed and opened again.
 */
#include "game/catalogue/WinnableObjectManager.h"

#include "core/extensions/EnumExtensions.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/tables/Blueprints.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace game
{
using Global::Blueprints;

class WinnableObjectManagerTest : public GameTest
{
protected:
    Ref<WinnableObjectManager> Start()
    {
        const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
        items->LoadWinnableItems();
        return items;
    }
    // A full bag is opened, and its prize comes onto the shelf. Gives the blueprint that can be opened now, if one can.
    std::string Win(Ref<WinnableObjectManager> items)
    {
        GenericFunctions::SaveUnlockedItem(items->WinnableItem());
        items->AddUnlockedItem(items->WinnableItem());
        std::string completed;
        // The callback writes into a local variable, so it has to run before this call returns. If
        // it isn't called, the string stays empty, and the caller takes that for no completed
        // blueprint.
        items->ProgressToNextWinnableObjectIndex([&](const std::string& blueprintId) { completed = blueprintId; });
        return completed;
    }
    // The false is the answer for a name that was never saved, so a thing nobody has won counts as
    // not owned. It takes asset names such as Cottage1.
    static bool Owns(const char* assetName) { return SaveManager::Instance()->Load(assetName, false); }
};

TEST_F(WinnableObjectManagerTest, AChildThatPlaysOnWinsEverythingOnce)
{
    Ref<WinnableObjectManager> items = Start();
    std::vector<std::string> won, completed, skinsOfNoWorld;
    // The prizes are collected by their asset names, so this list has to be turned into the same
    // form or the search at the end would find nothing.
    std::ranges::transform(Blueprints::NonBlueprintItems(), std::back_inserter(skinsOfNoWorld), EnumToAssetName);
    while (items->FindNextWinnableObject(true) && won.size() < 500)
    {
        const std::string item = items->WinnableItem();
        // Asked before Win saves the item, or each prize would look like one that had been won
        // earlier. The assertion ends the test at the first repetition, and the limit of 500 ends
        // the loop if prizes never run out.
        ASSERT_FALSE(GenericFunctions::IsItemRewarded(item)) << item << " again";
        // A prize is a train skin exactly when its name, turned back into the enum form, is a
        // member of eEngineId.
        EXPECT_EQ(items->RewardType() == eRewardType::TRAIN_SKIN, MemberNamed<eEngineId>(AssetNameToEnum(item)).has_value()) << item;
        won.push_back(item);
        if (const std::string blueprint = Win(items); !blueprint.empty())
            completed.push_back(blueprint);
        // The app may be closed at any moment.
        if (won.size() % 10 == 0)
        {
            // After the 10th, the 20th and each further tenth prize the rest has to follow from
            // saved data alone.
            items->Clear();
            items = Start();
        }
    }
    EXPECT_TRUE(items->UpdateIsGameFinished());
    EXPECT_TRUE(items->BaggedItems().empty());
    EXPECT_GT(won.size(), 115u);

    // The level is the last digit of the id, so WINTER_WONDERLAND_Blueprint3 gives 3. This works
    // for levels of one digit.
    std::vector<int> levels;
    for (const std::string& id : completed)
        levels.push_back(id.back() - '0');
    // Equal neighbours count as sorted: 1, 1, 2, 3 passes, while 2, 1 fails.
    EXPECT_TRUE(std::ranges::is_sorted(levels)) << "easy worlds come first";
    // The search wants the whole list as one unbroken run. A list without skins would fail too,
    // since the range found would be empty.
    EXPECT_FALSE(std::ranges::search(won, skinsOfNoWorld).empty()) << "in the end the skins of no world, in their order";
}

TEST_F(WinnableObjectManagerTest, AToyThatIsNewInTheGameIsWonInTheEndAndByThoseWhoHadFinished)
{
    Ref<WinnableObjectManager> items = Start();
    while (items->FindNextWinnableObject(true))
        Win(items);
    EXPECT_TRUE(items->IsGameFinished());
    items->Clear();

    std::string list = ReadText(PackagedFile("Configs/FreeAndEarnableItems.json"));
    // The new name goes into the list in which HOSPITAL stands. If that weren't found, insert
    // would throw, so the test can't go on with an unchanged list.
    list.insert(list.find("\"HOSPITAL\""), "\"SOMETHING_NEW\", ");
    ReplaceResource("Configs/FreeAndEarnableItems.json", list);
    items = Start();
    EXPECT_FALSE(items->IsGameFinished());
    ASSERT_TRUE(items->FindNextWinnableObject(true));
    // SOMETHING_NEW in the list becomes SomethingNew as a prize. It is no engine, so it is won as
    // a toy.
    EXPECT_EQ(items->WinnableItem(), "SomethingNew");
    EXPECT_EQ(items->RewardType(), eRewardType::TOY_TRACK);
    Win(items);
    EXPECT_FALSE(items->FindNextWinnableObject(true));
    EXPECT_TRUE(items->UpdateIsGameFinished());
}

TEST_F(WinnableObjectManagerTest, ABagHoldsTheSameUntilItIsOpened)
{
    const Ref<WinnableObjectManager> items = Start();
    EXPECT_TRUE(items->FindNextWinnableObject(false));
    EXPECT_EQ(items->WinnableItem(), "") << "asking decides nothing";
    items->FindNextWinnableObject(true);
    const std::string first = items->WinnableItem();
    // Nothing was won in between, so a second request must keep the first choice. Moving on is the
    // work of ProgressToNextWinnableObjectIndex, which isn't called here.
    items->FindNextWinnableObject(true);
    EXPECT_EQ(items->WinnableItem(), first);
}

TEST_F(WinnableObjectManagerTest, AChildBeginsWithWhatIsFree)
{
    const Ref<WinnableObjectManager> items = Start();
    EXPECT_TRUE(Owns("Cottage1") && Owns("StandardSpinRail") && Owns("Lava"));
    EXPECT_FALSE(Owns("TrainStation") || Owns("ChuffoSpooky") || Owns("ChuffoHero"));
    const std::vector<std::string> left = items->BaggedItems();
    EXPECT_NE(std::ranges::find(left, "StandardLoopHorizontal"), left.end());
    // What is owned from the beginning must not be among the things still to be won.
    EXPECT_EQ(std::ranges::find(left, "StandardSpinRail"), left.end());
}

TEST_F(WinnableObjectManagerTest, WhoHasFinishedTheTutorialOwnsItsPrize)
{
    // Has to be saved before Start, because the prize is handed out while the items are loaded.
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    Start();
    EXPECT_TRUE(Owns("ChuffoSpooky"));
}

TEST_F(WinnableObjectManagerTest, TheCountrysideCanBeGivenAway)
{
    // With the usual configuration TrainStation isn't owned at the beginning, so owning it here
    // shows that None took effect.
    ReplaceResource("Configs/Configurations.json", R"({ "LockedItemsInCountrySide": "None" })");
    Start();
    EXPECT_TRUE(Owns("TrainStation"));
}

TEST_F(WinnableObjectManagerTest, AnUnknownPaceIsTheUsualOne)
{
    ReplaceResource("Configs/Configurations.json", R"({ "LockedItemsInCountrySide": "Turbo" })");
    Start();
    EXPECT_FALSE(Owns("TrainStation"));
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(WinnableObjectManagerTest, AProgressThatMakesNoSenseBeginsAnew)
{
    // One blueprint that the test takes for unknown, then a real one with a place beyond its end
    // and one before its beginning. The first element names std::pair so that the others in braces
    // can take its type.
    for (const auto& [blueprint, place] : {std::pair("ATLANTIS_Blueprint1", 0), {"AQUA_PARK_Blueprint1", 9}, {"AQUA_PARK_Blueprint1", -1}})
    {
        SaveManager::Instance()->Save("NextBluePrintToUnlock", blueprint);
        SaveManager::Instance()->Save("CurrentWinnableObjectIndex", place);
        const Ref<WinnableObjectManager> items = Start();
        EXPECT_TRUE(items->FindNextWinnableObject(true));
        EXPECT_FALSE(items->WinnableItem().empty()) << blueprint << " " << place;
        // Without this the next round would share the manager's state instead of beginning from
        // the values it saves.
        items->Clear();
    }
}

TEST_F(WinnableObjectManagerTest, WithoutItsListNothingCanBeWonInPacks)
{
    // This is still proper JSON, but a number stands where a list is expected. The manager has to
    // end up with nothing to win and a single message in the log.
    ReplaceResource("Configs/FreeAndEarnableItems.json", "{ \"COUNTRYSIDE\": 5 }");
    EXPECT_TRUE(Start()->BaggedItems().empty());
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(WinnableObjectManagerTest, DevelopersCanSeeALaterStageOfTheGame)
{
    const Ref<WinnableObjectManager> items = Start();
    EXPECT_TRUE(items->FindNextWinnableObject(true));
    // DinoSpineRail belongs to the one booklet that is unlocked, Volcano and PrehistoricTree to
    // others of the same pack.
    items->UnlockNextBluprint("JURASSIC_COVE");
    EXPECT_TRUE(Owns("DinoSpineRail"));
    EXPECT_FALSE(Owns("Volcano") || Owns("PrehistoricTree")) << "of the other booklets there";
    EXPECT_FALSE(items->IsGameFinished());

    items->UnlockAllWinnableItems();
    EXPECT_TRUE(items->IsGameFinished());
    EXPECT_TRUE(Owns("SeaSerpentTail") && Owns("ZinnaRobot"));
    EXPECT_FALSE(Owns("ChuffoHero")) << "whoever completes a booklet wins it";
    items->LoadWinnableItems();
    EXPECT_FALSE(items->FindNextWinnableObject(false));
    // This is the pack's whole list and not what is left to win, so VOLCANO stands in it even when
    // everything is unlocked. It holds enum names, unlike BaggedItems.
    EXPECT_THAT(items->GetAllPackItems("JURASSIC_COVE").Bagged, testing::Contains("VOLCANO"));
}

TEST_F(WinnableObjectManagerTest, PartsOfOneThingCountTogether)
{
    const Ref<WinnableObjectManager> items = Start();
    const int begun = items->NumberOfUnlockedItems();
    GenericFunctions::SaveUnlockedItem("SeaSerpent");
    EXPECT_EQ(items->NumberOfUnlockedItems(), begun + 1);
    // Two names are saved but the number grows by one, from begun + 1 to begun + 2, because each
    // is half of a thing. They are saved directly, so just these two are set.
    SaveManager::Instance()->Save("ShipWreckBack", true);
    SaveManager::Instance()->Save("FireHoopJumpLeft", true);
    EXPECT_EQ(items->NumberOfUnlockedItems(), begun + 2) << "two halves";
}

TEST_F(WinnableObjectManagerTest, AResetLeavesOnlyTheBeginning)
{
    const Ref<WinnableObjectManager> items = Start();
    for (int i = 0; i < 20; ++i)
    {
        items->FindNextWinnableObject(true);
        Win(items);
    }
    // What a new game counts. Twenty prizes must first lift the number above it, or the reset
    // would prove nothing.
    const int fresh = 3;
    EXPECT_GT(items->NumberOfUnlockedItems(), fresh);
    items->ResetAllWinnableItemData();
    EXPECT_EQ(items->NumberOfUnlockedItems(), fresh);
    EXPECT_EQ(items->NextBlueprintToUnlock(), "");
    EXPECT_TRUE(Owns("Cottage1"));
}

TEST_F(WinnableObjectManagerTest, ABookletOpensWhenAllItNeedsIsWon)
{
    const Ref<WinnableObjectManager> items = Start();
    const std::string first = "WINTER_WONDERLAND_Blueprint1", third = "WINTER_WONDERLAND_Blueprint3";
    // Lists booklets whose needs are all met but which aren't marked as acquired yet.
    EXPECT_EQ(Blueprints::GetBlueprintCompletedButNotAquired(), std::vector<std::string>{"COUNTRYSIDE_Blueprint1"}) << "all of it is free";
    const auto win = [&](const std::string& blueprint)
    {
        for (const char* const need : Blueprints::BlueprintsRequirements(blueprint))
        {
            // Asked before each need is saved, the last one included, so a booklet may not count
            // as complete while a single thing is lacking.
            EXPECT_FALSE(Blueprints::BlueprintRequirementsCompleted(blueprint)) << need;
            GenericFunctions::SaveUnlockedItem(EnumToAssetName(need));
            items->AddUnlockedItem(need);
        }
    };
    win(first);
    EXPECT_EQ(Blueprints::CurrentBlueprintLevel("WINTER_WONDERLAND"), 1);
    win(third);
    // The level is that of the highest completed booklet and not their number: it goes from 1 to 3
    // while the second is still open.
    EXPECT_EQ(Blueprints::CurrentBlueprintLevel("WINTER_WONDERLAND"), 3) << "whatever the second lacks";
    EXPECT_EQ(Blueprints::GetBlueprintCompletedButNotAquiredbyPack("WINTER_WONDERLAND"), std::vector{third}) << "the first is always there";
    Blueprints::SetAquired(third, true);
    EXPECT_TRUE(Blueprints::GetBlueprintCompletedButNotAquiredbyPack("WINTER_WONDERLAND").empty());
    // "All needs are met" would also hold for a booklet without needs, so an id that doesn't exist
    // has to be told apart.
    EXPECT_FALSE(Blueprints::BlueprintRequirementsCompleted("WINTER_WONDERLAND_Blueprint4")) << "there is none";
}
}
