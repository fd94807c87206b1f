/*
 * Plays through the main menu with scripted fingers: starting layouts and coming home, deleting
 * them with the bomb, opening booklets, following links, and cards that come up in between. Keep
 * sets up the layouts, Open brings up the menu, and Touch performs a script whose waits are part
 * of the test. Many tests press something at an awkward moment and then check that the menu ends
 * in a state from which the child can go on. Waiting is done with RunUntil and a limit of frames,
 * so a menu that hangs fails instead of blocking.
 */
#include "ads/AdvertisementState.h"
#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "engine/render/Light.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderTrayHighlights.h"
#include "game/scene/BuilderView.h"
#include "game/start/RailtotsLoadingScreen.h"
#include "game/stunts/gears/GearSpawner.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "tests/game/menu/MenuTest.h"
#include "ui/flow/SoftChange.h"
#include "ui/links/DeepLinkManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
using MainMenuTest = MenuTest;

TEST_F(MainMenuTest, TheChildPlaysOnWithTheVeryLayoutThatStoodOnTheTable)
{
    Keep({"A", "B"});
    Open();
    // Not the first one.
    Tables()->AutoScrollRight();
    Settle();
    ASSERT_EQ(Tables()->SelectedItemId(), "B");
    // The layout and the room are held by reference and compared by identity later, so a copy that
    // looks the same would fail.
    const Ref<BuilderMode> layout = Tables()->SelectedBuilderMode();
    const Ref<RoomEnvironmentHandler> room = Menu()->GetRoomEnvironmentHandler();
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    EXPECT_EQ(ToolProvider::GetCurrentBuilderMode(), layout);
    EXPECT_EQ(layout->GetRoomEnvironmentHandler(), room);

    // Gives the game time to settle before the key home is tapped.
    Run(60);
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil(IsInMenu, 600));
    EXPECT_EQ(Tables()->SelectedBuilderMode(), layout);
    EXPECT_EQ(Menu()->GetRoomEnvironmentHandler(), room);
    EXPECT_TRUE(Menu()->MainMenuCamera()->IsActiveAndEnabled());
    EXPECT_EQ(FindAll<BuilderTrayHighlights>(true).size(), 1u) << "none has gone along with the table";
}

TEST_F(MainMenuTest, AnEmptyTableBecomesANewLayout)
{
    Open();
    EXPECT_EQ(Tables()->SelectedItemId(), GameConstants::EMPTY_BUILDER_ID);
    Touch("tap NewLayout/Panel/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    const std::string id = ToolProvider::GetCurrentBuilderMode()->ID();
    // Finds the first character that is no digit. There must be none, as a new layout gets a
    // number for its id and not the name of the empty table.
    EXPECT_EQ(id.find_first_not_of("0123456789"), id.npos) << id;
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), std::vector<std::string>{id});
}

TEST_F(MainMenuTest, SoItDoesByATapOnTheEnginesAroundItsKey)
{
    Open();
    RunFor(2);
    const Ref<PemboSprite> key = m_World->Find("NewLayout")->Child("Panel/Key")->Get<PemboSprite>();
    for (const std::string engine : {"Chuffo", "Rusko", "Wendle"})
    {
        // Pressing a toy has to push the key itself down, which its picture shows.
        Touch("down 0 NewLayout/" + engine + "/Toy\nwait 0.1");
        EXPECT_EQ(key->CurrentSprite(), "Button_New_Down") << engine;
        // Lifting the finger away from the toy cancels the press, so the next engine is tried from
        // the same menu.
        Touch("move 0 640 60\nup 0\nwait 0.5");
    }
    Touch("tap NewLayout/Wendle/Toy");
    EXPECT_TRUE(RunUntil(IsInGame, 400));
}

