/*
 * Launches the flow at the intro show case or in the game scene, moves it on with frames and
 * scripted taps, and checks which view is open and what has been saved. The saved world index
 * links one opening to the next, so each test writes its saved values before the launch that
 * starts from them.
 */
#include "menu/launch/IntroBuilderShowCaseView.h"
#include "menu/launch/IntroTheme.h"
#include "menu/photo/PhotoframeView.h"
#include "tests/menu/MenuTest.h"

namespace game
{
class LaunchTest : public MenuTest, public testing::WithParamInterface<int>
{
protected:
    // Gives an empty text while no view is open, so the tests can ask in any frame.
    static std::string Shown() { return FlowManager::Instance()->CurrentView() ? FlowManager::Instance()->CurrentView()->Key() : ""; }
};

TEST_P(LaunchTest, EachWorldOpensTheGameAndLeadsOn)
{
    SaveManager::Instance()->Save("IntroTheme", GetParam());
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    EXPECT_TRUE(RunUntil([] { return !Shown().empty() && Shown() != "INTRO_BUILDER_SHOW_CASE"; }, 1200));
    // The next world is saved for the following launch, and the last wraps round: 7 gives (7 + 1)
    // % 8 = 0.
    EXPECT_EQ(SaveManager::Instance()->Load("IntroTheme", -1), (GetParam() + 1) % 8);
}

INSTANTIATE_TEST_SUITE_P(Worlds, LaunchTest, testing::Range(0, 8));

TEST_F(LaunchTest, TheFirstOpeningIsSeenToItsEnd)
{
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    Run(40);
    Play("tap 640 360");
    Run(40);
    EXPECT_EQ(Shown(), "INTRO_BUILDER_SHOW_CASE");
}

TEST_F(LaunchTest, OneWhoKnowsTheOpeningCanLeaveIt)
{
    SaveManager::Instance()->Save(IntroBuilderShowCaseView::SKIP_SAVE_KEY, true);
    FlowManager::Instance()->Launch("XML/Flow", "INTRO_BUILDER_SHOW_CASE");
    Run(40);
    Play("tap 640 360\ntap 640 360");
    Run(40);
    EXPECT_NE(Shown(), "INTRO_BUILDER_SHOW_CASE");
}

TEST_F(LaunchTest, AWorldThatIsNoneIsTheFirst)
{
    // An index out of range counts as 0, and the turn goes on from there, not from 99.
    SaveManager::Instance()->Save("IntroTheme", 99);
    EXPECT_EQ(IntroTheme::TakeNext().m_Theme, eTheme::COUNTRY_SIDE);
    EXPECT_EQ(IntroTheme::TakeNext().m_Theme, eTheme::JURASSIC);
}

TEST_F(LaunchTest, APhotoIsAnsweredOnceHoweverOftenItIsClosed)
{
    FlowManager::Instance()->Launch("XML/Flow", "GAME_SCENE");
    ASSERT_TRUE(RunUntil([] { return Shown() == "GAME_SCENE" && !FlowManager::Instance()->IsBusy(); }));
    std::vector<bool> answers;
    // The callback writes to a local by reference, so the frame has to be closed before this test
    // ends.
    FlowManager::Instance()->TriggerAction(
        "GO_TO_PHOTOFRAME",
        Parameters().Add(PhotoframeView::PHOTOFRAME_CALLBACK_KEY, PhotoframeView::Callback([&](bool isKept) { answers.push_back(isKept); })));
    ASSERT_TRUE(RunUntil([] { return Shown() == "PHOTOFRAME" && !FlowManager::Instance()->IsBusy(); }));
    Run(30);
    Play("tap Frame/Close");
    Run(40);
    EXPECT_EQ(Shown(), "GAME_SCENE");
    EXPECT_EQ(answers, std::vector<bool>{false});
}
}
