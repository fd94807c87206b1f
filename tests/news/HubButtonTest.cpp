/*
 * Follows a button in the main menu that leads to a card with all the games. The fixture starts
 * the hub, counts the button's events, asks for the button and waits until it is visible. The
 * first tests open the card and leave it in different ways, and their common rule is that one tap
 * is reported once as tapped and once as finished, after which touches work again. The others look
 * at when the button may be seen, where it stands, and how its animations and pictures take turns.
 */
#include "audio/AudioManager.h"
#include "core/touch/TouchManager.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Marketing.h"
#include "news/PemboNetworkService.h"
#include "news/button/effects/PemboNetworkHubButtonUIEffect.h"
#include "news/hub/HubTrigger.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "persistence/saving/UserPreferences.h"
#include "tests/news/HubTest.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace game
{
class HubButtonTest : public HubTest
{
protected:
    void BeginWithButton()
    {
        BeginHub();
        // Several tests call this once per round, so the counts must start from zero or the next
        // wait for a finish would end at once.
        m_Tapped = m_Finished = m_Changes = 0;
        Manager()->OnPemboNetworkHubButtonTapped.Add(m_Flow, [this] { ++m_Tapped; });
        Manager()->OnPemboNetworkHubButtonFinished.Add(m_Flow, [this] { ++m_Finished; });
        // The comparison adds 1 for a switched icon and 0 for any other status.
        Manager()->OnPemboNetworkHubButtonStatusChanged.Add(m_Flow, [this](ePemboNetworkHubButtonStatus status)
                                                            { m_Changes += status == ePemboNetworkHubButtonStatus::SWITCH_ICON; });
        Manager()->ShowHubButton("MainMenu", {});
        ASSERT_TRUE(RunUntil([] { return Manager()->IsPemboNetworkHubButtonVisible(); }));
    }
    static Ref<PemboNetworkHubButtonManager> Manager() { return PemboNetworkHubButtonManager::Instance(); }
    // Checks the end of a single tap since BeginWithButton. It waits up to 1200 steps for the
    // first finish and runs 20 more, because a second one would come late and be missed otherwise.
    // It asks for one tap as well, so it also fails if a repeated or refused tap is counted
    // wrongly.
    void ExpectFinishedOnce()
    {
        EXPECT_TRUE(RunUntil([this] { return m_Finished > 0; }, 1200));
        Run(20);
        EXPECT_EQ(m_Tapped, 1);
        EXPECT_EQ(m_Finished, 1);
        EXPECT_TRUE(TouchManager::IsHandlingTouches());
    }

    int m_Tapped = 0, m_Finished = 0;
    // Of its picture.
    int m_Changes = 0;
};

TEST_F(HubButtonTest, LeadsToAllTheGamesAndComesBack)
{
    BeginWithButton();
    // The last card came by itself.
    HubTrigger() = eHubTrigger::AUTOMATIC;
    Tap("Turning/Icon");
    ASSERT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
    // The trigger said AUTOMATIC just before the tap. The zero shows that the tap doesn't pass for
    // a card that came by itself.
    EXPECT_EQ(PemboNetworkService::User()->UserTelemetry().TotalAdsSeen, 0) << "a player who opens one isn't counted";
    // An open card isn't the end of the tap; the finish comes when the card has gone.
    EXPECT_EQ(m_Finished, 0);
    Run(20);
    Tap("Icons/Icon(Clone)");
    AnswerGate();
    EXPECT_THAT(TakeOpened(),
                HasSubstr("id=com.pembo.froggalosh&utm_campaign=PN_RTK_TROW_P00_Ico_But_HubButton&utm_medium=Ico&utm_source=Hub"));
    // The way to the store leaves the card open, so it still has to be closed by hand.
    Tap("Card/Close");
    ExpectFinishedOnce();
    // The button itself returns without being asked for again.
    EXPECT_TRUE(RunUntil([] { return Manager()->IsPemboNetworkHubButtonVisible(); }));
}

TEST_F(HubButtonTest, EveryWayOutOfTheCardGivesTouchesAndMusicBack)
{
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"the close key", [this] { Tap("Card/Close"); }},
        {"the back key", [this] { Touch("key BACK"); }},
        {"no internet any more", [this] { GoOnline(false); }},
        {"the player leaves", [this] { m_World->SetPaused(true), m_World->SetPaused(false); }},
        {"no internet while a grown-up is asked for",
         [this]
         {
             // The gate now lies over the card, so losing the internet has to clear away both and
             // end in the room.
             Tap("Icons/Icon(Clone)");
             ASSERT_EQ(ShownView(), "AGE_GATE");
             GoOnline(false);
             Settle();
         }},
    };
    // Every way gets a new world, since a card left behind by one would spoil the next.
    for (const auto& [way, leave] : ways)
    {
        SCOPED_TRACE(way);
        StartAnew();
        GoOnline();
        BeginWithButton();
        const Ref<AudioManager> sounds = AudioManager::Instance();
        sounds->PlayMusic("RT_Main_Menu", false, 1);
        Run(2);
        // Checked first, because the silence under the card means something only if there was
        // music before.
        ASSERT_TRUE(sounds->IsPlayingMusic());
        Tap("Turning/Icon");
        ASSERT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
        EXPECT_FALSE(sounds->IsPlayingMusic());
        Run(20);
        // Each way runs with the card fully open. The tap must then finish once, whichever way was
        // taken, and the music that the card had stopped must play again.
        leave();
        ExpectFinishedOnce();
        EXPECT_TRUE(sounds->IsPlayingMusic());
        EXPECT_EQ(ShownView(), ROOM);
    }
}