TEST_F(MainMenuTest, TheEnginesAroundTheKeyToANewLayoutShrinkAwayWithIt)
{
    Open();
    const Ref<SceneObject> engine = m_World->Find("NewLayout")->Child("Chuffo");
    const float whole = engine->Scale().x;
    ASSERT_TRUE(engine->IsActive());
    Touch("tap NewLayout/Panel/Key");
    // Holds the last size seen while the engine was active. An engine that is merely switched off
    // would leave it at full size and fail the last check.
    float last = whole;
    for (int frame = 0; frame < 60 && engine->IsActive(); ++frame)
    {
        last = engine->Scale().x;
        // Steps of a sixtieth of a second give the shrinking at most one second in all.
        Run(1, 1 / 60.0f);
    }
    EXPECT_FALSE(engine->IsActive());
    EXPECT_LT(last, whole / 3);
}

TEST_F(MainMenuTest, SoItDoesWhenTheKeyToAnotherOneWasHeldUntilItCame)
{
    Keep({"A"});
    Open();
    // Finger 5 stays on the play key of the first table while another one swipes to the empty
    // table, where a different key has taken its place.
    Touch("down 5 Controls/Play/Key\nwait 0.1\ndrag 800 300 to 500 300 in 0.4\nwait 1");
    EXPECT_EQ(Tables()->SelectedItemId(), GameConstants::EMPTY_BUILDER_ID);
    Touch("up 5");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    const std::string id = ToolProvider::GetCurrentBuilderMode()->ID();
    // The new layout stands ahead of A in the saved list, because it was selected last.
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), (std::vector<std::string>{id, "A"}));
}

TEST_F(MainMenuTest, OnlyABombThatIsHeldLongEnoughDeletesALayout)
{
    Keep({"A", "B"});
    Open();
    const std::string id = Tables()->SelectedItemId();
    // Two and a half seconds are too short and three and a half are enough, so the limit lies
    // between them.
    Touch("hold Bomb/Key for 2.5");
    Run(40);
    EXPECT_TRUE(GridLoader::DoesBuilderModeIdExist(id, true));
    EXPECT_EQ(Tables()->SelectedItemId(), id);
    // Remembered so that the empty layout which takes the place of the deleted one can be checked
    // to stand in the same spot.
    const Vector3 rest = Tables()->SelectedBuilderMode()->Owner()->LocalPosition();

    const Ref<ParticleSystem> bang = m_World->Find("Bang")->Get<ParticleSystem>();
    EXPECT_FALSE(bang->IsPlaying());
    Touch("hold Bomb/Key for 3.5");
    EXPECT_TRUE(bang->IsPlaying());
    Run(40);
    EXPECT_FALSE(GridLoader::DoesBuilderModeIdExist(id, true));
    EXPECT_EQ(Tables()->SelectedItemId(), GameConstants::EMPTY_BUILDER_ID);
    EXPECT_EQ(Tables()->SelectedBuilderMode()->Owner()->LocalPosition(), rest);
    // The deleted table turns into an empty one where it stands. For the moment there are two
    // empty tables, as the row isn't put in order anew.
    EXPECT_EQ(Layouts(), (std::vector<std::string>{"EmptyBuilder", "B", "EmptyBuilder"}));
}

TEST_F(MainMenuTest, ABookletThatWasBegunBeginsAnewAfterTheBomb)
{
    constexpr const char* ID = "COUNTRYSIDE_Blueprint1";
    WinnableObjectManager::Instance()->LoadWinnableItems();
    // A saved file is what makes this booklet one that was begun, and so gives the bomb something
    // to delete.
    Write(ID, R"({"GridWidth": 8, "GridDepth": 5})");
    Open();
    Tables()->StartAutoScrollingSequence(ID, false);
    Settle();
    RunFor(4);
    Touch("hold Bomb/Key for 3.6\nwait 3");
    EXPECT_FALSE(GridLoader::DoesBuilderModeIdExist(ID, true));
    EXPECT_FALSE(FindOnScreen("Bomb/Key")) << "there is nothing left to take away";
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 600));
    // The booklet keeps its table and its id. Only what was built in it is gone, so playing starts
    // it afresh.
    EXPECT_EQ(ToolProvider::GetCurrentBuilderMode()->ID(), ID);
}

