/*
 * Plays whole stretches of the game through simulated touches and checks when a card for other
 * games comes, and that play and music go on around it. Begin() lays down saves and configuration,
 * launches the first scene and waits for the main menu; the steps after it end at a known screen,
 * too. A counter for each place is kept in the saves, and a test sets it to decide where a card is
 * due. The last test drives the advertisement helper directly, minute by minute.
 */
#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "game/menu/launch/FirstInstallView.h"
#include "game/menu/launch/IntroBuilderShowCaseView.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "news/hub/PemboNetworkHubMorePembo.h"
#include "news/hub/PemboNetworkHubMorePemboAdService.h"
#include "tests/engine/net/TestServer.h"
#include "tests/game/menu/MenuTest.h"
#include "tests/news/HubTest.h"

#include <gmock/gmock.h>

namespace game
{
namespace
{
constexpr const char* HUB = "PEMBONETWORKHUB";

bool IsCardShown() { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }
bool IsFree() { return !AdvertisementHelper::IsAttemptingToShowAd() && !AdvertisementHelper::CurrentProcessingAdService(); }
}

// A child starts the app, plays and comes home: it has played for more than twenty minutes, and this is the fifth time that something may
// be shown at a place.
class AdsInPlayTest : public MenuTest
{
protected:
    ~AdsInPlayTest() override
    {
        // This runs before the destructors of the base classes, so whatever they do with the log
        // no longer meets these lines.
        std::erase_if(m_Logged, [](const std::string& line) { return line.starts_with("The time server can't be found"); });
    }

    void Begin(const std::vector<std::string>& places, eNetwork network = eNetwork::LOCAL, const std::string& pictures = "")
    {
        StartAnew();
        Network::SetConnection(network);
        if (m_AreGamesShown)
            ShowOtherGames();
        const Ref<SaveManager> saves = SaveManager::Instance();
        for (const std::string key : {GameConstants::FTUX_COMPLETED_KEY, IntroBuilderShowCaseView::SKIP_SAVE_KEY})
            saves->Save(key, true);
        for (const std::string& id : Global::Blueprints::BlueprintIds())
            saves->Save(id + FirstInstallView::BLUEPRINT_SCREENSHOT_SAVED, true);
        saves->SetFirstLoopComplete(true);
        saves->Save(GameConstants::ANDROID_QUALITY_KEY, 1);
        saves->Save(std::string(HUB) + "_FirstLaunch", false);
        saves->Save("TotalPlayTime", 30);
        // The next attempt at such a place is its fifth. A place that isn't named gets no counter
        // here.
        for (const std::string& place : places)
            saves->Save(place, 4);
        Keep({"A"});
        // The address goes in front of {0}, so one that ends in "/none/" becomes "/none/{0}". An
        // empty text leaves the resource as it is.
        if (!pictures.empty())
            ReplaceResource("Configs/PemboNetwork.json", R"({"Enabled": true, "BaseURI": ")" + pictures + R"({0}"})");
        m_World->Launch(m_World->ScenePath(0));
        Touch("wait 2\nkey BACK\nwait 2\ntap 640 360");
        WaitFor("MAIN_MENU");
    }
    void WaitFor(const std::string& screen)
    {
        // The right view alone isn't enough: while the flow is busy or touches are off, the next
        // tap could be lost.
        const auto isThere = [&]
        {
            const Ref<View> view = FlowManager::Instance()->CurrentView();
            return view && view->Key() == screen && !FlowManager::Instance()->IsBusy() && TouchManager::IsHandlingTouches();
        };
        EXPECT_TRUE(RunUntil(isThere, 800)) << screen;
    }
    // A card comes, stays until it is closed, and nothing is left of it.
    void ExpectCard()
    {
        EXPECT_TRUE(RunUntil(IsCardShown, 100));
        Touch("wait 5\nkey BACK\nwait 1");
        EXPECT_TRUE(IsFree());
        ExpectPlay();
    }
    // None comes. Nothing waits for it, and there is no moment without music.
    void ExpectPlay()
    {
        // The check comes before the frame is run, so the present moment is looked at, too. A
        // failed ASSERT leaves only this method, and the caller goes on.
        for (int frame = 0; frame < 40; ++frame, Run(1))
        {
            ASSERT_FALSE(IsCardShown());
            ASSERT_TRUE(AudioManager::Instance()->IsPlayingMusic() && !AudioManager::Instance()->MusicPaused()) << frame;
        }
    }
    void GoPlayingAndComeHome()
    {
        Touch("tap Controls/Play/Key");
        // Without this stop the wait for MAIN_MENU could end on the menu that is just being left.
        WaitFor("GAME_SCENE");
        Touch("wait for Return/Key\nwait 2\ntap Return/Key");
        WaitFor("MAIN_MENU");
    }
    void LookAround()
    {
        Touch("wait for Controls/Collection/Key\ntap Controls/Collection/Key");
        WaitFor("COLLECTION");
    }

