/*
 * Saves lists of layouts, opens the main menu and checks which tables stand in its carousel, in
 * which order, and how they move under fingers and arrows. Most tests follow the same path: Keep
 * writes the layouts, Open brings up the menu, and Layouts reads back the ids on the tables. In
 * these ids a capital letter stands for a layout with pieces and a small one for a layout without.
 * What the menu writes back is checked too, since a list saved at a bad moment would cost the
 * player layouts.
 */
#include "game/builder/BuilderMode.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/booklets/Booklet.h"
#include "tests/game/menu/MenuTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
using Ids = std::vector<std::string>;
using CarouselTest = MenuTest;

TEST_F(CarouselTest, FullLayoutsComeFirstThenOneEmptyOne)
{
    Open();
    struct sCase
    {
        Ids m_Saved, m_Shown;
    };
    // The third case has two empty layouts, of which only the first keeps its table. In the fourth
    // the full C moves ahead of the empty b. Five full ones are not followed by an empty table,
    // while a single one is.
    for (const sCase& one : {sCase{{}, {"EmptyBuilder"}}, sCase{{"A"}, {"A", "EmptyBuilder"}}, sCase{{"A", "b", "c"}, {"A", "b"}},
                             sCase{{"A", "b", "C"}, {"A", "C", "b"}}, sCase{{"A", "B", "C", "D", "E"}, {"A", "B", "C", "D", "E"}}})
    {
        Keep(one.m_Saved);
        Tables()->PopulateScrollData(true);
        EXPECT_EQ(Layouts(), one.m_Shown);
        // A layout without a table must also be gone from the disk, and one with a table must
        // still be there. In the third case that means A and b exist and c does not.
        for (const std::string& id : one.m_Saved)
            EXPECT_EQ(GridLoader::DoesBuilderModeIdExist(id, true), std::ranges::find(one.m_Shown, id) != one.m_Shown.end()) << id;
    }
}

TEST_F(CarouselTest, ALayoutThatCouldNotBeReadIsNotTakenForAnEmptyOne)
{
    // Damaged, or with nothing but pieces of a newer version.
    Keep({"A", "b", "c", "d"});
    Write("c", "no layout");
    // This one is sound as a file, but its one piece has a name the game does not know. Read
    // carelessly it would look like a layout without pieces.
    Write("d",
          R"({"GridWidth": 8, "GridDepth": 5, "TileIndex1": {"SnapObject": "Hyperloop", "ObjectType": 2, "SnapObjectOrientation": 0}})");
    Open();
    // Both stay among the full ones, ahead of the empty b. Taken for empty, they would fall under
    // the rule that only one empty layout is kept, and be deleted.
    EXPECT_EQ(Layouts(), (Ids{"A", "c", "d", "b"}));
    EXPECT_TRUE(GridLoader::DoesBuilderModeIdExist("d", true));
    TakeLogged();
}

TEST_F(CarouselTest, ALayoutThatTheListHasLostFindsATable)
{
    Keep({"4711", "A"});
    // The second, shorter list no longer names 4711, though its layout was saved before. It comes
    // back behind those that the list still knows.
    Keep({"A"});
    // A file beside the layouts that is none of them must not get a table.
    Write("PemboUI", "{}");
    Open();
    EXPECT_EQ(Layouts(), (Ids{"A", "4711"}));
}

// It may belong to somebody else, such as after a start as another user.
TEST_F(CarouselTest, AFolderThatCannotBeReadLeavesAnEmptyTable)
{
    DeleteFolder(DataFolder());
    // Where a folder is expected there is now a plain file, so nothing can be listed or read
    // there.
    WriteFile(DataRoot() / "files", "no folder");
    Open();
    EXPECT_EQ(Layouts(), Ids{GameConstants::EMPTY_BUILDER_ID});
    TakeLogged();
}