// Another one turns to the next table meanwhile.
TEST_F(MainMenuTest, AFingerThatStaysOnTheBombDeletesOneLayoutAtMost)
{
    Keep({"A", "B", "C", "D"});
    Open();
    // It never lies quite still.
    const auto rest = [&](Vector2 place, int frames)
    {
        for (int i = 0; i < frames; ++i)
        {
            Input::MoveFinger(0, place + Vector2{float(i % 2), 0});
            Run(1);
        }
    };
    // In the first round 20 frames are too few to delete anything, so four layouts remain. In the
    // second, 115 frames delete one and three remain.
    for (const auto& [held, left] : {std::pair(20, 4), {115, 3}})
    {
        const Vector2 bomb = *FindOnScreen("Bomb/Key");
        Input::PressFinger(0, bomb);
        rest(bomb, held);
        // A second finger turns the tables while the first one stays down. What was held so far
        // must not count for the table that comes.
        Input::PressFinger(1, *FindOnScreen("Arrows/Right/Key"));
        Run(2);
        Input::LiftFinger(1);
        // 140 more frames would be enough to delete another layout, if the bomb started counting
        // again without a new press.
        rest(bomb, 140);
        Input::LiftFinger(0);
        EXPECT_EQ(std::ranges::count_if(std::array{"A", "B", "C", "D"},
                                        [](const char* id) { return GridLoader::DoesBuilderModeIdExist(id, true); }),
                  left);
        Settle();
    }
}

TEST_F(MainMenuTest, ALayoutThatVanishesOnTheWayIsMadeAnewAndTheMenuStays)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Keep({"A"});
    Open();
    for (const char* const table : {"A", "COUNTRYSIDE_Blueprint1"})
    {
        Tables()->StartAutoScrollingSequence(table, false);
        Run(115);
        Touch("tap Controls/Play/Key");
        const Ref<Booklet> booklet = Tables()->SelectedBooklet();
        // The layout of a booklet lies below the booklet, and that of a plain table is asked for
        // directly. Either is destroyed just after the play key was tapped.
        Destroy((booklet ? booklet->Owner()->GetBelow<BuilderMode>() : Tables()->SelectedBuilderMode())->Owner());
        EXPECT_FALSE(IsInMenu()) << table;
        // The way into the game has begun but has lost its goal, so the menu must be back within
        // 40 frames.
        EXPECT_TRUE(RunUntil(IsInMenu, 40)) << table;
    }
    Run(60);
    Touch("tap Controls/Play/Key");
    // Playing must still work afterwards, which shows that the start that failed has left nothing
    // locked.
    EXPECT_TRUE(RunUntil(IsInGame, 400));
}

TEST_F(MainMenuTest, ABookletClosesHoweverQuicklyTheTablesAreSwiped)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Keep({"A", "B"});
    Open();
    Tables()->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
    // Long enough for the tables to arrive and for the booklet to open.
    Run(115);
    const Ref<Booklet> booklet = Tables()->SelectedBooklet();
    ASSERT_TRUE(booklet && booklet->IsOpen());
    Input::PressFinger(0, {100, 400});
    Run(1);
    // A thousand pixels in a single frame, so the tables leave the booklet without passing slowly
    // through the places between.
    Input::MoveFinger(0, {1100, 400});
    Run(1);
    Input::LiftFinger(0);
    Run(60);
    EXPECT_NE(Tables()->SelectedBooklet(), booklet);
    // It is no longer the selected one, yet it still has to be told to close.
    EXPECT_FALSE(booklet->IsOpen());
}

TEST_F(MainMenuTest, ABookletThatOpensWhileTheChildGoesBuildsNothing)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Open();
    Tables()->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
    ASSERT_TRUE(RunUntil([] { return Tables()->SelectedBooklet() && Tables()->SelectedBooklet()->IsOpen(); }));
    const Ref<Booklet> booklet = Tables()->SelectedBooklet();
    // The menu is switched off as soon as the booklet counts as open, before its layout had time
    // to appear.
    Menu()->Owner()->SetActive(false);
    Run(60);
    EXPECT_FALSE(booklet->Owner()->GetBelow<BuilderMode>(true));
}

TEST_F(MainMenuTest, ALayoutFromWhichAllWasTakenIsEmptyAgain)
{
    Open();
    Touch("tap NewLayout/Panel/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    Run(60);
    // Marks the layout as changed although nothing was built, as if all pieces had been taken away
    // again.
    ToolProvider::GetCurrentBuilderMode()->SetHasBuilderModeChanged(true);
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil(IsInMenu, 600));
    // If the layout still counted as full, an empty table would stand beside it and there would be
    // two.
    EXPECT_EQ(Layouts().size(), 1u);
}

