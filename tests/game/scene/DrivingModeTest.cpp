// The child rides along with its engines.
#include "engine/render/MeshRenderer.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/TrainButtonsPanel.h"
#include "game/trains/camera/NavigationCamera.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/looks/EngineBuilder.h"
#include "tests/support/Ear.h"
#include "tests/support/PlayTest.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
// Plays the ride as a child would: scripted touches tap an engine's key, the camera flies to it,
// and the checks read the game mode, the driving camera, the trains, the sounds and what is on
// screen. A test opens a showcase or lays its own track, gets on, lets time run and then acts.
// Getting on comes first, because the engine under test is usually taken from the driving camera's
// selected train. Tests that judge the picture step by single frames, as a jerk between two longer
// steps would go unseen. RideFor holds the limits that several of them share.
class DrivingModeTest : public PlayTest
{
protected:
    // Fails where the picture jerks, or the engine leaves it.
    void RideFor(int frames, float mostDegreesASecond);
};

TEST_F(DrivingModeTest, EachOfThreeEnginesIsDrivenAndLeftAgain)
{
    Open("Showcase1");
    AddEngine("WENDLE_CLASSIC");
    RunFor(2);

    // Collects the ids behind the three keys. If two keys led to the same engine, the set would
    // end with fewer than 3 entries.
    std::set<std::string> driven;
    for (const std::string number : {"1", "2", "3"})
    {
        // From the second round on, the child is already riding, so this goes from engine to
        // engine without a stop at the board.
        Touch("tap Engine" + number + "/Whole/Key\nwait 4");
        ASSERT_EQ(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
        const Ref<BasicTrain> engine = DrivingCamera()->SelectedTrain();
        ASSERT_TRUE(engine);
        driven.insert(engine->TrainId());
        // Checks both ways: with number "2", key 2 must show the selected sprite and keys 1 and 3
        // must not.
        for (const std::string key : {"1", "2", "3"})
            EXPECT_EQ(m_World->Find("Engine" + key)->Child("Whole/Key")->GetBelow<PemboSprite>()->CurrentSprite() ==
                          TrainButtonsPanel::BUTTON_SELECTED_SPRITE_NAME,
                      key == number);

        // The lever works as a switch: one tap halts the engine, the next sends it off again.
        Touch("tap Speed/Lever\nwait 2");
        EXPECT_EQ(engine->CurrentSpeed(), 0);
        Touch("tap Speed/Lever\nwait 2");
        EXPECT_GT(engine->CurrentSpeed(), 0);
    }
    EXPECT_EQ(driven.size(), 3u);

    // The flag has to be unset here, or the check after the drag would prove nothing.
    EXPECT_FALSE(SaveManager::Instance()->Load("WhistleActivated", false));
    const auto isPullShown = [] { return FindOnScreen("Pull/Hand").has_value(); };
    EXPECT_TRUE(RunUntil(isPullShown));
    Touch("drag 1194 513 to 1194 300 in 0.3");
    EXPECT_TRUE(SaveManager::Instance()->Load("WhistleActivated", false));
    // RunUntil gives up with false, so this waits out its whole time without the hand coming back.
    EXPECT_FALSE(RunUntil(isPullShown));

    // The child gets off a halted engine, and the trains must run all the same once the board is
    // back.
    Touch("tap Speed/Lever\nwait 1\ntap Return/Key\nwait 3.5");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    EXPECT_EQ(Trains()->CurrentSpeed(), TrainController::GO_SPEED) << "seen from above, trains run";
    EXPECT_FALSE(Hud()->IsCameraTransitioning());
    EXPECT_EQ(Hud()->CurrentNavigationModeEngineId(), eEngineId::NONE);
    // What the ride did to an engine's size must be undone on all of them, not just on the one
    // left last.
    for (const Ref<EngineBuilder>& looks : FindAll<EngineBuilder>())
        EXPECT_EQ(looks->Owner()->LocalScale().y, Engine::BUILDER_SCALE);
}

TEST_F(DrivingModeTest, AHandThatShowsHowToBuildHoldsNobodyBack)
{
    Open();
    BuildRing();
    AddEngine("CHUFFO_CLASSIC");
    OpenTab(eTray::TRACK);
    // Counted before the hand starts, so a piece it left on the board would show as one too many.
    const std::size_t pieces = Layout()->SnapGridObjects().size();
    // Taps only once the hint has a piece in its grip; a tap before that would not test an
    // interrupted drag. Items() is checked for null afterwards because the tap may have led to a
    // view without it.
    const auto tapWhileItDrags = [&](const std::string& key)
    {
        Items()->PlayDragHint("StraightHorizontal", -1, {});
        EXPECT_TRUE(RunUntil([] { return Items()->HintGridObject() && Layout()->DraggedGridObjectsCount() > 0; }));
        Touch("tap " + key + "\nwait 4");
        EXPECT_FALSE(Items() && Items()->HintIsPlaying()) << key;
    };
    tapWhileItDrags("Engine1/Whole/Key");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
    EXPECT_EQ(Layout()->SnapGridObjects().size(), pieces);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    // Back to the board, since the same key means something else there: it leaves the scene, which
    // the last check looks for.
    Touch("tap Return/Key\nwait 5");
    ASSERT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    tapWhileItDrags("Return/Key");
    EXPECT_NE(ShownView(), GameConstants::GAME_SCENE_KEY);
}

TEST_F(DrivingModeTest, WhoCrashesFliesBackAtOnce)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    const Ref<BasicTrain> engine = DrivingCamera()->SelectedTrain();
    const Ref<SceneObject> eye = DrivingCamera()->GetCamera()->Owner();
    // Kept before the crash. No frame runs between here and the distance check, so a jump made
    // while the event is handled is caught.
    const Vector3 place = eye->Position();
    // As in a loop, where it can't turn before another.
    engine->Owner()->SetRotation(engine->Owner()->Rotation() * Quaternion::FromAngles({60, 0, 0}));
    engine->GetTrainEventHandler()->HandleEvent(Global::EventData::TrainEvents::FACEOFF_EVENT);
    EXPECT_TRUE(engine->IsWreck());
    EXPECT_LT(Vector3::Distance(eye->Position(), place), 0.1f) << "from where it is";
    // The limit of 3 is what makes it "at once"; other waits in these tests allow far more.
    EXPECT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::BUILD_MODE; }, 3, FRAME));
}

