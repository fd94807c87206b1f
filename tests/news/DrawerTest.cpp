/*
 * Plays through the life of a drawer of games at the edge of the screen, and of a landing page
 * that contains it. The fixture writes a test's rules into the drawer's configuration, starts the
 * modules in order and waits for the configuration to be announced. A test then enables a location
 * by name, lets the world run some steps, touches keys by their paths and compares the state, the
 * parts on the screen, the telemetry, the log or the opened address. Resources are replaced before
 * the modules that use them are started, and a test with several rounds starts anew in each.
 */
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/data/Files.h"
#include "engine/render/Screen.h"
#include "news/DrawerUserActivity.h"
#include "news/catalogue/CachedDownloadRequest.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/drawer/CrossPromoItem.h"
#include "news/drawer/ResettableRepositionToResizeCam.h"
#include "persistence/saving/UserPreferences.h"
#include "tests/engine/net/TestServer.h"
#include "tests/news/HubTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollItemController.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace game
{
using eState = CrossPromoController::eState;

// The drawer on a screen called "Swing", under a test's own rules.
class DrawerTest : public HubTest
{
protected:
    // Both arguments are pasted into JSON as they are. The rules stand in front of another member,
    // so they are either empty or end with a comma, as in "AutoOpenTime": 4, while the location's
    // text closes its object and must not end with one. A location that is passed replaces the
    // default whole, so it has to name TrayHiddenUntilCount again if it needs it.
    void BeginWith(const std::string& rules, const std::string& location = R"("TrayHiddenUntilCount": 0, "AllowTrayToClose": true)")
    {
        ReplaceResource("Configs/PemboNetworkDrawer.json",
                        R"({"HideTrayIfNoContent": true, "DestroyCrossPromoOnDisable": false, "TrayScaler": 0.75, )" + rules +
                            R"("AppDetails": ["FGL", "TBK", "CKB", "RKD", "ZNQ", "BLW", "TRM"], "Locations": {"Swing": {)" + location +
                            "}}}");
        Begin();
        StartModule("PemboNetwork");
        LoadCatalogue();
        // Listening starts before the CrossPromo module does, so the first announcement can't be
        // missed by the wait below.
        CrossPromoDrawer::ConfigurationUpdated().Add(m_Flow, [this](const Ref<CrossPromoConfiguration>&) { ++m_Updates; });
        StartModule("CrossPromo");
        // A failed ASSERT leaves this helper, not the test that called it; the test goes on and
        // fails at its next steps too.
        ASSERT_TRUE(RunUntil([this] { return m_Updates > 0; }));
        Run(5);
    }
    // A picture of an earlier run, once the two others that show some have said that theirs are others.
    static bool IsOldPictureKept()
    {
        // An empty file is enough, because what counts afterwards is whether it still exists.
        const std::filesystem::path picture = *CachedDownloadRequest::ToLocalUri(URIExtensions::BuildAssetURI("earlier.png"));
        WriteFile(picture, "");
        using eClient = PemboNetworkContentProvider::eClient;
        // An empty list says that the client needs none of the pictures. With these two out of the
        // way, the result depends on the drawer: the file stays while the drawer hasn't said what
        // it shows, and goes once it has.
        for (const eClient client : {eClient::HUB, eClient::HUB_BUTTON})
            PemboNetworkContentProvider::Instance()->QueueCachedAssetsCleanup(client, {});
        return FileExists(picture);
    }
    static Ref<CrossPromoDrawer> Drawer() { return CrossPromoDrawer::Instance(); }
    static Ref<ScrollItemController> Row() { return Drawer()->Owner()->GetBelow<ScrollItemController>(true); }
    // Where the first icon stands.
    static float Place() { return Row()->ItemContainers().front()->Position().x; }
    static bool IsTrayOpen() { return Drawer()->Owner()->GetBelow<CrossPromoUI>()->IsTrayOpen(); }

    // BeginWith waits until this is above zero. A test that calls it again must set it back first,
    // or the wait ends at once on the count of the round before.
    int m_Updates = 0;
};

TEST_F(DrawerTest, OpensRunsByAndCloses)
{
    BeginWith("");
    int opened = 0, closed = 0;
    Drawer()->TrayOpened().Add(m_Flow, [&] { ++opened; });
    Drawer()->TrayClosed().Add(m_Flow, [&] { ++closed; });
    Drawer()->Enable("Swing");
    Run(10);
    EXPECT_TRUE(FindOnScreen("Tray/TopShow/Key"));
    EXPECT_TRUE(FindOnScreen("Word/Plate"));
    EXPECT_EQ(Row()->GetScrollData()->Count(), 7);
    EXPECT_TRUE(Row()->IsScrollable());
    // No finger touches the row between the two readings, so a difference means that it runs by
    // itself.
    const float before = Place();
    Run(20);
    EXPECT_NE(Place(), before);

    Tap("Tray/TopShow/Key");
    Run(10);
    // The word's plate belongs to the open tray and leaves with it.
    EXPECT_FALSE(FindOnScreen("Word/Plate"));
    Tap("Above/TopHide/Key");
    Run(10);
    Tap("Close/Top/Key");
    Run(10);
    EXPECT_EQ(Drawer()->CurrentState(), eState::HIDE_WITH_TRAY_BUTTON);
    // Enabling opens the tray once and the key above it a second time. The tray's own key and the
    // close key account for the two closings.
    EXPECT_EQ(opened, 2);
    EXPECT_EQ(closed, 2);
    // Closing leaves a key for opening again; disabling takes that key away as well.
    Drawer()->Disable();
    Run(10);
    EXPECT_FALSE(FindOnScreen("Above/TopHide/Key"));
}

TEST_F(DrawerTest, OnlyTheTimeCountsInWhichItIsOpen)
{
    BeginWith("");
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    Drawer()->Enable("Swing");
    // Of 150 steps the drawer is enabled for the first 50. A clock that ran on after Disable would
    // report about three times the two seconds expected below.
    Run(50);
    Drawer()->Disable();
    Run(100);
    DrawerUserActivity::ClosePNLandingPage();
    EXPECT_THAT(telemetry->Text(), HasSubstr(" duration=2 "));
}

TEST_F(DrawerTest, IsNotSeenWhereNobodyHasAskedForIt)
{
    BeginWith("");
    // The keys for both edges are looked for, since a drawer that nobody has enabled may show
    // neither set.
    for (const char* const part : {"Tray/Body", "Above/TopHide/Key", "Below/BottomHide/Key", "Tray/TopShow/Key", "Tray/BottomShow/Key"})
        EXPECT_FALSE(FindOnScreen(part)) << part;
}

TEST_F(DrawerTest, RunsByOnEveryShapeOfScreen)
{
    // From an almost square 1.33 over 1.78 to a long 2.16: the same seven icons have to overflow
    // the row on the widest one too, or it would have nothing to run.
    for (const float shape : {4 / 3.0f, 16 / 9.0f, 2.16f})
    {
        SCOPED_TRACE(shape);
        // Without this the second round would take the first round's announcement for its own.
        m_Updates = 0;
        StartAnew();
        GoOnline();
        // The shape is set before the drawer is started, so that it is laid out for this screen
        // from the beginning.
        Screen::SetShape(shape);
        BeginWith("");
        Drawer()->Enable("Swing");
        Run(10);
        const float before = Place();
        Run(10);
        EXPECT_NE(Place(), before);
    }
}

TEST_F(DrawerTest, AFingerPullsTheRowAndStopsIt)
{
    BeginWith("");
    Drawer()->Enable("Swing");
    Run(10);
    const auto place = FindOnScreen("Tray/Body");
    ASSERT_TRUE(place);
    const std::string y = std::to_string(place->y);
    // The finger goes down at the tray's own height and stays there. While it rests, the row has
    // to stand still exactly, not just slow down.
    Touch("down 1 700 " + y);
    const float before = Place();
    Run(10);
    EXPECT_EQ(Place(), before);
    // The resting finger is lifted before the drag begins, so the pull is a touch of its own.
    Touch("up 1");
    Touch("drag 700 " + y + " to 560 " + y + " in 0.3");
    // The finger travels 140 to the left. Asking for a little more than a third of that leaves
    // room for what the row does by itself in the meantime.
    EXPECT_LT(Place(), before - 50);
    EXPECT_EQ(ShownView(), ROOM) << "a pull is no tap";
}

TEST_F(DrawerTest, AGameLeadsThroughTheGateToTheStore)
{
    BeginWith(R"("ShowAgeGate": true, )");
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    Drawer()->Enable("Swing");
    Run(10);
    std::vector<std::string> tapped;
    Drawer()->OnCrossPromoControllerCloseAction().Add(m_Flow, [&](const std::vector<std::string>& apps) { tapped = apps; });
    // Index 3 is the fourth icon, which the telemetry below reports as position 4, counted from
    // one. The path is built from the name of the item's grandparent, because the icons share the
    // name "Item".
    const auto tap = [this] { Tap(Drawer()->Owner()->GetAllBelow<CrossPromoItem>().at(3)->Owner()->Parent()->Name() + "/Item"); };
    tap();
    AnswerGate();
    EXPECT_THAT(TakeOpened(), HasSubstr("&utm_campaign=PN_RTK_TROW_P00_Ico_Dra_Swing&utm_medium=Ico&utm_source=Drawer"));
    EXPECT_THAT(telemetry->Text(), HasSubstr("app_position=4 "));
    // Once is enough here.
    tap();
    EXPECT_THAT(TakeOpened(), HasSubstr("https://store"));
    Drawer()->Disable();
    // The list arrives with Disable and holds one entry for each tap, so the same game tapped
    // twice makes two.
    EXPECT_EQ(tapped.size(), 2u);
    EXPECT_FALSE(Drawer()->SuppressExitGate());
}

TEST_F(DrawerTest, TheChildIsAskedFirstAndThenTheGateOfAGameThatIsSold)
{
    // Both games ask the child, but only FGL has a key for the store. That difference decides what
    // follows the same answer.
    ReplaceResource("Configs/PemboNetworkCreatives.json", R"({"Creatives": {
        "FGL": {"StoreKey": "frog", "CheckUserInterest": true, "IconURI": [{"URI": "FGL_Icon_A_256x256.png"}]},
        "TBK": {"CheckUserInterest": true, "IconURI": [{"URI": "TBK_Icon_A_256x256.png"}]}}})");
    BeginWith(R"("ShowAgeGate": true, )");
    Drawer()->Enable("Swing");
    Run(10);
    // The number is the icon's place in the row, 0 for FGL and 1 for TBK. The wait for the
    // question to go and the Settle after it let the next view arrive before the caller looks at
    // it.
    const auto answer = [this](std::size_t game)
    {
        Tap(Drawer()->Owner()->GetAllBelow<CrossPromoItem>().at(game)->Owner()->Parent()->Name() + "/Item");
        ASSERT_EQ(ShownView(), "USER_INTEREST");
        Tap("Buttons/No");
        ASSERT_TRUE(RunUntil([] { return ShownView() != "USER_INTEREST"; }));
        Settle();
    };
    // TBK has no store key, so the answer leads straight back to the room and no gate comes up.
    answer(1);
    EXPECT_EQ(ShownView(), ROOM);
    // The same answer for FGL goes on to the gate, and behind it to the store page with the key
    // "frog".
    answer(0);
    AnswerGate();
    EXPECT_THAT(TakeOpened(), HasSubstr("id=frog"));
}