TEST_F(HubButtonTest, EveryTapIsFinishedOnce)
{
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"the internet has gone unnoticed",
         []
         {
             // The connection is set directly and not through GoOnline, and the button is opened
             // in the same step, before anything can react by hiding it.
             Network::SetConnection(eNetwork::NONE);
             Manager()->OpenPemboNetworkHub();
         }},
        {"the card can't be had",
         []
         {
             // The cached card goes first, then a campaign without apps takes the place of the old
             // one. With just one of the two, a card might still be found.
             PemboNetworkHubAdService::Instance()->ClearHubButtonAdCache();
             PemboNetworkHubAdService::Instance()->Configuration()->LoadFromJsonString(
                 R"({"Campaigns": {"None": {"Apps": [], "Locations": ["HubButton"]}}})");
             Manager()->OpenPemboNetworkHub();
         }},
        {"nobody passes the gate before it",
         [this]
         {
             // The gate is switched on while the button is already visible, so the rule has to be
             // read at the tap. The back key then leaves the gate without an answer.
             Manager()->Configuration()->LoadFromJsonString(
                 R"({"UseButtonAgeGate": true, "Apps": ["FGL"], "Locations": {"MainMenu": {"EnabledForPaidUser": true}}})");
             Tap("Turning/Icon");
             ASSERT_EQ(ShownView(), "MORE_APPS_BUTTON_VERIFICATION");
             m_Flow->OnAndroidBackButton();
         }},
        {"the card may not come",
         []
         {
             AdvertisementHelper::CanShowAdvertisements() = [] { return false; };
             Manager()->OpenPemboNetworkHub();
         }},
        {"tapped twice",
         [this]
         {
             // No step runs between the two calls, so the second meets a tap that is still waiting
             // for its card. It must be ignored, as ExpectFinishedOnce allows one tap and one
             // finish.
             Manager()->OpenPemboNetworkHub();
             Manager()->OpenPemboNetworkHub();
             ASSERT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
             Run(5);
             m_Flow->OnAndroidBackButton();
         }},
    };
    for (const auto& [way, tap] : ways)
    {
        SCOPED_TRACE(way);
        StartAnew();
        GoOnline();
        BeginWithButton();
        // In most of these ways no card comes up at all, yet the tap has to be counted and
        // finished like any other, or whoever waits for the end would wait forever.
        tap();
        ExpectFinishedOnce();
        TakeLogged();
    }
}