TEST_F(DrivingModeTest, WhoIsBoostedIntoNothingFliesBackWithAsWideAView)
{
    Open();
    LayAway(Above(0, 2) - Vector3{0.5f, 0, 0}, EAST, 5);
    Lay("StandardRampRight", 5, 2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Touch("wait 1\ntap Engine1/Whole/Key\nwait 1");
    // Two boosters in a row, to widen the view well past its usual angle before the engine leaves
    // the track.
    for (int boosts = 0; boosts < 2; ++boosts)
        engine->AddBooster(eTrainVFXType::BOOST);
    ASSERT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::BUILD_MODE; }, 300, FRAME));
    // Read in the first frame that is back in BUILD_MODE. The flight's own camera must start as
    // wide as the driver's was, or the picture would leap as one takes over from the other.
    EXPECT_GT(Hud()->GetNavigationHandler()->Owner()->Child("Flight")->Get<Camera>()->FieldOfView(), 80);
}

TEST_F(DrivingModeTest, WhatAWreckHasFoundIsCollectedBeforeTheChildLeavesIt)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    const Ref<BasicTrain> engine = DrivingCamera()->SelectedTrain();
    const Ref<GearController> gears = Layout()->GetGearController();
    // Puts the gear on the tile the engine stands on, so that it is soon found and the crash can
    // fall into the middle of collecting.
    Layout()->GetGearSpawner()->SpawnGearAtTile(
        Layout()->GetGridHandler()->GetTileFromWorldPosition(engine->Owner()->Position())->TileIndex());
    ASSERT_TRUE(RunUntil([&] { return gears->IsCollecting(); }, 300));
    engine->CrashTrain();
    // The mode is checked before each step, while the gear is known to be still on its way. Only
    // after the loop may the ride end.
    while (gears->IsCollecting())
    {
        ASSERT_EQ(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
        Run(1);
    }
    EXPECT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::BUILD_MODE; }));
}