TEST_F(DrawerTest, GoesWithTheInternetAndComesBackClosed)
{
    BeginWith(R"("AutoOpenTime": 4, )");
    Drawer()->Enable("Swing");
    Run(10);
    GoOnline(false);
    Run(10);
    // Without internet even the key for opening goes, unlike after an ordinary closing.
    EXPECT_EQ(Drawer()->CurrentState(), eState::HIDE_WITHOUT_TRAY_BUTTON);
    EXPECT_FALSE(FindOnScreen("Above/TopHide/Key"));
    GoOnline();
    // The drawer was open when the connection went, yet it returns closed with its key and begins
    // to count its four seconds.
    EXPECT_TRUE(RunUntil([] { return Drawer()->CurrentState() == eState::HIDE_WITH_TRAY_BUTTON; }));
    Run(10);
    EXPECT_TRUE(FindOnScreen("Above/TopHide/Key"));
    // Together with the ten steps above this makes sixty in which it must stay closed; the last
    // wait gives it thirty more to open.
    Run(50);
    EXPECT_EQ(Drawer()->CurrentState(), eState::HIDE_WITH_TRAY_BUTTON);
    EXPECT_TRUE(RunUntil(&DrawerTest::IsTrayOpen, 30)) << "by itself, after four seconds";
}