TEST_F(HubButtonTest, TheCardHasRoomForManyGames)
{
    // The same game is listed nine times; repetitions are kept, so nine icons are expected below.
    ReplaceResource("Configs/PemboNetworkHubCampaign.json", R"({"Campaigns": {"All": {"Locations": ["HubButton"], "Apps":
        ["FGL", "FGL", "FGL", "FGL", "FGL", "FGL", "FGL", "FGL", "FGL"]}}})");
    BeginWithButton();
    Tap("Turning/Icon");
    ASSERT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
    Run(20);
    const Ref<SceneObject> icons = m_World->Find("Icons");
    ASSERT_EQ(icons->ChildCount(), 9u);
    // Child 8 is the last of the nine. Its corner has to lie higher than the same corner of the
    // area around the icons, so that the last row doesn't hang out at the bottom.
    const float lowest = icons->Child(8)->Get<RectTransform>()->WorldCorners().front().y;
    EXPECT_GT(lowest, icons->Parent()->Get<RectTransform>()->WorldCorners().front().y);
}

TEST_F(HubButtonTest, MayAskForAGrownUpFirst)
{
    BeginWithButton();
    Manager()->Configuration()->LoadFromJsonString(
        R"({"UseButtonAgeGate": true, "Apps": ["FGL"], "Locations": {"MainMenu": {"EnabledForPaidUser": true}}})");
    Tap("Turning/Icon");
    ASSERT_EQ(ShownView(), "MORE_APPS_BUTTON_VERIFICATION");
    // The result is raised on the gate directly, in place of solving it.
    m_Flow->CurrentView()->Owner()->Get<AgeGate>()->ResultReceived.Raise(AgeGate::eResult::SUCCESS);
    ASSERT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
    // Passing the gate is a step on the way and not the end; the finish still waits for the card.
    EXPECT_EQ(m_Finished, 0);
    Run(10);
    Tap("Card/Close");
    ExpectFinishedOnce();
}

TEST_F(HubButtonTest, ATapIsOverWhenItsScreenGoes)
{
    // This gives the hub a second place to look for a card, and the request for it occupies the
    // hub when the button is tapped.
    ReplaceResource(
        "Configs/PemboNetworkHub.json",
        R"({"Enabled": true, "Locations": [{"Location": "Swing", "Type": "Interstitial", "Enabled": true, "PaidFrequency": 1}]})");
    BeginWithButton();
    // Nobody has one for there, but that takes its time, and the button's card comes after it.
    AdvertisementHelper::PreloadAdvertisement("Swing", true);
    Run(2);
    Manager()->OpenPemboNetworkHub();
    Run(5);
    // The tap is still waiting behind the other request, which is the state this test needs.
    EXPECT_EQ(m_Finished, 0);
    // Taking the button away has to finish the waiting tap, although its card was never shown.
    Manager()->RemovePemboNetworkHubButton(true);
    ExpectFinishedOnce();
    // The next one works again.
    Manager()->ShowHubButton("MainMenu", {});
    ASSERT_TRUE(RunUntil([] { return Manager()->IsPemboNetworkHubButtonVisible(); }, 400));
    Manager()->OpenPemboNetworkHub();
    EXPECT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
}