TEST_F(CarouselTest, AWorldThatIsNamedTwiceStandsThereOnce)
{
    ReplaceResource("Configs/MainMenuTrayConfig.json", R"({"PackOrder": ["COUNTRYSIDE", "COUNTRYSIDE"]})");
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open();
    const auto isFirst = [](const Ref<ScrollDataItem>& table) { return table->ItemId() == "COUNTRYSIDE_Blueprint1"; };
    // Counting exactly one also fails if the world has dropped out altogether.
    EXPECT_EQ(std::ranges::count_if(Tables()->GetScrollData()->ComponentList(), isFirst), 1);
}

TEST_F(CarouselTest, TheListOfLayoutsIsNeverLost)
{
    Keep({"A", "B"});
    // The app is sent to the background while the tables are still being set up.
    LoadScene("MainMenu");
    // Going to the background can cause a save, and at this moment the tables don't show the whole
    // list yet.
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), (Ids{"A", "B"}));

    // A menu that has forgotten the tutorial shows its layout only.
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, false);
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    EXPECT_TRUE(RunUntil([] { return Tables() && Tables()->GetScrollData()->Count() > 0; }));
    EXPECT_EQ(Layouts(), Ids{Global::FTUXData::FtuxMapName()});
    // The tables hold just the one layout here. Saving must add to the stored list what they don't
    // show, or A and B would be lost.
    Tables()->SaveBuilderModeData();
    const Ids saved = GridLoader::LoadSavedBuilderModeIds();
    for (const char* const id : {"A", "B"})
        EXPECT_NE(std::ranges::find(saved, id), saved.end()) << id;
}

TEST_F(CarouselTest, AtTheStartTheTablesComeOneByOneUnseen)
{
    const Ids saved{"A", "B", "C", "D"};
    Keep(saved);
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    int count = 0, mostAtOnce = 0;
    // The condition does the checking as well: it runs again and again while the tables are being
    // set up, and compares their number with that of the call before.
    EXPECT_TRUE(RunUntil(
        [&]
        {
            for (const Ref<MainMenuView>& menu : FindAll<MainMenuView>())
            {
                // Stores the new number and returns the old one. Going from 2 to 3 tables gives a
                // difference of 1, and the largest difference is what counts in the end.
                const int before = std::exchange(count, menu->GetBuilderModeTrayController()->GetScrollData()->Count());
                mostAtOnce = std::max(mostAtOnce, count - before);
                EXPECT_FALSE(menu->MainMenuCamera()->IsActiveAndEnabled());
            }
            // The app is sent to the background in the middle.
            m_World->SetPaused(true);
            m_World->SetPaused(false);
            // Four layouts were saved, so it goes on until a fifth table, the empty one, has come.
            return count > int(saved.size());
        }));
    EXPECT_EQ(mostAtOnce, 1);
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), saved);
    EXPECT_TRUE(RunUntil([] { return Menu() && Menu()->State() == View::eStateId::OPENED; }, 400));
    EXPECT_EQ(Layouts(), (Ids{"A", "B", "C", "D", "EmptyBuilder"}));
}

