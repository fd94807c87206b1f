/*
 * Plays the game through its flow, its touches and its back key, and checks what opening, leaving
 * and reopening the builder does to the layout, the cameras and the trains. The tests start an
 * action or a touch, let frames pass with Run or RunUntil, and then look at the live layout, the
 * flow or the save file. The frames in between matter, because a change of screen takes several of
 * them. Pieces and cameras are watched through Ref handles, which turn false once the object
 * behind them is gone.
 */
#include "game/scene/BuilderView.h"

#include "engine/data/Files.h"
#include "game/builder/layout/GridLoader.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/scene/gears/GearController.h"
#include "tests/support/PlayTest.h"

namespace game
{
namespace
{
class BuilderViewTest : public PlayTest
{
protected:
    // Brings a piece into the hand without going through the tray: it gets the board, goes into
    // dragging mode and is then sent the touch events directly. The finger stays down, so the
    // piece still counts as dragged when the caller gets it.
    static Ref<GridObject> Carry()
    {
        const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject("StraightHorizontal", "Prefabs/GridObjects/Tracks/");
        piece->SetBoard(Layout());
        piece->SetInDraggingMode(true, true, false);
        TouchEvent finger;
        piece->OnTouchBegan(finger);
        finger.m_Position = {640, 300};
        piece->OnTouchMoved(finger);
        return piece;
    }
};
}

TEST_F(BuilderViewTest, TheChildGoesOnWithItsLastLayoutAndLosesNothingOfIt)
{
    Open("Showcase1");
    EXPECT_EQ(Layout()->ID(), "Showcase1");
    EXPECT_GT(Layout()->SnapGridObjects().size(), 20u);
    // Nothing has really been built here, so the layout is marked as changed by hand before the
    // screen is left.
    Layout()->SetHasBuilderModeChanged(true);
    const Ref<GridObject> carried = Carry();
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);

    // Another screen comes above it.
    FlowManager::Instance()->TriggerAction("GO_TO_PHOTOFRAME");
    Run(10);
    EXPECT_FALSE(BuilderView::IsOpen());
    // The handle is const, so it can only have turned false because the piece itself was destroyed
    // along with the screen.
    EXPECT_FALSE(carried);
    EXPECT_TRUE(GridLoader::DoesBuilderModeIdExist("Showcase1", true));
    FlowManager::Instance()->TriggerAction("CLOSE");
    Run(10);
    EXPECT_TRUE(BuilderView::IsOpen());

    // The file from the first leaving is removed, so the check below proves that leaving a second
    // time writes it again.
    GridLoader::DeleteSaveFile("Showcase1");
    FlowManager::Instance()->TriggerAction("GO_TO_SETTINGS");
    Run(20);
    EXPECT_TRUE(GridLoader::DoesBuilderModeIdExist("Showcase1", true));
    EXPECT_FALSE(ToolProvider::GetGameUIController());
    EXPECT_FALSE(FlowManager::Instance()->OnBackButtonPressed());
}

TEST_F(BuilderViewTest, WhatTheChildHoldsWhenTheAppEndsLiesOnTheBoard)
{
    Open("Showcase1");
    OpenTab(eTray::TRACK);
    const Vector2 slot = Find("StraightVertical");
    Press(slot);
    Move(slot + Vector2{0, 60});
    for (int i = 0; i < 6; ++i)
        Move(OnScreen(Above(7, 4)));
    // The finger is never lifted, so the piece has not been put down when the game quits, and yet
    // the file must name it.
    m_World->Quit();
    EXPECT_NE(ReadText(GridLoader::GetCustomFilePath("Showcase1")).find("StraightVertical"), std::string::npos) << "there was none";
}