TEST_F(MainMenuTest, TheSunStandsStillWhenOneScreenBecomesTheOther)
{
    Keep({"A"});
    Open();
    const Ref<BuilderMode> layout = Tables()->SelectedBuilderMode();
    // As the layout sees it, which leans towards the child in the menu only.
    const auto sunlight = [&]
    {
        for (const Ref<Light>& light : Light::All())
            if (light->HasShadows())
                return layout->Owner()->DirectionToLocal(light->Owner()->Forward());
        return Vector3();
    };
    const Vector3 inMenu = sunlight();
    Touch("tap Controls/Play/Key");
    // Stops as soon as the view of the game is open, which is the moment in which a jump of the
    // light would be seen.
    ASSERT_TRUE(RunUntil([] { return BuilderView::IsOpen(); }));
    EXPECT_LT(Vector3::Angle(sunlight(), inMenu), 3);

    ASSERT_TRUE(RunUntil(IsInGame, 400));
    Run(60);
    const Vector3 inGame = sunlight();
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil([] { return bool(Menu()); }, 400));
    // Compares the light soon after the menu has appeared, with the direction that was measured in
    // the game.
    Run(3);
    EXPECT_LT(Vector3::Angle(sunlight(), inGame), 3);
}

// Weak devices have a loading screen on the way.
class FlightTest : public MenuTest, public testing::WithParamInterface<int>
{
};
// Runs each of the tests below once with quality 0 and once with quality 1.
INSTANTIATE_TEST_SUITE_P(Qualities, FlightTest, testing::Values(0, 1));

TEST_P(FlightTest, AGearThatIsDueOnTheWayWaits)
{
    SaveManager::Instance()->Save(GameConstants::ANDROID_QUALITY_KEY, GetParam());
    FlowManager::Instance()->SetLoadingScreenTemplate(Load<LoadingScreen>("Templates/LoadingScreen/RailtotsLoadingScreen"));
    Keep({"A"});
    Open();
    const Ref<GearSpawner> gears = Tables()->SelectedBuilderMode()->GetGearSpawner();
    // Starts the timer afresh, so that the wait below is counted from a known moment.
    gears->StopAllGearTimer();
    gears->StartTimer();
    // Brings the timer close to its end, so that it runs out during the way into the game.
    Run(165);
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    EXPECT_EQ(gears->GearsSpawned(), 0);
    Run(20);
    const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode();
    // Projects a point in the middle of the board onto the screen. It has to lie within 100 pixels
    // of the centre, so the camera has really arrived.
    const Vector3 middle = layout->GetBuilderCamera()->GetCamera()->WorldToScreen(layout->Owner()->ToWorld({4, 0, 2}));
    EXPECT_NEAR(middle.x, float(Screen::Width()) / 2, 100);
    EXPECT_NEAR(middle.y, float(Screen::HEIGHT) / 2, 100);
}

TEST_P(FlightTest, TheRoomStaysInSightThereAndBack)
{
    SaveManager::Instance()->Save(GameConstants::ANDROID_QUALITY_KEY, GetParam());
    FlowManager::Instance()->SetLoadingScreenTemplate(Load<LoadingScreen>("Templates/LoadingScreen/RailtotsLoadingScreen"));
    Keep({"A"});
    Open();
    const auto isOther = [] { return !FindAll<RailtotsLoadingScreen>().empty(); };
    Touch("tap Controls/Play/Key");
    // Ends at whichever comes first. Waiting for the game alone would miss a loading screen that
    // shows up only for a moment.
    EXPECT_TRUE(RunUntil([&] { return isOther() || IsInGame(); }, 400));
    EXPECT_FALSE(isOther());
    Run(60);
    Touch("tap Return/Key");
    EXPECT_TRUE(RunUntil([&] { return isOther() || IsInMenu(); }, 600));
    EXPECT_FALSE(isOther());
}

