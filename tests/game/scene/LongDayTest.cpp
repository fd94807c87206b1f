// All that a child does with the game, from the first start to the next morning.
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/view/MainMenuView.h"
#include "tests/game/builder/BlueprintTest.h"
#include "tests/game/builder/PlayingChild.h"

namespace game
{
// Plays at the shape of screen that the parameter gives. Both days use the same folder of their
// own, so the second can find just what the first has written there.
class LongDayTest : public BlueprintTest, public testing::WithParamInterface<float>
{
protected:
    static constexpr const char* BOOKLET = "COUNTRYSIDE_Blueprint1";

    LongDayTest()
    {
        // A folder that was left behind by an earlier process with the same number would bring its
        // layouts along.
        DeleteFolder(m_Folder);
        // The family's pictures are there, too.
        setenv("HOME", m_Folder.c_str(), 1);
    }
    ~LongDayTest() override
    {
        setenv("HOME", m_Home.c_str(), 1);
        // The game has to be let go before its folder is deleted, or it could still write there.
        StartAnew();
        DeleteFolder(m_Folder);
    }

    void BeginDay()
    {
        StartAnew();
        // Set after StartAnew and before the app starts, so that the new game reads the folder of
        // this test from its beginning.
        SetDataRoot(m_Folder);
        Screen::SetShape(GetParam());
        StartApp();
    }
    static Ref<BuilderModeTrayController> Tables()
    {
        return Cast<MainMenuView>(FlowManager::Instance()->CurrentView())->GetBuilderModeTrayController();
    }
    // The width is asked for because it changes with the shape of the screen.
    static std::string Middle() { return std::to_string(Screen::Width() / 2) + " 360"; }

    // Past the tables, until it stands before this one.
    void WalkTo(const std::string& table)
    {
        WaitForView("MAIN_MENU");
        Touch("wait for Arrows/Left/Key");
        // Goes up to 12 tables to the left, then up to 12 to the right, and stops at the one that
        // is wanted. Where that one is selected already, nothing is tapped.
        for (const char* const way : {"Left", "Right"})
            for (int steps = 0; steps < 12 && Tables()->SelectedItemId() != table; ++steps)
                Touch("tap Arrows/" + std::string(way) + "/Key\nwait 1.5");
        ASSERT_EQ(Tables()->SelectedItemId(), table);
    }
    void Enter(const std::string& key)
    {
        Touch("wait for " + key);
        Touch("wait 1\ntap " + key);
        WaitForView("GAME_SCENE");
        WaitForTray();
    }
    void GoHome()
    {
        Touch("tap Return/Key");
        WaitForView("MAIN_MENU");
    }
    // By taps, until the child is led away.
    void OpenBag()
    {
        WaitForView("COLLECTION");
        const auto isThere = [] { return FlowManager::Instance()->CurrentView()->Key() == "COLLECTION"; };
        // Thirty taps on the bag come first, and after them up to thirty presses of the back key.
        // It ends as soon as another view has come, and the caller checks which one.
        for (int taps = 0; taps < 60 && isThere(); ++taps)
            Touch(taps < 30 ? "tap " + Middle() + "\nwait 0.6" : "key BACK\nwait 1");
    }
    // Engines may have met.
    static std::string Pieces()
    {
        const std::string all = PlayingChild::Look();
        // Cuts off what stands before the first tile. Without any tile find returns the largest
        // number, which min brings down to the length, so the result is empty and substr does not
        // throw.
        return all.substr(std::min(all.find("tile"), all.size()));
    }
    // Three gears fill the bag.
    std::string WinPrize()
    {
        for (int gear = 0; gear < 3; ++gear)
            CollectGear();
        WaitForView("COLLECTION");
        // Asked for while the collection is still shown, since OpenBag leads away from it.
        const std::string prize = WinnableObjectManager::Instance()->WinnableItem();
        OpenBag();
        WaitForView("GAME_SCENE");
        WaitForTray();
        return prize;
    }

