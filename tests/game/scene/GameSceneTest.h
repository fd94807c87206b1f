/*
 * Launches the game's scene on a saved layout and moves it by scripts of touches, while the world
 * runs in frames of a thirtieth of a second. The constructor marks the tutorial as completed, so a
 * fixture that wants the tutorial has to save the opposite in its own constructor. Open saves the
 * id of the layout before OpenScreen launches the world and waits until the layout is visible.
 * Layout, Hud and Trains ask ToolProvider anew at every call instead of keeping a reference, so
 * they can be used again after a restart within one test.
 */
#pragma once

#include "app/flow/FlowManager.h"
#include "engine/input/TouchScript.h"
#include "engine/render/Screen.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/scene/BuilderView.h"
#include "game/scene/hud/GameUIController.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "window/Sight.h"

namespace game
{
// The whole screen on which the child plays, moved by fingers alone.
class GameSceneTest : public GameTest
{
protected:
    static constexpr float FRAME = 1 / 30.0f;

    GameSceneTest() { SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true); }
    // The first screen is set by a static call and is not tied to this fixture, so the choice of
    // OpenScreen has to be replaced before another test runs.
    ~GameSceneTest() override { FlowManager::SetFirstScreen(""); }

    // With this layout.
    void Open(const std::string& id)
    {
        SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, id);
        OpenScreen();
    }
    void OpenScreen()
    {
        FlowManager::SetFirstScreen("GAME_SCENE");
        m_World->Launch(m_World->ScenePath(0));
        // Layout() is checked before it is used, as the view can be open without one. A failure
        // here leaves just this method; the test that called it goes on.
        ASSERT_TRUE(RunUntil([] { return BuilderView::IsOpen() && Layout() && Layout()->IsVisualLoaded(); }));
        RunFor(4);
    }
    // A remainder shorter than a frame is dropped: 0.05 seconds are one and a half frames, and one
    // is run. Tests that look at a certain moment should leave room for that.
    void RunFor(float seconds) { Run(int(seconds / FRAME), FRAME); }
    // Fingers find what they touch as a child does.
    void Play(std::string_view steps)
    {
        TouchScript script(steps);
        script.m_Find = FindOnScreen;
        while (!script.IsOver())
        {
            // The touches of a frame are given first, so that the world meets them in the very
            // frame that is run next.
            script.Play(FRAME);
            Run(1, FRAME);
        }
    }
    // Until it is there and nothing moves.
    void WaitForView(const std::string& view)
    {
        const auto isShown = [&]
        {
            const Ref<FlowManager> flow = FlowManager::Instance();
            return !flow->IsBusy() && flow->CurrentView() && flow->CurrentView()->Key() == view;
        };
        // The view has to have the right key while the flow is not busy, so a view that is still
        // on its way does not count.
        EXPECT_TRUE(RunUntil(isShown, 1600, FRAME)) << view << ", but there is " << FlowManager::Instance()->CurrentView()->Key();
    }
    void WaitForKey(const std::string& key)
    {
        EXPECT_TRUE(RunUntil([&] { return FindOnScreen(key).has_value(); }, 1600, FRAME)) << key;
    }
    // Draws the way that a hand has drawn, and taps what is tapped. False when nothing is shown for a long time.
    bool FollowHints(const std::function<bool()>& isOver);

    static Ref<BuilderMode> Layout() { return ToolProvider::GetCurrentBuilderMode(); }
    static Ref<GameUIController> Hud() { return ToolProvider::GetGameUIController(); }
    static Ref<TrainController> Trains() { return Layout()->GetTrainController(); }
    static Ref<NavigationCamera> DrivingCamera() { return Hud()->GetNavigationHandler()->GetNavigationCamera(); }

    // Onto the first straight piece without anybody on it.
    void AddEngine(const std::string& id)
    {
        for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
        {
            const Vector3 place = piece->Owner()->Position();
            // A train within a distance of 2 makes the piece count as taken, even if it stands on
            // the piece next to it.
            const auto isNear = [&](const Ref<BasicTrain>& train) { return Vector3::Distance(train->Owner()->Position(), place) < 2; };
            if (piece->ObjectID() != "StraightHorizontal" || std::ranges::any_of(Trains()->TrainsOnTrack(), isNear))
                continue;
            const auto engine = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(
                "BaseTrain", Global::TrayItemData::TRAY_ITEM_PATHS.at(eGridObjectType::TRAIN).TemplateFolderPath()));
            engine->SetBoard(Layout());
            engine->InitializeTrain(id);
            engine->Owner()->SetPosition(place + Vector3{0, 0.1f, 0});
            engine->Owner()->SetForward({1, 0, 0});
            // This comes last, when the engine has its board, its id, its place a little above the
            // rails and its heading along x.
            engine->LoadToGrid(false, true);
            return;
        }
        // The loop leaves the method as soon as an engine is placed, so here no straight piece was
        // free. The test is marked as failed but goes on.
        ADD_FAILURE() << "no free track";
    }
};
}