// A remote setting can allow hundreds.
TEST_F(CarouselTest, OnlyLayoutsNearTheSelectedOneAreLoaded)
{
    const Ids saved{"A", "B", "C", "D", "E", "F", "G", "H", "I", "J"};
    Keep(saved);
    Open();
    EXPECT_EQ(Layouts(), saved);
    // Joins the ids of the tables that hold a layout. A layout that is there but has no pieces
    // adds a dash, so it cannot pass for a loaded one.
    const auto loaded = []
    {
        std::string ids;
        for (const Ref<ScrollDataItem>& entry : Tables()->GetScrollData()->ComponentList())
            if (const Ref<BuilderMode> layout = Cast<BuilderModeTrayDataItem>(entry)->GetBuilderMode())
                ids += layout->SnapGridObjects().empty() ? "-" : entry->ItemId();
        return ids;
    };
    EXPECT_EQ(loaded(), "ABCDE");
    // Five layouts are loaded at a time, two on either side of the selected one. At an end the
    // five are shifted and not cut: J is the last table and still gets FGHIJ.
    for (const auto& [table, near] : {std::pair("J", "FGHIJ"), std::pair("E", "CDEFG"), std::pair("D", "BCDEF")})
    {
        Tables()->SnapToItem(table);
        // Checked before another frame has run: the selected layout must be full at once, while
        // its neighbours may take up to 30 frames.
        EXPECT_FALSE(Tables()->SelectedBuilderMode()->SnapGridObjects().empty());
        Run(30);
        EXPECT_EQ(loaded(), near);
    }
    Tables()->SaveBuilderModeData();
    // The selected table is saved first and the others keep their order behind it, so D moves
    // ahead of A.
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), (Ids{"D", "A", "B", "C", "E", "F", "G", "H", "I", "J"}));
}

TEST_F(CarouselTest, TablesThatPassAreFullAndALongWayTakesAMoment)
{
    Keep({"A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L"});
    Open();
    // From F to L is six tables, yet the limit is 40 frames where the first way gets 80. The time
    // must not grow with the distance.
    for (const auto& [table, frames] : {std::pair("F", 80), std::pair("L", 40)})
    {
        Tables()->StartAutoScrollingSequence(table, false);
        const auto hasArrived = []
        {
            // Runs during the whole ride, so a table that is selected merely in passing must have
            // its layout too.
            EXPECT_TRUE(Cast<BuilderModeTrayDataItem>(Tables()->GetSelectedComponent())->GetBuilderMode());
            return !Tables()->IsScrolling();
        };
        EXPECT_TRUE(RunUntil(hasArrived, frames)) << table;
        EXPECT_EQ(Tables()->SelectedItemId(), table);
    }
}

TEST_F(CarouselTest, OneSwipeLeadsToTheNextTableWhichComesFirstFromThenOn)
{
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    Keep({"A", "B", "C"});
    Open();
    Tables()->SnapToItem("A");
    Run(2);
    // 120 pixels in a tenth of a second are enough for the next table. The later drag of 15 pixels
    // in half a second is not.
    Touch("drag 900 400 to 780 400 in 0.1");
    Settle();
    EXPECT_EQ(Tables()->SelectedItemId(), "B");
    Tables()->SaveBuilderModeData();
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), (Ids{"B", "A", "C"}));

    // Less than that, and it comes back.
    Touch("drag 900 400 to 885 400 in 0.5");
    Settle();
    EXPECT_EQ(Tables()->SelectedItemId(), "B");
    EXPECT_NEAR(Tables()->SelectedItem()->Position().x, 0, 0.5f);
    MainMenuTelemetry::SendMainMenuCloseEvent(false);
    // Neither the snap at the start nor the drag that fell back counts as a scroll.
    EXPECT_EQ(telemetry->m_Events.back().GetParameters().at("nb_scroll"), "1");
}

// It fills the middle of its table.
TEST_F(CarouselTest, SoDoesOneThatBeginsOnTheKeyToANewLayout)
{
    Keep({"A"});
    Open();
    const char* const next = "drag 900 600 to 600 600 in 0.2\nwait 2";
    Touch(next);
    // The finger comes down on the key, but moves far enough to count as a swipe, so the tables
    // turn and the key stays unpressed.
    Touch("drag NewLayout/Panel/Key to 760 400 in 0.2\nwait 2");
    EXPECT_EQ(Tables()->SelectedItemId(), "A");

    // A finger that only slips presses it.
    Touch(next);
    Touch("drag NewLayout/Panel/Key to 665 380 in 0.3");
    EXPECT_TRUE(RunUntil(IsInGame, 400));
}