TEST_F(BuilderViewTest, TheMenusCameraFliesIntoTheLayoutThatTheChildHasChosen)
{
    // The menu is launched by hand instead of calling Open, because the layout has to be loaded
    // while the menu is still there.
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    ASSERT_TRUE(RunUntil([] { return !FlowManager::Instance()->IsBusy(); }));
    Run(5);
    const Ref<BuilderMode> chosen = BuilderMode::GetEmptyBuilderMode();
    chosen->Initialize("Showcase1", true, true);
    chosen->LoadGrid(false, true, true);
    // Both outlive the menu.
    chosen->Owner()->AttachKeepingLocal(FlowManager::Instance()->Owner());
    const Ref<Camera> camera = m_World->Create("MenuCamera", FlowManager::Instance()->Owner())->AddComponent<Camera>();
    camera->Owner()->SetPosition({3, 2, -9});
    ToolProvider::SetSceneTransitionCamera(camera);

    FlowManager::Instance()->TriggerAction("GO_TO_GAME_SCENE");
    // Reads as BUILD_MODE while there is no UI controller, so it can be called at any moment of
    // the change.
    const auto mode = []
    { return ToolProvider::GetGameUIController() ? ToolProvider::GetGameUIController()->GameMode() : eGameMode::BUILD_MODE; };
    const Ref<Camera> own = chosen->GetBuilderCamera()->GetCamera();
    EXPECT_TRUE(RunUntil([&] { return BuilderView::IsOpen(); }));
    EXPECT_EQ(Layout(), chosen);
    EXPECT_TRUE(camera->IsActiveAndEnabled());
    EXPECT_FALSE(own->IsActiveAndEnabled());
    Vector3 last;
    // Notes the place of the menu's camera frame by frame until the layout's own camera is
    // switched on. What is left in last is therefore the final view before the handover, which the
    // distance below is measured from.
    EXPECT_TRUE(RunUntil(
        [&]
        {
            if (own->IsActiveAndEnabled())
                return true;
            last = camera->Owner()->Position();
            return false;
        },
        400));
    EXPECT_FALSE(camera->IsActiveAndEnabled());
    EXPECT_EQ(mode(), eGameMode::BUILD_MODE);
    EXPECT_LT(Vector3::Distance(own->Owner()->Position(), last), 0.3f) << "nobody sees where one takes over from the other";
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
    FlowManager::Instance()->TriggerAction("GO_TO_SETTINGS");
    Run(20);
    EXPECT_EQ(SaveManager::Instance()->Load(GameConstants::LAST_SAVED_BUILDER_ID, ""), "Showcase1") << "next time it comes first";
}

TEST_F(BuilderViewTest, TrainsWaitForAGearAndForACardWhicheverEndsFirst)
{
    Open("Showcase1");
    const Ref<GearController> gears = Layout()->GetGearController();
    const std::function<void()> land = [&] { gears->ResetGearController(true); };
    const std::function<void()> close = [] { FlowManager::Instance()->TriggerAction("CLOSE"); };
    // Runs both orders: first the gear lands while the card is still open, then the card closes
    // while the gear is still counted. After the first of the two the speed must stay 0, and after
    // the second it must be GO_SPEED.
    for (const auto& [first, last] : {std::pair(land, close), std::pair(close, land)})
    {
        Go();
        gears->CountGear();
        FlowManager::Instance()->TriggerAction("GO_TO_PHOTOFRAME");
        Run(10);
        first();
        Run(10);
        // As when an engine has crashed.
        Trains()->NotifyObserversOnTrainListUpdate(true);
        // News about the list of trains must not start them while one of the two reasons to wait
        // remains.
        EXPECT_EQ(Trains()->CurrentSpeed(), 0);
        last();
        Run(10);
        EXPECT_EQ(Trains()->CurrentSpeed(), TrainController::GO_SPEED);
    }
}

TEST_F(BuilderViewTest, TheBackKeyLeadsStepByStepToWhereTheChildCameFrom)
{
    Open("Showcase1");
    Layout()->GetGearSpawner()->StopAllGearTimer();
    // Pairs a touch script with the mode it leads to. The first back key may only close the prompt
    // and must leave that mode alone, the second returns to BUILD_MODE, and the one after the loop
    // goes to the main menu.
    for (const auto& [way, mode] : {std::pair{"tap Engine1/Whole/Key\nwait 4", eGameMode::NAVIGATION_MODE},
                                    {"tap ShowPlace/Panel/Key\nwait 3", eGameMode::SHOW_CASE_MODE}})
    {
        Touch(way);
        FlowManager::Instance()->ShowExitPrompt();
        Run(20);
        EXPECT_EQ(ShownView(), "DIALOG_PROMPT");
        Touch("key BACK\nwait 1");
        EXPECT_TRUE(BuilderView::IsOpen());
        EXPECT_EQ(Hud()->GameMode(), mode);
        Touch("key BACK\nwait 4");
        EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    }
    Touch("key BACK");
    WaitForView("MAIN_MENU");
}