TEST_F(DrawerTest, StaysHiddenForTheFirstStartsIfItsOwnerWantsItSo)
{
    // One second of AutoOpenTime is long over within forty steps, so it is the count of starts
    // that holds the tray back here.
    BeginWith(R"("AutoOpenTime": 1, )", R"("TrayHiddenUntilCount": 2)");
    Drawer()->Enable("Swing");
    // Losing and regaining the internet brings a closed drawer back elsewhere. While it is still
    // hidden by its count, that must not bring in even the key.
    for (const bool isOnline : {true, false, true})
    {
        GoOnline(isOnline);
        Run(40);
        EXPECT_FALSE(IsTrayOpen());
        EXPECT_FALSE(FindOnScreen("Above/TopHide/Key"));
    }
}

TEST_F(DrawerTest, WhoeverStartsOfflineSeesTheGamesWithTheInternet)
{
    StartAnew();
    // The connection is cut before Begin, so no module has had a chance to load anything.
    GoOnline(false);
    Begin();
    for (const char* const module : {"PemboNetwork", "PemboNetworkHub", "PemboNetworkCrossPromotion", "CrossPromo"})
        StartModule(module);
    Run(60);
    const Ref<CrossPromoController> drawer = Drawer()->Owner()->GetBelow<CrossPromoController>(true);
    EXPECT_FALSE(drawer->TrayHasContent());
    EXPECT_TRUE(IsOldPictureKept()) << "nobody knows yet what the drawer will show";
    GoOnline();
    EXPECT_TRUE(RunUntil([&] { return drawer->TrayHasContent(); }));
    // The button's manager may be used once it is initialized, which needs the internet as well;
    // hence the wait before Instance.
    ASSERT_TRUE(RunUntil([] { return PemboNetworkHubButtonManager::Initialized(); }));
    PemboNetworkHubButtonManager::Instance()->ShowHubButton("MainMenu", {});
    EXPECT_TRUE(RunUntil([] { return PemboNetworkHubButtonManager::Instance()->IsPemboNetworkHubButtonVisible(); }));
}