TEST_F(DrivingModeTest, AnEngineThatCrashesWhileTheCameraIsOnItsWayIsLeftLikeAnyOther)
{
    Open("Showcase1");
    // There is no wait after the tap, so the crash comes while the camera is still flying. The
    // engine is already selected by then.
    Touch("tap Engine1/Whole/Key");
    DrivingCamera()->SelectedTrain()->CrashTrain();
    RunFor(8);
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    // The mode alone would not show a lever left behind on the board.
    EXPECT_FALSE(FindOnScreen("Speed/Lever"));
}

TEST_F(DrivingModeTest, AfterACardTheChildHearsItsEngineAgain)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    GenericFunctions::ShowMessageBox("", "", false, false);
    WaitForView("DIALOG_PROMPT");
    // Closes the card. Time must then pass before the listener is asked for, as it has to go back
    // to the driving camera.
    Touch("key BACK\nwait 2");
    EXPECT_EQ(ToolProvider::CurrentAudioListenerType(), eAudioListenerType::NAVIGATION_CAMERA);
}

// Eye and engine are taken once at the start, so the ride must be under way and stay with the same
// engine. A failed ASSERT ends this method only; the calling test goes on after it.
void DrivingModeTest::RideFor(int frames, float mostDegreesASecond)
{
    constexpr float MOST_GAIN_IN_A_FRAME = 45, MOST_TILES_A_SECOND = 6, MIDDLE_OF_ENGINE = 0.4f;
    const Ref<SceneObject> eye = DrivingCamera()->GetCamera()->Owner();
    const Ref<SceneObject> engine = DrivingCamera()->SelectedTrain()->Owner();
    // Starts at the limit so that the first frame can't fail for its gain: its turn is below the
    // limit, which makes the difference negative.
    float lastTurn = mostDegreesASecond;
    for (int frame = 0; frame < frames; ++frame)
    {
        const Vector3 place = eye->Position(), forward = eye->Forward();
        Run(1, FRAME);
        // Made independent of the frame's length: 3 degrees in a frame of 0.02 seconds are 150 a
        // second.
        const float turn = Vector3::Angle(forward, eye->Forward()) / FRAME;
        ASSERT_LT(turn, mostDegreesASecond) << frame;
        // Only a sudden gain counts as a jerk. From 100 to 150 degrees a second fails, from 150 to
        // 100 passes.
        ASSERT_LT(turn - lastTurn, MOST_GAIN_IN_A_FRAME) << frame;
        lastTurn = turn;
        ASSERT_LT(Vector3::Distance(place, eye->Position()) / FRAME, MOST_TILES_A_SECOND) << frame;
        // Measured along the engine's own up, so the point stays in its body when it hangs upside
        // down. The depth is checked too, because a point behind the camera can also land within
        // the screen's bounds.
        const Vector3 seen = DrivingCamera()->GetCamera()->WorldToScreen(engine->Position() + engine->Up() * MIDDLE_OF_ENGINE);
        ASSERT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < float(Screen::Width()) && seen.y > 0 && seen.y < float(Screen::HEIGHT)) << frame;
    }
}

TEST_F(DrivingModeTest, TheRideNeverJerksNorLosesTheEngineNotEvenInALoop)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    RideFor(900, 180);
}

// From its top the engine falls faster than a calm eye turns.
TEST_F(DrivingModeTest, NorDoesItOverATower)
{
    Open("Showcase2");
    Touch("tap Engine1/Whole/Key\nwait 4");
    RideFor(900, 230);
}