TEST_F(MainMenuTest, TheCollectionFadesIn)
{
    Open();
    Touch("tap Controls/Collection/Key");
    // One fade has to appear, and it has to be over within 20 frames.
    EXPECT_TRUE(RunUntil([] { return FindAll<SoftChange>().size() == 1; }));
    EXPECT_TRUE(RunUntil([] { return FindAll<SoftChange>().empty(); }, 20));
}

TEST_F(MainMenuTest, ALinkFromOutsideOpensItAtAWorld)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Keep({"A"});
    // What has opened the game comes before there is a menu.
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    // The link is opened while no menu exists, so it has to be kept until there is one.
    links->OpenUri("pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE");
    Open();
    EXPECT_EQ(Tables()->SelectedItemId(), "COUNTRYSIDE_Blueprint1");

    Tables()->StartAutoScrollingSequence("A", true);
    Run(20);
    // No world has this name. The link leaves one message in the log and the tables stay where
    // they are.
    links->OpenUri("pembo://SELECT_MAIN_MENU_PACK/Moon");
    EXPECT_EQ(TakeLogged().size(), 1u);
    Run(20);
    EXPECT_EQ(Tables()->SelectedItemId(), "A");
    const auto isAtWorld = [] { return IsInMenu() && Tables()->SelectedItemId() == "COUNTRYSIDE_Blueprint1"; };
    links->OpenUri("pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE");
    EXPECT_TRUE(RunUntil(isAtWorld));

    Tables()->StartAutoScrollingSequence("A", false);
    Run(115);
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    Run(60);
    links->OpenUri("pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE");
    Run(60);
    EXPECT_TRUE(BuilderView::IsOpen()) << "a child that plays is left in peace";
    Touch("tap Return/Key");
    // The link that came during play isn't dropped: it is followed once the child is back in the
    // menu.
    EXPECT_TRUE(RunUntil(isAtWorld, 600));
}

TEST_F(MainMenuTest, ALinkWaitsForACardAndForTablesThatMove)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Keep({"A", "B"});
    Open();
    const auto open = [] { DeepLinkManager::Instance()->OpenUri("pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE"); };
    const auto isAtWorld = [] { return IsInMenu() && Tables()->SelectedItemId() == "COUNTRYSIDE_Blueprint1"; };
    // In the menu the back key brings up a card, and pressed again it closes the card.
    Touch("key BACK\nwait 1");
    ASSERT_EQ(ShownView(), "DIALOG_PROMPT");
    open();
    Touch("key BACK\nwait 1");
    EXPECT_TRUE(RunUntil(isAtWorld));

    Settle();
    Tables()->StartAutoScrollingSequence("A", false);
    // After five frames the tables are still on their way to A, so the link comes in the middle of
    // a movement.
    Run(5);
    open();
    Run(60);
    EXPECT_TRUE(RunUntil(isAtWorld));

    Settle();
    Tables()->StartAutoScrollingSequence("A", true);
    Run(20);
    // The finger stays down while the link arrives and is lifted half a second later. Only then
    // are the tables free to move.
    Touch("down 0 640 450\nwait 0.2");
    open();
    Touch("wait 0.5\nup 0");
    EXPECT_TRUE(RunUntil(isAtWorld)) << "a finger has rested on the tables";
}

// The menu has the layout on a table then, where all of it stands elsewhere.
TEST_F(MainMenuTest, ALayoutKeepsItsToysWhenACardComesUpOnTheWayHome)
{
    Keep({"A"});
    Open();
    // Looks the layout up by its id at each call, because a visit to the collection replaces the
    // object.
    const auto countToys = [] { return ToolProvider::GetBuilderMode("A")->FreeGridObjects().size(); };
    const std::size_t toys = countToys();
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    Run(60);
    Touch("tap Return/Key\nwait 0.5");
    // The card is triggered while the way home is under way, half a second after the key was
    // tapped.
    FlowManager::Instance()->TriggerAction("GO_TO_DIALOG_PROMPT");
    ASSERT_TRUE(RunUntil(IsInMenu, 600));
    Run(60);
    // From which the layouts come anew.
    Touch("tap Controls/Collection/Key\nwait 3\nkey BACK");
    ASSERT_TRUE(RunUntil(IsInMenu, 600));
    // Without any toys at the start, equal numbers would prove nothing.
    EXPECT_GT(toys, 0u);
    EXPECT_EQ(countToys(), toys);
}