TEST_F(DrawerTest, OneWithoutGamesKeepsNoPictures)
{
    // With -1 the drawer shows no game at all. It still has to say so, since silence would keep
    // old pictures forever, as in the offline start above.
    BeginWith(R"("MaxNbIconToShow": -1, )");
    EXPECT_FALSE(IsOldPictureKept());
}

TEST_F(DrawerTest, OldPicturesGoAlsoWhenOnlyTheDrawerIsSwitchedOn)
{
    // The hub is switched off, and the test doesn't speak for it as IsOldPictureKept does. The
    // modules have to report by themselves that they need nothing, or the file would stay.
    ReplaceResource("Configs/PemboNetworkHub.json", R"({"Enabled": false})");
    Begin();
    StartModule("PemboNetwork");
    const std::filesystem::path picture = *CachedDownloadRequest::ToLocalUri(URIExtensions::BuildAssetURI("earlier.png"));
    // The file is written before the three modules that report their pictures start; written
    // later, it might miss the cleaning.
    WriteFile(picture, "");
    for (const char* const module : {"PemboNetworkHub", "PemboNetworkCrossPromotion", "CrossPromo"})
        StartModule(module);
    EXPECT_TRUE(RunUntil([&] { return !FileExists(picture); }));
}

TEST_F(DrawerTest, AnIconThatComesLaterIsShownThen)
{
    // FGL is the one game with a picture, so one failed download leaves the whole drawer empty.
    ReplaceResource("Configs/PemboNetworkCreatives.json", R"({"Creatives": {"FGL": {"IconURI": [{"URI": "late.png"}]}}})");
    bool isThere = false;
    // The flag is captured by reference, so setting it below turns the 404 into a picture without
    // a new handler.
    Http::AnswerWith([&](const sHttpRequest&)
                     { return isThere ? sHttpAnswer{.m_Status = 200, .m_Body = SmallPicture()} : sHttpAnswer{.m_Status = 404}; });
    BeginWith("");
    Drawer()->Enable("Swing");
    Run(10);
    EXPECT_FALSE(IsTrayOpen());
    // HideTrayIfNoContent hides the key too, so nobody can open an empty tray.
    EXPECT_FALSE(FindOnScreen("Above/TopHide/Key"));
    isThere = true;
    // The return of the internet is what makes the drawer ask again for the picture it couldn't
    // get.
    GoOnline(false);
    Run(30);
    GoOnline();
    Run(40);
    Tap("Above/TopHide/Key");
    Run(10);
    EXPECT_TRUE(IsTrayOpen());
    // One and not seven: the other names in AppDetails have no entry among the creatives.
    EXPECT_EQ(Row()->GetScrollData()->Count(), 1);
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    Tap(Drawer()->Owner()->GetBelow<CrossPromoItem>()->Owner()->Parent()->Name() + "/Item");
    EXPECT_THAT(telemetry->Text(), HasSubstr("app_name=FGL ")) << "whatever its picture is called";
}