// It is on the way between the board's eye and the driver's, which is inside the loop.
TEST_F(DrivingModeTest, NobodyFliesThroughAnEngineInALoop)
{
    Open("Showcase1");
    // The flight has a camera of its own, so its path is measured here and not on the driver's
    // eye.
    const Ref<SceneObject> eye = Hud()->GetNavigationHandler()->Owner()->Child("Flight");
    Touch("tap Engine1/Whole/Key\nwait 4");
    const Ref<SceneObject> engine = DrivingCamera()->SelectedTrain()->Owner();
    // Tries both ways: BACK flies from the engine to the board, the tap flies from the board to
    // the engine.
    for (const char* const step : {"key BACK", "tap Engine1/Whole/Key"})
    {
        // Waits until the engine is nearly upside down: -1 would be exactly so, and -0.95 is about
        // 18 degrees off.
        ASSERT_TRUE(RunUntil([&] { return engine->Up().y < -0.95f; }, 900, FRAME));
        Touch(step, FRAME);
        // Without a flight the loop below would not run, and nearest would stay at 10 and pass.
        ASSERT_TRUE(Hud()->IsCameraTransitioning());
        float nearest = 10;
        for (; Hud()->IsCameraTransitioning(); Run(1, FRAME))
            nearest = std::min(nearest, Vector3::Distance(eye->Position(), engine->Position() + engine->Up() * 0.35f));
        EXPECT_GT(nearest, 1) << step;
        // The keys come back.
        RunFor(1);
    }
}

// It has hopped as it turned: the eye must not go on in that direction.
TEST_F(DrivingModeTest, TheEyeGoesAroundAnEngineThatHasTurnedAndStaysLow)
{
    Open();
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 2));
    Run(5);
    Touch("tap Engine1/Whole/Key\nwait 1");
    ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::TURN; }, 300, FRAME));
    float aside = 0, high = 0;
    for (int frame = 0; frame < 75; ++frame)
    {
        Run(1, FRAME);
        const Vector3 way = DrivingCamera()->GetCamera()->Owner()->Position() - engine->Owner()->Position();
        // The track runs along x, so z tells how far the eye is beside it. A large value with a
        // low height means it went around the engine, not over its roof.
        aside = std::max(aside, std::abs(way.z));
        high = std::max(high, way.y);
    }
    EXPECT_GT(aside, 0.8f);
    EXPECT_LT(high, 2);
}

TEST_F(DrivingModeTest, WhoGetsOnWhileTheEngineTurnsSeesItAtOnce)
{
    Open();
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 2));
    ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::TURN; }, 300, FRAME));
    Touch("tap Engine1/Whole/Key", FRAME);
    // Waits for the flight to end as well as for the mode, so that RideFor judges the ride from
    // its first frame and finds the engine on screen there.
    ASSERT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::NAVIGATION_MODE && !Hud()->IsCameraTransitioning(); }, 300, FRAME));
    RideFor(60, 180);
}

// There it turns again while the eye is still going around it.
TEST_F(DrivingModeTest, OnAShortLineThePictureDoesNotLeapAtEachTurn)
{
    Open();
    // Three pieces, columns 1 to 3, with the engine on the middle one: it soon reaches an end and
    // turns again.
    for (int column = 1; column < 4; ++column)
        Lay("StraightHorizontal", column, 2);
    PutEngine("CHUFFO_CLASSIC", Above(2, 2));
    Run(5);
    Touch("tap Engine1/Whole/Key\nwait 4");
    const Ref<SceneObject> eye = DrivingCamera()->GetCamera()->Owner();
    for (float seconds = 0; seconds < 10; seconds += FRAME)
    {
        const Vector3 place = eye->Position(), forward = eye->Forward();
        Run(1, FRAME);
        // With a bump it comes a little nearer.
        ASSERT_LT(Vector3::Distance(place, eye->Position()), 0.55f) << seconds;
        // These limits hold for one frame, not for a second as in RideFor. A quick swing around
        // the engine is allowed, a leap is not.
        ASSERT_LT(Vector3::Angle(forward, eye->Forward()), 16) << seconds;
    }
}