    // Members are set before the body of the constructor runs, so this still holds the real HOME,
    // which the destructor gives back.
    const std::string m_Home = std::getenv("HOME");
    // The number of the process keeps tests that run at the same time out of each other's folders.
    const std::filesystem::path m_Folder = std::filesystem::path(testing::TempDir()) / ("day" + std::to_string(getpid()));
};

TEST_P(LongDayTest, EverythingIsThereTheNextMorning)
{
    BeginDay();
    ASSERT_TRUE(FollowHints([] { return SaveManager::Instance()->Load(GameConstants::FTUX_COMPLETED_KEY, false); }));
    WaitForView("MAIN_MENU");
    ASSERT_EQ(GridLoader::LoadSavedBuilderModeIds().size(), 1u);
    // Kept so that this very layout can be found and blown away in the evening.
    const std::string first = GridLoader::LoadSavedBuilderModeIds().front();

    // A railway of its own, with something from each tray and three engines.
    WalkTo(GameConstants::EMPTY_BUILDER_ID);
    Enter("NewLayout/Panel/Key");
    // The layout is new, so its id is known only after it has been entered.
    const std::string id = Layout()->ID();
    BuildRing();
    PaintMiddle("ShortGreenGrass", 2, 5);
    OpenTab(eTray::TOY);
    Build("Cottage1", 3, 2);
    OpenTab(eTray::STUNT);
    Build("StandardBoostVertical", 1, 2);
    OpenTab(eTray::TRAIN);
    Build("ChuffoClassic", 3, 1);
    Build("FerrowClassic", 3, 3);
    Build("WendleClassic", 5, 1);
    EXPECT_EQ(Trains()->EnginesOnTrackIds().size(), 3u);
    Touch("wait 2\ntap ShowPlace/Panel/Key\nwait 3\ntap Photo/Key");
    WaitForView("PHOTOFRAME");
    Touch("wait 1\ntap Frame/Accept");
    WaitForView("DIALOG_PROMPT");
    Touch("wait 1\nkey BACK");
    WaitForView("GAME_SCENE");
    std::vector<std::string> prizes;
    for (int i = 0; i < 3; ++i)
        prizes.push_back(WinPrize());
    // Taken after the last change to the railway and compared with the board of the next morning.
    // The engines are not in it, as they go on driving.
    const std::string built = Pieces();
    EXPECT_EQ(std::ranges::count(built, '\n'), 18 + 1) << built;
    GoHome();

    // What a booklet shows.
    for (const char* const need : Global::Blueprints::BlueprintsRequirements(BOOKLET))
        GenericFunctions::SaveUnlockedItem(EnumToAssetName(need));
    WalkTo(BOOKLET);
    Enter("Controls/Play/Key");
    PaintAll();
    // The board needs to refresh only while something is still missing. After the last thing the
    // reward comes, and there is nothing more to wait for.
    for (const eTray tray : {eTray::TRACK, eTray::STUNT, eTray::TOY})
    {
        BuildAll(tray);
        if (!MissingThings().empty())
            WaitForRefresh();
    }
    EXPECT_TRUE(RunUntil([] { return Global::Blueprints::IsRewarded(BOOKLET); }));
    OpenBag();
    WaitForView("GAME_SCENE");
    GoHome();

    // The railway of the tutorial is blown away.
    WalkTo(first);
    Touch("hold Bomb/Key for 3.5\nwait 2");

    BeginDay();
    WaitForView("MAIN_MENU");
    // One id is left: the tutorial's layout is gone, and the booklet does not count as a layout of
    // the child's own.
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), std::vector<std::string>{id});
    EXPECT_TRUE(Global::Blueprints::IsRewarded(BOOKLET));
    for (const std::string& prize : prizes)
        EXPECT_TRUE(GenericFunctions::IsItemRewarded(prize)) << prize;
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(PicturesFolder() / "Sharing"), {}), 1) << "the photo";
    WalkTo(id);
    Enter("Controls/Play/Key");
    EXPECT_EQ(Pieces(), built);
    // Engines may have crashed into each other the day before, so at least one is expected and not
    // three.
    EXPECT_FALSE(Trains()->EnginesOnGridIds().empty());
}

INSTANTIATE_TEST_SUITE_P(Shapes, LongDayTest, testing::Values(4.0f / 3, 19.5f / 9));
}