TEST_F(DrawerTest, HangsOnTheUpperEdgeToo)
{
    BeginWith("", R"("TrayHiddenUntilCount": 0, "AllowTrayToClose": false, "TrayOrientation": "TOP")");
    Drawer()->Enable("Swing");
    Run(10);
    const auto key = FindOnScreen("Tray/BottomShow/Key");
    ASSERT_TRUE(key);
    // A y above 360 puts the key in the upper part of the screen.
    EXPECT_GT(key->y, 360);
    // The key is shown although closing isn't allowed, so a tap on it has to be without effect.
    Tap("Tray/BottomShow/Key");
    Run(10);
    EXPECT_TRUE(IsTrayOpen()) << "it may not be closed here";
    EXPECT_FALSE(FindOnScreen("Close/Bottom/Key"));
}

TEST_F(DrawerTest, ScreensThatForgetOrDontExistAreReported)
{
    BeginWith("");
    Drawer()->Enable("Attic");
    // ElementsAre allows exactly one line, so starting up and the unknown name may log nothing
    // else.
    EXPECT_THAT(TakeLogged(), testing::ElementsAre(HasSubstr("'Attic' was triggered to be Enabled but that location was not found")));
    // The failed name must not count as enabled: this call is silent, and the one after it is the
    // repetition that gets reported.
    Drawer()->Enable("Swing");
    Drawer()->Enable("Swing");
    EXPECT_THAT(TakeLogged(), testing::ElementsAre(HasSubstr("'Swing' has already been Enabled")));
}