TEST_F(HubButtonTest, StaysAwayWithoutInternetAndWhereNobodyWantsIt)
{
    BeginWithButton();
    GoOnline(false);
    Run(30);
    EXPECT_FALSE(Manager()->IsPemboNetworkHubButtonVisible());
    GoOnline();
    EXPECT_TRUE(RunUntil([] { return Manager()->IsPemboNetworkHubButtonVisible(); }));
    // Asking again doesn't make it blink.
    Manager()->ShowHubButton("MainMenu", {});
    // It is looked at after every single step, since a blink could be over before a check at the
    // end.
    for (int i = 0; i < 20; ++i, Run(1))
        EXPECT_TRUE(Manager()->IsPemboNetworkHubButtonVisible());
    Manager()->RemovePemboNetworkHubButton(true);
    // Above, the button was hidden by the missing internet and came back with it. Once it has been
    // removed, the same change of connection must not bring it back.
    GoOnline(false);
    GoOnline();
    Run(60);
    EXPECT_FALSE(Manager()->IsPemboNetworkHubButtonVisible());
    Manager()->ShowHubButton("Attic", {});
    Run(60);
    EXPECT_FALSE(Manager()->IsPemboNetworkHubButtonVisible()) << "no such place";
}

// It comes a moment after it was asked for, and the child may have gone on by then.
TEST_F(HubButtonTest, StaysAwayWhenItIsSentAwayBeforeItHasCome)
{
    BeginHub();
    // The menu is replaced by a bare view, so that nothing in it asks for the button or hides it
    // besides this test.
    ReplaceResource("Scenes/MainMenu.scene", R"({ "children": [{ "name": "MainMenu", "components": [{ "type": "View" }] }] })");
    Instantiate(Load<SceneObject>("Templates/Initialization/Marketing"));
    m_Flow->Launch("XML/Flow", GameConstants::MAIN_MENU_SCENE_KEY);
    WaitForView(GameConstants::MAIN_MENU_SCENE_KEY);
    const auto isThere = [] { return Manager()->IsPemboNetworkHubButtonVisible(); };
    Marketing::ShowHubButton(GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION);
    // No step runs between asking and hiding, so the button can't have come yet and the request
    // itself has to be withdrawn.
    Marketing::HideHubButton();
    EXPECT_FALSE(RunUntil(isThere, 60));
    Marketing::ShowHubButton(GameConstants::HUB_BUTTON_MAIN_MENU_LOCATION);
    // It comes within the same sixty steps, which proves that the wait above was long enough to
    // see an unwanted one.
    EXPECT_TRUE(RunUntil(isThere, 60));
}

// On the way back from the settings the menu asks for it again.
TEST_F(HubButtonTest, GoesWhenParentsSwitchItOffAndComesBack)
{
    BeginWithButton();
    for (const bool isOn : {false, true})
    {
        UserPreferences::SetAdvertisementsEnabled(isOn);
        // With the preference off, asking for the button has to take the visible one away; with it
        // on, the same call brings it back.
        Manager()->ShowHubButton("MainMenu", {});
        EXPECT_TRUE(RunUntil([&] { return Manager()->IsPemboNetworkHubButtonVisible() == isOn; }, 40)) << isOn;
    }
}

TEST_F(HubButtonTest, ItsKindsTakeTurns)
{
    BeginWithButton();
    std::string kinds;
    for (int i = 0; i < 4; ++i)
    {
        // Five letters are enough to tell the kinds apart: Blurb_Wave gives "Blurb" and Icon_Shine
        // gives "Icon_". Four rounds show the change in both directions twice.
        kinds += Manager()->CurrentButtonAnimationName().substr(0, 5) + " ";
        Manager()->RemovePemboNetworkHubButton(true);
        Manager()->ShowHubButton("MainMenu", {});
        ASSERT_TRUE(RunUntil([] { return Manager()->IsPemboNetworkHubButtonVisible(); }));
    }
    EXPECT_EQ(kinds, "Blurb Icon_ Blurb Icon_ ");
}