TEST_F(MainMenuTest, KeysBehindACardRest)
{
    Keep({"A"});
    Open();
    // The place is noted before the card covers the key, so that the later tap lands exactly where
    // the key would be.
    const std::optional<Vector2> play = FindOnScreen("Controls/Play/Key");
    ASSERT_TRUE(play);
    Touch("key BACK\nwait 1");
    EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "DIALOG_PROMPT");
    // A tap beside the card closes it.
    Touch("tap " + std::to_string(int(play->x)) + " " + std::to_string(int(play->y)));
    Run(60);
    // Had the tap reached the key as well, the game would be starting by now.
    EXPECT_TRUE(IsInMenu());
}

TEST_F(MainMenuTest, ACardThatIsClosedWhileTheTablesMoveLeavesTheKeysOfTheOneThatComes)
{
    Keep({"A"});
    Open();
    Tables()->AutoScrollRight();
    Settle();
    EXPECT_TRUE(FindOnScreen("NewLayout/Panel/Key"));
    Tables()->AutoScrollLeft();
    for (const char* const action : {"GO_TO_DIALOG_PROMPT", "CLOSE"})
    {
        FlowManager::Instance()->TriggerAction(action);
        // With steps of 0.002 seconds the 200 steps add up to 0.4 seconds at most. So the card can
        // come and go while the tables are still moving.
        RunUntil([] { return !FlowManager::Instance()->IsBusy(); }, 200, 0.002f);
    }
    // Makes sure that the card really was closed during the movement, as the test would otherwise
    // miss its case.
    EXPECT_TRUE(Tables()->IsScrolling());
    Settle();
    EXPECT_TRUE(FindOnScreen("Controls/Play/Key"));
    EXPECT_FALSE(FindOnScreen("NewLayout/Panel/Key"));
}

TEST_F(MainMenuTest, WhoTapsTwiceOpensACardAndDoesntCloseIt)
{
    Open();
    const std::optional<Vector2> settings = FindOnScreen("Settings/Key");
    ASSERT_TRUE(settings);
    const std::string tap = "tap " + std::to_string(int(settings->x)) + " " + std::to_string(int(settings->y));
    // The second tap lands on the same spot a tenth of a second later, when the card is already
    // coming up.
    Touch(tap + "\nwait 0.1\n" + tap + "\nwait 1");
    EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "AGE_GATE");
    // Once the card stands, the same tap closes it, so it was the early moment that made the
    // difference.
    Touch(tap + "\nwait 1");
    EXPECT_TRUE(IsInMenu());
}

// One that was opened, and nothing was built there.
TEST_F(MainMenuTest, BeforeAnEmptyBoardOnlyThePlusIsNamed)
{
    std::set<std::string> said;
    // Collects the names of the lines as they start, so that those already over at the end are
    // counted too.
    VoiceoverManager::VoiceoverStarted().Add(m_World->Create("listener"),
                                             [&](const ManagedVoiceover& line) { said.insert(line.Resource()->Name()); });
    Keep({"a"});
    Open();
    ASSERT_TRUE(FindOnScreen("NewLayout/Panel/Key"));
    RunFor(30);
    EXPECT_TRUE(said.contains("MAIN_MENU_CHOOSE_MAP_INACTIVE_B"));
    EXPECT_FALSE(said.contains("MAIN_MENU_CHOOSE_MAP_INACTIVE")) << "no key starts trains here";
}

TEST_F(MainMenuTest, NothingIsHintedBehindACard)
{
    // The welcome line is played by the test itself, so a different current line means that the
    // menu has spoken by itself.
    const auto isHinted = [] { return VOController::CurrentVoiceOver() != "WELCOME_RANDOM"; };
    Keep({"A"});
    Open();
    VOController::PlayVoiceOver("WELCOME_RANDOM");
    Touch("key BACK\nwait 1");
    // With the card open, 1000 frames must pass without a hint. The same span without the card has
    // to bring one.
    EXPECT_FALSE(RunUntil(isHinted, 1000));
    Touch("key BACK\nwait 1");
    EXPECT_TRUE(RunUntil(isHinted, 1000));
}