TEST_F(CarouselTest, ArrowsLeadToTheTablesBesideAndThePatternOfTheWallGoesAlong)
{
    Keep({"A", "B", "C"});
    Open();
    // Reads how far the texture of the wallpaper is shifted sideways, which tells whether the wall
    // has moved along with the tables.
    const auto pattern = []
    { return Menu()->GetRoomEnvironmentHandler()->Owner()->Child("Room/Wallpaper")->Get<Renderer>()->OwnMaterial()->TextureOffset().x; };
    Tables()->SnapToItem("B");
    Run(2);
    const float before = pattern();
    Touch("tap Controls/Arrows/Left/Key");
    Settle();
    EXPECT_EQ(Tables()->SelectedItemId(), "A");
    EXPECT_GT(std::abs(pattern() - before), 0.05f);
    Touch("tap Controls/Arrows/Right/Key");
    Settle();
    EXPECT_EQ(Tables()->SelectedItemId(), "B");
    // Going back one table has to undo the shift, so the pattern depends on the table and doesn't
    // drift.
    EXPECT_NEAR(pattern(), before, 0.01f);
}

// A table that was stopped before it had moved is there already.
TEST_F(CarouselTest, WhoTouchesTheScreenInTheMomentOfAnArrowCanStillPlay)
{
    Keep({"A", "B"});
    Open();
    // First both arrows are held together, then the play key follows right after an arrow. Either
    // way the play key must be back a second later.
    for (const char* const hands : {"down 0 Arrows/Right/Key\ndown 1 Arrows/Left/Key\nwait 0.1\nup 0\nup 1",
                                    "down 0 Arrows/Right/Key\nwait 0.1\nup 0\ndown 1 Controls/Play/Key\nwait 0.1\nup 1"})
    {
        Touch(std::string(hands) + "\nwait 1");
        ASSERT_TRUE(FindOnScreen("Controls/Play/Key")) << hands;
        Touch("tap Controls/Play/Key");
        ASSERT_TRUE(RunUntil(IsInGame, 400)) << hands;
        // The next script needs the menu again, so each round goes home before it ends.
        Touch("wait 2\ntap Return/Key");
        ASSERT_TRUE(RunUntil(IsInMenu, 400));
        Run(60);
    }
}

TEST_F(CarouselTest, AnArrowRestsWhereNoFurtherTableStands)
{
    Keep({"A", "B"});
    Open();
    const auto arrows = []
    {
        const auto isFree = [](const char* key) { return Menu()->Owner()->Child(key)->Get<UIButton>()->IsEnabled(); };
        return std::pair(isFree("Controls/Arrows/Left/Key"), isFree("Controls/Arrows/Right/Key"));
    };
    // Two layouts and the empty table make three, so the last index is 2. Both arrows are free
    // only at the one in between.
    const int last = Tables()->GetScrollData()->Count() - 1;
    for (const auto& [table, free] :
         {std::pair(0, std::pair(false, true)), std::pair(1, std::pair(true, true)), std::pair(last, std::pair(true, false))})
    {
        Tables()->SnapToItem(table);
        Run(2);
        EXPECT_EQ(arrows(), free) << table;
    }
}

TEST_F(CarouselTest, TablesBetweenTheEndsAndTheMiddleBlend)
{
    const AnchorTable table{-960, 960, {{{{-42, 26, -171}, {330, 0, 0}}, {{0, 28, -171}, {330, 0, 0}}, {{42, 26, -171}, {330, 0, 0}}}}};
    // At -480, halfway between the left end and the middle, each coordinate is the mean: (-42 + 0)
    // / 2 = -21 and (26 + 28) / 2 = 27. 1200 lies beyond the end at 960 and gets the place of that
    // end.
    for (const auto& [x, place] :
         {std::pair(0.0f, Vector3{0, 28, -171}), std::pair(-480.0f, Vector3{-21, 27, -171}), std::pair(1200.0f, Vector3{42, 26, -171})})
        EXPECT_EQ(table.At(x).m_LocalPosition, place) << x;
}
}