TEST_F(DrivingModeTest, OnAShortLineTheEngineIsSeenOverTheOthers)
{
    Open();
    for (int column = 1; column < 6; ++column)
        Lay("StraightHorizontal", column, 2);
    for (const auto& [id, column] : {std::pair("CHUFFO_CLASSIC", 1), std::pair("SAFFRA_CLASSIC", 3), std::pair("WENDLE_CLASSIC", 5)})
        PutEngine(id, Above(column, 2));
    Go();
    Touch("wait for Engine2/Whole/Key\nwait 1\ntap Engine2/Whole/Key\nwait 4");
    const Ref<BasicTrain> ridden = DrivingCamera()->SelectedTrain();
    // Tells whether a train stands in the line from the eye to the ridden engine's roof. It must
    // be nearer along that line than the roof and less than 0.35 away from it. With the roof 4
    // ahead, a train 2 ahead and 0.2 aside covers it (8 < 16), but one 5 ahead does not (20 > 16).
    // The ridden engine is left out, as its own middle lies close to the line.
    const auto covers = [&](const Ref<BasicTrain>& train)
    {
        constexpr Vector3 ROOF{0, 0.7f, 0}, MIDDLE{0, 0.35f, 0};
        const Vector3 eye = DrivingCamera()->GetCamera()->Owner()->Position(), way = ridden->Owner()->Position() + ROOF - eye;
        const Vector3 off = train->Owner()->Position() + MIDDLE - eye;
        return train != ridden && Vector3::Dot(off, way) < Vector3::Dot(way, way) && Vector3::Cross(off, way.Normalized()).Length() < 0.35f;
    };
    float covered = 0;
    for (float seconds = 0; seconds < 40; seconds += FRAME)
    {
        Run(1, FRAME);
        // Adds up seconds. A frame counts once, however many trains are in the way.
        covered += std::ranges::any_of(Trains()->TrainsOnGrid(), covers) ? FRAME : 0;
    }
    EXPECT_LT(covered, 0.1f);
}

TEST_F(DrivingModeTest, AFingerTurnsTheViewAndSpeedWidensIt)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    const Ref<Camera> eye = DrivingCamera()->GetCamera();
    for (int boosts = 0; boosts < 2; ++boosts)
        DrivingCamera()->SelectedTrain()->AddBooster(eTrainVFXType::BOOST);
    // First wider, then narrow again: the second wait would pass at once if it came before the
    // boost had taken hold.
    EXPECT_TRUE(RunUntil([&] { return eye->FieldOfView() > 90; }, 60, FRAME));
    EXPECT_TRUE(RunUntil([&] { return eye->FieldOfView() < 75; }, 300, FRAME));

    // The engine stands still, so whatever turns the view from here on is the finger and not the
    // track.
    Touch("tap Speed/Lever\nwait 3");
    // The old right is square to the old forward, so their product starts at 0 and grows with the
    // sine of the turn. 0.3 is about 17 degrees to the right.
    const Vector3 right = eye->Owner()->Right();
    Touch("down 1 500 300\nmove 1 520 300\nmove 1 620 300\nwait 1");
    EXPECT_GT(Vector3::Dot(right, eye->Owner()->Forward()), 0.3f);
    // Lifted only after the check, which therefore sees the view while the finger still holds it.
    Touch("up 1");
}

TEST_F(DrivingModeTest, ATurnedViewComesBackWhenTheWayLeadsThereAndOneTurnedALittleAtOnce)
{
    const auto isTurned = [] { return DrivingCamera()->CurrentState() == eThirdPersoneCameraState::MANUAL; };
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    // Starts from AUTO, so that a MANUAL state later can only come from the drags.
    ASSERT_TRUE(RunUntil([] { return DrivingCamera()->CurrentState() == eThirdPersoneCameraState::AUTO; }));
    // 10 pixels are too few to take the view over; the 140 pixels of the next drag are enough.
    Touch("drag 500 300 to 510 300 in 0.1", FRAME);
    EXPECT_FALSE(isTurned());
    Touch("drag 500 300 to 640 300 in 0.2\nwait 0.2", FRAME);
    EXPECT_TRUE(isTurned());
    // No touch happens any more: the camera has to return to AUTO by itself while the engine
    // drives on.
    EXPECT_TRUE(RunUntil([&] { return !isTurned(); }, 900, FRAME));
}

TEST_F(DrivingModeTest, AQuickFingerTurnsTheViewToo)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4\ntap Speed/Lever\nwait 3");
    const Ref<SceneObject> eye = DrivingCamera()->GetCamera()->Owner();
    const Vector3 ahead = eye->Forward();
    // 300 pixels pass in a tenth of a second, so few frames see the finger move, and the turn must
    // still be carried out in full measure.
    Touch("drag 500 300 to 800 300 in 0.1\nwait 1", FRAME);
    EXPECT_GT(Vector3::Angle(ahead, eye->Forward()), 60);
}