TEST_F(HubButtonTest, ItsOwnerMayMoveItInwards)
{
    std::vector<Vector3> places;
    for (const char* const offset : {"0,0", "10,50"})
    {
        StartAnew();
        GoOnline();
        ReplaceResource("Configs/PemboNetworkHubButton.json",
                        R"({"Apps": ["FGL"], "Locations": {"MainMenu": {"EnabledForPaidUser": true, "ButtonOffsetPercentage": ")" +
                            std::string(offset) + "\"}}}");
        BeginWithButton();
        places.push_back(Manager()->Owner()->GetBelow<PemboNetworkHubButtonUI>()->Owner()->Position());
    }
    // The offset is a percentage of the way to zero: with "10,50" an x of 300 becomes 270 and a y
    // of 200 becomes 100. The first round, without offset, supplies the place to compare with.
    EXPECT_NEAR(places[1].x, places[0].x * 0.9f, 1);
    EXPECT_NEAR(places[1].y, places[0].y * 0.5f, 1);
}

TEST_F(HubButtonTest, EveryMoveShowsTheNextGameOnce)
{
    for (const char* const move : {"Blurb_Wave", "Blurb_Balloon", "Icon_Spinner", "Icon_PunchScale", "Icon_Shine", "Icon_Sparkle"})
    {
        SCOPED_TRACE(move);
        StartAnew();
        GoOnline();
        // The animation is written into both lists, but the type admits one of them: names
        // beginning with Icon are Simple, the others Complex. So the button has to use the move
        // under test.
        const std::string type = std::string(move).starts_with("Icon") ? "Simple" : "Complex";
        ReplaceResource("Configs/PemboNetworkHubButton.json",
                        R"({"Apps": ["FGL", "TBK", "CKB"], "SimpleAnimations": [")" + std::string(move) + R"("], "ComplexAnimations": [")" +
                            move + R"("], "Locations": {"MainMenu": {"EnabledForPaidUser": true, "ButtonTypes": [")" + type +
                            R"("], "CycleStartDelayInSecs": 1, "AppCycleTimeInSecs": 5}}})");
        BeginWithButton();
        const Ref<PemboNetworkHubButton> button = m_Flow->CurrentView() ? Manager()->Owner()->GetBelow<PemboNetworkHubButton>() : nullptr;
        ASSERT_TRUE(button);
        // A set drops repetitions, so two entries at the end mean that the change brought another
        // game and not the same picture again.
        std::set<std::string> shown{button->GetCurrentImage()};
        ASSERT_TRUE(RunUntil([&] { return m_Changes == 1; }, 400));
        shown.insert(button->GetCurrentImage());
        // Sixty steps are less than the five seconds of a cycle, but enough for a move to end and
        // to show whether it switches the picture twice.
        Run(60);
        EXPECT_EQ(m_Changes, 1) << "the next one comes after five seconds";
        EXPECT_EQ(shown.size(), 2u);
        // A move may stretch the button while it runs, but has to leave it at its normal size,
        // within 0.05.
        EXPECT_NEAR((button->Owner()->LocalScale() - Vector3{1, 1, 1}).Length(), 0, 0.05f) << "back at rest";
    }
}

TEST_F(HubButtonTest, AGameStaysAsLongAsItsRulesSayAndTheMakersSignPassesAtOnce)
{
    // A time of 0 means that the first game stays, so there are no changes. In the second case 200
    // steps are far less than sixty seconds: the sign gives way to FGL without waiting, and FGL
    // then stays, which makes one change.
    for (const auto& [apps, seconds, changes] : {std::tuple(R"("FGL", "TBK")", "0", 0), {R"("PemboIcon", "FGL")", "60", 1}})
    {
        SCOPED_TRACE(apps);
        StartAnew();
        GoOnline();
        ReplaceResource(
            "Configs/PemboNetworkHubButton.json",
            R"({"Apps": [)" + std::string(apps) +
                R"(], "Locations": {"MainMenu": {"EnabledForPaidUser": true, "CycleStartDelayInSecs": 0, "AppCycleTimeInSecs": )" +
                seconds + "}}}");
        BeginWithButton();
        Run(200);
        EXPECT_EQ(m_Changes, changes);
    }
}
}