TEST_F(DrawerTest, CountsLaunchesAndBeginsAgainBeforeTheLargestNumber)
{
    const int largest = std::numeric_limits<int>::max();
    // The count is back at 0 one step before the largest int: largest - 2 becomes largest - 1, and
    // largest - 1 becomes 0. A stored largest value also gives 0, where adding one would overflow.
    for (const auto& [before, after] :
         {std::pair(0, 1), std::pair(largest - 2, largest - 1), std::pair(largest - 1, 0), std::pair(largest, 0)})
    {
        SaveManager::Instance()->Save("Swings", before);
        CrossPromoDrawer::IncrementAndSaveCounter("Swings");
        // The default of -1 tells a counter that was saved as 0 from one that wasn't saved.
        EXPECT_EQ(SaveManager::Instance()->Load("Swings", -1), after) << before;
    }
}

// The page around it

class LandingPageTest : public DrawerTest
{
protected:
    // Here the rules are the last member of the object, so unlike in BeginWith they must not end
    // with a comma. The page is reached by the flow's action, and nothing waits for the
    // configuration.
    void BeginPage(const std::string& rules)
    {
        ReplaceResource("Configs/PemboNetworkDrawer.json",
                        R"({"HideTrayIfNoContent": true, "DestroyCrossPromoOnDisable": false, "AppDetails": ["FGL", "TBK"], )" + rules +
                            "}");
        Begin();
        StartModule("PemboNetwork");
        LoadCatalogue();
        StartModule("CrossPromo");
        m_Flow->TriggerAction("GO_TO_LANDING_PAGE");
        Settle();
    }
};

TEST_F(LandingPageTest, HasTheDrawerAndAKeyThatLeadsOn)
{
    BeginPage(R"("Locations": {"LandingPage": {"TrayHiddenUntilCount": 0, "AllowTrayToClose": true}})");
    ASSERT_EQ(ShownView(), "LANDING_PAGE");
    // It answers when the page is there already.
    EXPECT_TRUE(RunUntil(&DrawerTest::IsTrayOpen));
    Run(20);
    std::vector<Ref<SceneObject>> crosses;
    FindChildrenByName(Drawer()->Owner(), crosses, "Close");
    ASSERT_EQ(crosses.size(), 1u);
    EXPECT_TRUE(crosses[0]->IsActive());
    // Leaving by this key has to close the tray and disable the drawer, though the page itself had
    // enabled it.
    Tap("LandingPage/Play");
    EXPECT_FALSE(crosses[0]->IsActive()) << "its tip would be seen for the rest of the day";
    EXPECT_EQ(ShownView(), ROOM);
    EXPECT_FALSE(IsTrayOpen());
    EXPECT_FALSE(Drawer()->IsActive());
}

TEST_F(LandingPageTest, IsSkippedUntilItsTime)
{
    // The first rule skips the page for everybody, the second until the second session, which a
    // fresh start hasn't reached.
    for (const char* const rules : {R"("SkipLandingPage": true)", R"("Locations": {"LandingPage": {"SkipUntilSessionCount": 2}})"})
    {
        StartAnew();
        GoOnline();
        BeginPage(rules);
        EXPECT_TRUE(RunUntil([] { return ShownView() == ROOM; })) << rules;
    }
}

TEST_F(LandingPageTest, AsPackagedNobodySeesIt)
{
    Begin();
    // Nine launches are saved before the modules start, so that a player being new is not what
    // keeps the page away.
    SaveManager::Instance()->Save(CrossPromoDrawer::LAUNCH_COUNT_KEY, 9);
    for (const char* const module : {"PemboNetwork", "CrossPromo"})
        StartModule(module);
    Run(40);
    m_Flow->TriggerAction("GO_TO_LANDING_PAGE");
    Run(40);
    EXPECT_EQ(ShownView(), ROOM);
}