// It holds the tablet.
TEST_F(DrivingModeTest, AThumbOnTheGlassDoesNotTurnTheViewAndLeavesThatToTheOtherHand)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4\ntap Speed/Lever\nwait 3\ndown 1 10 300");
    // The thumb trembles between x 10, 11 and 12 at the glass's edge, as a resting one does. Such
    // small moves must not add up to a drag.
    for (int i = 0; i < 60; ++i)
    {
        Input::MoveFinger(1, {float(10 + i % 3), 300});
        Run(1);
    }
    EXPECT_EQ(DrivingCamera()->CurrentState(), eThirdPersoneCameraState::AUTO);
    const Ref<SceneObject> eye = DrivingCamera()->GetCamera()->Owner();
    const Vector3 right = eye->Right();
    // The second finger comes down while the first is still held, so the view must follow finger 2
    // alone.
    Touch("down 2 500 300\nmove 2 520 300\nmove 2 620 300\nwait 1");
    EXPECT_GT(Vector3::Dot(right, eye->Forward()), 0.3f);
    Touch("up 2\nup 1");
}

TEST_F(DrivingModeTest, UnderWaterTheViewIsBlue)
{
    using TrackEvents = Global::EventData::TrackEvents;
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    const Ref<TrainEventHandler> engine = DrivingCamera()->SelectedTrain()->GetTrainEventHandler();
    const Ref<MeshRenderer> tint = DrivingCamera()->Owner()->Child("Tint")->Get<MeshRenderer>();
    // The event is handed over directly, so no tube has to be reached. The wait gives the colour
    // time to fade in.
    engine->HandleEvent(TrackEvents::WHIRLPOOL_TUBE_START_TRIGGER);
    RunFor(1.5f);
    const Colour water = tint->OwnMaterial()->GetColour();
    EXPECT_TRUE(tint->IsEnabled() && water.a > 0.1f && water.b > water.r);
    engine->HandleEvent(TrackEvents::WHIRLPOOL_TUBE_END_TRIGGER);
    RunFor(1.5f);
    // The tint must be switched off at the end, not merely faded.
    EXPECT_FALSE(tint->IsEnabled());
}

TEST_F(DrivingModeTest, SomethingOfEachWallFliesAtTheWindow)
{
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    const auto windows = DrivingCamera()->Owner()->Child("Window")->GetAllBelow<ParticleSystem>();
    // Goes through the walls by number, from 0 up to and including MAGICAL_TOADSTOOL. A kind added
    // after that one is not tried.
    for (int wall = 0; wall <= int(eCrashWallType::MAGICAL_TOADSTOOL); ++wall)
    {
        DrivingCamera()->PlayParticlesAnimation(eCrashWallType(wall));
        EXPECT_TRUE(std::ranges::any_of(windows, &ParticleSystem::IsPlaying)) << wall;
    }
    DrivingCamera()->StopParticles();
    EXPECT_FALSE(std::ranges::any_of(windows, &ParticleSystem::IsPlaying));
}

TEST_F(DrivingModeTest, BoardRideAndMenuHaveTheirOwnSounds)
{
    Ear ear;
    // Empties the ear first, so only what sounds in the next second counts and earlier sounds
    // can't answer for it.
    const auto isHeard = [&](std::string_view part)
    {
        ear.Take();
        RunFor(1);
        return ear.Hears(part);
    };
    constexpr const char *WORLD = "QVBX_AMB", *WHEELS = "QVBX_Nav_Layer", *RIDE = "RT_Driver_Mode", *MENU = "RT_Main_Menu";
    Open("Showcase1");
    EXPECT_TRUE(isHeard(WORLD));
    EXPECT_FALSE(isHeard(RIDE));
    Touch("tap Engine1/Whole/Key\nwait 4");
    EXPECT_TRUE(isHeard(RIDE));
    Touch("drag 1194 513 to 1194 300 in 0.3");
    EXPECT_TRUE(isHeard("Whistle"));
    EXPECT_TRUE(isHeard(WHEELS));
    // The wheels fall silent with the engine halted, though the ride itself goes on.
    Touch("tap Speed/Lever\nwait 1");
    EXPECT_FALSE(isHeard(WHEELS));
    Touch("tap Return/Key\nwait 5");
    EXPECT_FALSE(isHeard(RIDE));
    // The first Return led from the ride to the board; this one leads from the board to the menu.
    Touch("tap Return/Key");
    WaitForView("MAIN_MENU");
    RunFor(3);
    EXPECT_TRUE(isHeard(MENU));
    EXPECT_FALSE(isHeard(WORLD));
}