    // Begin() reads it, so a test has to change it before.
    bool m_AreGamesShown = true;
};

// Only "Launch" is due. The counter for the way home isn't set, so coming home afterwards brings
// no second card.
TEST_F(AdsInPlayTest, OneComesAfterTheStart)
{
    Begin({"Launch"});
    ExpectCard();
    EXPECT_TRUE(RunUntil([] { return PemboNetworkHubButtonManager::Instance()->IsPemboNetworkHubButtonVisible(); }));
    GoPlayingAndComeHome();
    ExpectPlay();
    LookAround();
}

TEST_F(AdsInPlayTest, OneComesOnTheWayHome)
{
    Begin({"HomeButton"});
    ExpectPlay();
    GoPlayingAndComeHome();
    ExpectCard();
    LookAround();
}

TEST_F(AdsInPlayTest, OneThatComesBehindAnotherWindowLeavesTheMusic)
{
    Begin({"HomeButton"});
    ExpectPlay();
    GoPlayingAndComeHome();
    // The focus goes before the card comes and returns while it is still up. ExpectCard() then
    // finds it there, closes it and checks the music.
    m_World->SetFocused(false);
    EXPECT_TRUE(RunUntil(IsCardShown, 100));
    m_World->SetFocused(true);
    ExpectCard();
}

// Without network, with an empty server, and with one that never answers.
TEST_F(AdsInPlayTest, WhateverIsMissingTheChildPlaysOn)
{
    const TestServer empty(
        [](TestCaller& caller)
        {
            while (!caller.ReadRequest().empty())
                caller.Send(AnswerWith("", "404 Not Found"));
        }),
        silent([](TestCaller& caller) { caller.WaitForEnd(); });
    // The two servers need a local network, or nobody would ever ask them and the rows would
    // repeat the first one.
    const std::pair<eNetwork, std::string> ways[] = {
        {eNetwork::NONE, ""}, {eNetwork::LOCAL, empty.Address("/none/")}, {eNetwork::LOCAL, silent.Address("/none/")}};
    for (const auto& [network, pictures] : ways)
    {
        SCOPED_TRACE(std::string(NameOf(network)) + " " + pictures);
        Begin({"Launch", "HomeButton"}, network, pictures);
        ExpectPlay();
        GoPlayingAndComeHome();
        ExpectPlay();
        LookAround();
        EXPECT_TRUE(RunUntil(IsFree, 1000)) << "each try has ten seconds to get something ready";
    }
}

// Both places are due, so it is the missing call of ShowOtherGames() that keeps the cards away.
TEST_F(AdsInPlayTest, AsPackagedNobodySeesOtherGames)
{
    m_AreGamesShown = false;
    Begin({"Launch", "HomeButton"});
    const auto expectNothing = [this]
    {
        ExpectPlay();
        EXPECT_FALSE(PemboNetworkHubButtonManager::Instance()->IsPemboNetworkHubButtonVisible());
    };
    expectNothing();
    GoPlayingAndComeHome();
    expectNothing();
    LookAround();
    expectNothing();
    EXPECT_FALSE(AdvertisementHelper::CanToggleAdvertisement()) << "nor a switch for them";
}

TEST_F(AdsInPlayTest, ABookletThatIsCompletedBehindTheCardIsShownAfterIt)
{
    Begin({});
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    items->FindNextWinnableObject(true);
    const auto needs = Global::Blueprints::BlueprintsRequirements(items->NextBlueprintToUnlock());
    // All requirements but the last are saved as unlocked, so with four of them three are, and one
    // prize completes the booklet. The list must not be empty, as its size minus one would wrap
    // around.
    for (const char* const need : needs.first(needs.size() - 1))
        GenericFunctions::SaveUnlockedItem(EnumToAssetName(need));
    items->FindNextWinnableObject(true);
    LookAround();
    // Opens the bag.
    Touch("key BACK");
    ASSERT_TRUE(RunUntil([] { return ShowcaseManager::Instance()->IsShowcasing(); }));
    // The prize is still on its way when the button comes.
    Touch("wait 1\nkey BACK\nwait for Turning/Icon");
    ASSERT_TRUE(RunUntil([] { return PemboNetworkHubButtonManager::Instance()->IsPemboNetworkHubButtonVisible(); }));
    Touch("tap Turning/Icon\nwait 5");
    // The card lies over the collection without changing the view, and the payoff has to wait
    // until BACK has closed it.
    EXPECT_TRUE(IsCardShown());
    EXPECT_EQ(ShownView(), "COLLECTION");
    Touch("key BACK");
    EXPECT_TRUE(RunUntil([] { return ShownView() == "BOOKLET_PAYOFF"; }));
}

// Every fifth time that the child comes home, which is once a minute here, but not in its first twenty minutes, and a quarter of an hour
// apart.
TEST_F(HubTest, AnHourOfPlayShowsTwo)
{
    BeginHub();
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    std::vector<int> minutes;
    // One round is a minute: 20, 20 and 80 frames of half a second make 10 + 10 + 40 seconds.
    for (int minute = 0; minute < 60; ++minute)
    {
        AdvertisementHelper::PreloadAdvertisement("HomeButton");
        Run(20, 0.5f);
        AdvertisementHelper::ShowAdvertisement("HomeButton");
        Run(20, 0.5f);
        if (IsCardShown())
        {
            minutes.push_back(minute);
            m_Flow->OnAndroidBackButton();
        }
        Run(80, 0.5f);
    }
    // The fifth visits are minutes 4, 9, 14, 19, 24 and so on. The first four fall into the first
    // twenty minutes. After 24, the visits at 29 and 34 are too soon, and so is 39, just fifteen
    // minutes later; 44 shows one, and 49, 54 and 59 drop out in the same way.
    EXPECT_THAT(minutes, testing::ElementsAre(24, 44));
}
}