TEST_F(LandingPageTest, IsSkippedWhenParentsWantNoNewsOfOtherGames)
{
    BeginPage(R"("Locations": {"LandingPage": {"TrayHiddenUntilCount": 0}})");
    // The page is seen and left once, which shows that the preference, and not the rules, makes
    // the second visit skip it.
    Tap("LandingPage/Play");
    UserPreferences::SetAdvertisementsEnabled(false);
    m_Flow->TriggerAction("GO_TO_LANDING_PAGE");
    Run(40);
    EXPECT_EQ(ShownView(), ROOM);
    EXPECT_FALSE(IsTrayOpen());
}

TEST_F(LandingPageTest, ABadServerCostsNothing)
{
    // Each entry spoils the answer at another stage: none at all, a body shorter than its
    // announced length, a page that isn't JSON, and JSON of the usual form that would disable the
    // drawer.
    const std::pair<const char*, std::function<void(TestCaller&)>> servers[] = {
        {"never answers", [](TestCaller& caller) { caller.WaitForEnd(); }},
        {"cuts off",
         [](TestCaller& caller) { caller.ReadRequest(), caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 999\r\n\r\n{\"query\""); }},
        {"wants a login", [](TestCaller& caller) { caller.ReadRequest(), caller.Send(AnswerWith("<html>Log in to this network</html>")); }},
        {"lies",
         [](TestCaller& caller)
         {
             caller.ReadRequest();
             caller.Send(AnswerWith(R"({"query": {"s": ["PemboNetworkDrawer"]}, "PemboNetworkDrawer": "{\"Enabled\":false}\u0000bm8="})"));
         }},
    };
    for (const auto& [kind, serve] : servers)
    {
        SCOPED_TRACE(kind);
        StartAnew();
        GoOnline();
        // The count is declared before the server, so it is destroyed after it and the handler
        // can't touch a dead variable. It is atomic because the server may count while the test is
        // running.
        std::atomic<int> calls = 0;
        const TestServer server([&calls, serve](TestCaller& caller) { ++calls, serve(caller); });
        m_DataServer = server.Address();
        BeginPage(R"("Locations": {"LandingPage": {"TrayHiddenUntilCount": 0}})");
        for (const char* const module : {"PemboNetworkHub", "PemboNetworkCrossPromotion"})
            StartModule(module);
        // Each step also sleeps a millisecond, which gives the server at least 240 ms of real time
        // to be asked and to answer.
        for (int i = 0; i < 240; ++i, Run(1))
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Without a call the checks below would pass and say nothing about the server.
        EXPECT_GT(calls, 0);
        ASSERT_EQ(ShownView(), "LANDING_PAGE");
        EXPECT_FALSE(IsTrayOpen());
        PemboNetworkHubButtonManager::Instance()->ShowHubButton("MainMenu", {});
        Run(100);
        EXPECT_FALSE(PemboNetworkHubButtonManager::Instance()->IsPemboNetworkHubButtonVisible());
        Tap("LandingPage/Play");
        EXPECT_EQ(ShownView(), ROOM);
        TakeLogged();
    }
}

TEST_F(DrawerTest, WhoHasClosedItHasItsWholeTimeOfPeace)
{
    BeginWith(R"("AutoOpenTime": 4, )");
    Drawer()->Enable("Swing");
    Run(10);
    GoOnline(false);
    Run(10);
    GoOnline();
    EXPECT_TRUE(RunUntil([] { return Drawer()->CurrentState() == eState::HIDE_WITH_TRAY_BUTTON; }));
    Run(60);
    Tap("Above/TopHide/Key");
    EXPECT_TRUE(RunUntil(&DrawerTest::IsTrayOpen, 30));
    Run(10);
    Tap("Close/Top/Key");
    // Sixty steps had gone by before the tap. If the old four seconds were still being counted,
    // they would run out in these fifty; the time has to begin again with the closing.
    Run(50);
    EXPECT_EQ(Drawer()->CurrentState(), eState::HIDE_WITH_TRAY_BUTTON);
}
}