TEST_F(MainMenuTest, NothingComesBetweenWhenTheCameraHasSetOff)
{
    Keep({"A"});
    Open();
    Touch("tap Controls/Play/Key");
    // Neither the back key nor the collection may interrupt a start that has begun, so the game
    // must come all the same.
    Touch("key BACK");
    Touch("tap Controls/Collection/Key");
    EXPECT_TRUE(RunUntil(IsInGame, 400));
}

TEST_F(MainMenuTest, OnTheWayToTheCollectionTheSettingsRest)
{
    Open();
    // Leaves out the moment without a view, so that the first screen after the menu is the one
    // that is judged.
    const auto isElsewhere = [] { return !ShownView().empty() && ShownView() != "MAIN_MENU"; };
    Touch("tap Controls/Collection/Key\ntap Settings/Key");
    EXPECT_TRUE(RunUntil(isElsewhere, 400));
    EXPECT_EQ(ShownView(), "COLLECTION");
}

TEST_F(MainMenuTest, ACardThatComesOnTheWayToTheCollectionIsFollowedByIt)
{
    Open();
    Touch("down 0 Controls/Collection/Key\nwait 0.1\nup 0\nwait 0.3");
    // The card takes the place of the collection, whose key was tapped just before. The wish is
    // kept and fulfilled when the card is closed.
    FlowManager::Instance()->TriggerAction("GO_TO_AGE_GATE");
    RunFor(2);
    EXPECT_EQ(ShownView(), "AGE_GATE");
    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::COLLECTION_SCENE_KEY; }));
}

TEST_F(MainMenuTest, TheKeysToTheCollectionAndToANewTableTappedAtOnceLeaveNoEmptyLayout)
{
    Open();
    // Two fingers go down together and come up together, so both keys want to leave the menu at
    // once.
    Touch("down 0 Controls/Collection/Key\ndown 1 NewLayout/Panel/Key\nwait 0.1\nup 0\nup 1");
    EXPECT_TRUE(RunUntil([] { return ShownView() == GameConstants::COLLECTION_SCENE_KEY; }, 400));
    // Waits on, as a new layout that was started late would otherwise appear unnoticed.
    RunFor(3);
    EXPECT_EQ(ShownView(), GameConstants::COLLECTION_SCENE_KEY);
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), std::vector<std::string>());
}

TEST_F(MainMenuTest, SettingsThatDontComeTakeNothingAway)
{
    Keep({"A"});
    Open();
    // With this flag set the settings don't open. The keys of the menu must not be hidden for a
    // card that never comes.
    AdvertisementState().m_IsAttemptingToShowAd = true;
    Touch("tap Settings/Key\nwait 1");
    EXPECT_TRUE(IsInMenu());
    EXPECT_TRUE(FindOnScreen("Controls/Play/Key"));
}

TEST_F(MainMenuTest, MusicRestsForAnAdvertisementNoLongerThanTheMenuIsOpen)
{
    Keep({"A"});
    // One is on its way, and doesn't come.
    AdvertisementState().m_IsAttemptingToShowAd = AdvertisementState().m_IsReporting = true;
    Open();
    EXPECT_TRUE(AudioManager::Instance()->MusicPaused());
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    // The flags haven't been reset, so it is leaving the menu that has to bring the music back.
    EXPECT_FALSE(AudioManager::Instance()->MusicPaused());
}

TEST_F(MainMenuTest, ALookAtTheOtherGamesTakesNothingAway)
{
    Keep({"A"});
    Open();
    const Ref<PemboNetworkHubButtonManager> hub = PemboNetworkHubButtonManager::Instance();
    // The events are raised directly, so the test covers how the menu answers them: its keys go
    // away with the first and return with the second.
    hub->OnPemboNetworkHubButtonTapped.Raise();
    EXPECT_FALSE(FindOnScreen("Settings/Key"));
    hub->OnPemboNetworkHubButtonFinished.Raise();
    EXPECT_TRUE(FindOnScreen("Settings/Key"));
}
}