TEST_F(BuilderViewTest, AnIdThatLeadsOutOfTheFolderOpensANewLayout)
{
    // The ID becomes part of a file name, and this one climbs two folders up. It has to end in an
    // empty layout under EMPTY_BUILDER_ID.
    Open("../../preferences");
    EXPECT_EQ(Layout()->ID(), GameConstants::EMPTY_BUILDER_ID);
    EXPECT_TRUE(Layout()->SnapGridObjects().empty());
}

TEST_F(BuilderViewTest, TheFinishedLayoutIsShownFromAllSidesUntilATouch)
{
    Open("Showcase1");
    const Ref<BuilderCamera> camera = Layout()->GetBuilderCamera();
    const auto eye = [&] { return camera->GetCamera()->Owner()->Position(); };
    // The exchange stores the new position and hands back that of the previous check, so this
    // holds once the camera has not moved between two checks. Home must be measured at rest,
    // because the end of the test compares with it to 0.01.
    EXPECT_TRUE(RunUntil([&, before = Vector3()]() mutable { return std::exchange(before, eye()) == before; }));
    const Vector3 home = eye();
    camera->GoToShowCaseMode();
    EXPECT_EQ(ToolProvider::GetGameUIController()->GameMode(), eGameMode::SHOW_CASE_MODE);
    Run(60);
    const Vector3 there = eye();
    Run(200);
    EXPECT_GT(Vector3::Distance(eye(), there), 5) << "it flies around";
    // In the viewport 0.5 is the centre on both axes, so the camera must keep looking at the
    // middle tile while it flies.
    const Vector3 middle = camera->GetCamera()->WorldToViewport(camera->GetMiddleTilePos());
    EXPECT_NEAR(middle.x, 0.5f, 0.02f);
    EXPECT_NEAR(middle.y, 0.5f, 0.02f);

    Touch("tap 640 400");
    EXPECT_FALSE(camera->IsInShowCase());
    EXPECT_EQ(ToolProvider::GetGameUIController()->GameMode(), eGameMode::BUILD_MODE);
    Run(80);
    EXPECT_NEAR(Vector3::Distance(eye(), home), 0, 0.01f);
}

TEST_F(BuilderViewTest, HoweverWildlyFourFingersPlayNothingGetsStuck)
{
    Open("Showcase1");
    Random dice(4);
    // Holds the last position of the fingers that are down. A finger missing here gets pressed
    // next, and one that is present moves or, when the dice show 0, is lifted and erased.
    std::map<int, Vector2> fingers;
    for (int i = 0; i < 3000; ++i)
    {
        const int finger = dice.Int(0, 4);
        if (const auto one = fingers.find(finger); one == fingers.end())
            Input::PressFinger(finger, fingers[finger] = {dice.Float(40, 1240), dice.Float(20, 700)});
        else if (dice.Int(0, 25) > 0)
            Input::MoveFinger(finger, one->second += Vector2{dice.Float(-60, 60), dice.Float(-60, 60)});
        else
        {
            Input::LiftFinger(finger);
            fingers.erase(one);
        }
        if (dice.Int(0, 400) == 0)
            Layout()->GetBuilderCamera()->GoToShowCaseMode();
        // With steps of a thirtieth of a second, 3000 rounds make 100 seconds of play.
        Run(1, 1 / 30.0f);
    }
    // Fingers still down after the last round are lifted too, as otherwise a piece could rightly
    // still be in the hand.
    for (const auto& [finger, at] : fingers)
        Input::LiftFinger(finger);
    Run(60);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    EXPECT_TRUE(Layout()->TouchedGridObject().empty());
    EXPECT_FALSE(Layout()->GetBuilderCamera()->HighlightCamera()->IsActiveAndEnabled());
    const Vector3 eye = Layout()->GetBuilderCamera()->GetCamera()->Owner()->Position();
    EXPECT_TRUE(eye.x >= 0 && eye.x <= 7 && eye.y > 4 && eye.y < 12) << eye.x << ' ' << eye.y;
}
}