// A tablet shows the whole board from furthest away.
TEST_F(DrivingModeTest, WhatTrainsMeetIsHeardFromAboveAndOnTheRide)
{
    Screen::SetShape(4 / 3.0f);
    Open();
    Lay("WhirlpoolTube", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(0, 2));
    Ear ear;
    RunFor(5);
    EXPECT_TRUE(ear.Hears("QVBX_Nav_WaterPortal"));
    Touch("tap Engine1/Whole/Key\nwait 4");
    // Drops what was heard from above, so that the next check is about the ride alone.
    ear.Take();
    RunFor(10);
    EXPECT_TRUE(ear.Hears("QVBX_Nav_UnderWater_LOOP"));

    // The child is on its way back to the board while it is still heard.
    engine->CrashTrain();
    Run(3);
    // The child has already left the ride here, so the crash heard next reaches it during the
    // flight.
    EXPECT_NE(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
    ear.Take();
    Run(3);
    EXPECT_TRUE(ear.Hears("QVBX_Nav_Crash"));
    RunFor(4);
    // The same crash once more, now with the child at the board from the start.
    const Ref<Engine> next = PutEngine("SAFFRA_CLASSIC", Above(7, 2));
    Run(2);
    ear.Take();
    next->CrashTrain();
    Run(2);
    EXPECT_TRUE(ear.Hears("QVBX_Nav_Crash"));
    // The shape belongs to the whole screen and would outlast this test, so it is set back.
    Screen::SetShape(1280.0f / 720);
}

// Around bends, walls and toys would stand between them; straight on, only what is as wide as the engine opens.
TEST_F(DrivingModeTest, WhatStandsBetweenOpensMoreInBends)
{
    const auto windowInWalls = [] { return DrivingCamera()->GetCamera()->Window().w; };
    Open("Showcase1");
    Touch("tap Engine1/Whole/Key\nwait 4");
    // Above 1 is the wide opening of a bend, below 0.35 the narrow one of a straight. Both must
    // come up on one ride.
    EXPECT_TRUE(RunUntil([&] { return windowInWalls() > 1; }));
    EXPECT_TRUE(RunUntil([&] { return windowInWalls() < 0.35f; }));
    Touch("tap Return/Key\nwait 3.5");
    EXPECT_EQ(windowInWalls(), 0);
}

TEST_F(DrivingModeTest, TheRoomGoesOnceTheSeaCoversIt)
{
    Open("Showcase1");
    const Ref<SceneObject> table = ToolProvider::GetCurrentBuilderMode()->TableTransform();
    // Early in the flight the table is still in sight, so it may not vanish yet. A second later it
    // must be gone.
    Touch("tap Engine1/Whole/Key\nwait 0.2");
    EXPECT_TRUE(table->IsActive());
    Touch("wait 1");
    EXPECT_FALSE(table->IsActive());
    Touch("wait 3\ntap Return/Key\nwait 3.5");
    EXPECT_TRUE(table->IsActive());
}

TEST_F(DrivingModeTest, OnlyARideThatBeginsIsReported)
{
    Open("Showcase1");
    // Three taps, one ride: the first begins it, the second comes during the flight, and the third
    // meets the engine already being driven.
    Touch("tap Engine1/Whole/Key\nwait 0.2\ntap Engine1/Whole/Key\nwait 4\ntap Engine1/Whole/Key");
    EXPECT_EQ(InGameTelemetry::TotalFirstPersonModeEntered(), 1);
}
}
