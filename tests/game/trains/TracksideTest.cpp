/*
 * Puts a stunt, station, wall or plain piece on an empty board and checks what it and a train do
 * to each other. The usual order is to lay the piece, fill the row with LayStraight, put an engine
 * on it, call Go and step the world until a condition holds or a limit of frames runs out. A train
 * is followed by the x of its owner, which matches the column it is over. Pieces are watched
 * through what they show or hand out, such as posts, blocks, wagons and paint.
 */
#include "game/stunts/trackside/BaseStation.h"
#include "game/stunts/trackside/CrashWall.h"
#include "game/stunts/trackside/CrashWallObject.h"
#include "game/stunts/trackside/StationHandler.h"
#include "game/trains/looks/TrainVFXController.h"
#include "tests/support/BoardTest.h"

namespace game
{
// What stands along the track, met by an engine on a real board.
class TracksideTest : public BoardTest
{
protected:
    // At sixty steps a second, a limit of 600 frames is ten seconds of the world's time and 300 is
    // five.
    static constexpr float FRAME = 1 / 60.0f;

    TracksideTest() { OpenEmpty({9, 6}); }
    // Turned so that the track runs from left to right.
    Ref<GridObject> LayAcross(const std::string& id, int column, int row) { return Lay(id, Above(column, row), {0, 90, 0}); }
    // The window is 0.2 wide, so an engine that covers more than that in one frame, 12 units a
    // second, could jump over it unseen. Height and row are not looked at.
    bool RunUntilAt(Ref<Engine> engine, float x)
    {
        return RunUntil([=] { return std::abs(engine->Owner()->Position().x - x) < 0.1f; }, 600, FRAME);
    }
    // What a wall has left on it, from 0 to 1.
    static float PaintOn(Ref<BasicTrain> car)
    {
        // The most heavily painted part decides. Parts without a decal texture are passed over, so
        // a car without any gives 0.
        float most = 0;
        for (const Ref<MeshRenderer>& part : car->Owner()->GetAllBelow<MeshRenderer>(true))
            if (const Ref<Material> material = part->SharedMaterial(); material && material->GetTexture("_DecalTex"))
                most = std::max(most, material->GetNumber("_AlphaDecal"));
        return most;
    }
};

TEST_F(TracksideTest, ABumperSendsTrainsBack)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(6, 2));
    Go();
    EXPECT_TRUE(RunUntil([=] { return engine->CurrentState() == eTrainState::TURN; }, 600, FRAME));
    // The engine starts in column 6 of a board nine columns wide, so it has to turn near the
    // middle of the last one, at x = 8.
    EXPECT_GT(engine->Owner()->Position().x, 7.8f);
    EXPECT_LT(engine->Owner()->Position().x, 8.3f);
    // At x = 4 it is past the place where it started, and the forward below then shows that it
    // faces left and isn't just backing up.
    EXPECT_TRUE(RunUntilAt(engine, 4));
    EXPECT_LT(engine->Owner()->Forward().x, -0.9f);
}

TEST_F(TracksideTest, NoPostsOfABufferStickOutOfARamp)
{
    const Ref<GridObject> track = Lay("StraightHorizontal", 4, 2);
    // Each end of the piece has a bumper. IsActive adds 1 where its posts are shown, so a piece
    // with both ends open gives 2.
    const auto posts = [&]
    {
        int seen = 0;
        for (const auto& [end, bumper] : track->GetGridComponent<TrackPieceComponent>()->Bumpers())
            seen += bumper->Child("Buffers")->IsActive();
        return seen;
    };
    Run(2);
    EXPECT_EQ(posts(), 2);
    // The child has been in the menu.
    Layout()->OnClosingBuilderView();
    const Ref<GridObject> ramp = Lay("StandardRampRight", 3, 2);
    Run(2);
    // The ramp in column 3 meets the left end of the piece in column 4, so only the right end
    // keeps its posts.
    EXPECT_EQ(posts(), 1);
    ramp->StartDeletionProcess(true, false);
    Run(2);
    EXPECT_EQ(posts(), 2);
    // Beside one that lies across the cushion would hang in the air.
    Lay("StandardRampTop", 3, 2);
    Run(2);
    EXPECT_EQ(posts(), 2);
}

TEST_F(TracksideTest, CarsFallWhenTheirTrackIsTakenAway)
{
    const Ref<GridObject> piece = Lay("StraightHorizontal", 4, 2);
    const Ref<Engine> here = PutEngine("CHUFFO_CLASSIC", Above(4, 2));
    Lay("StraightHorizontal", 1, 4);
    // The second engine stands on another row. It shows that only the car above the deleted piece
    // loses its path.
    const Ref<Engine> elsewhere = PutEngine("FERROW_CLASSIC", Above(1, 4));
    EXPECT_TRUE(here->CurrentTrackPath());
    piece->StartDeletionProcess(true, false);
    Run(1);
    EXPECT_FALSE(here->CurrentTrackPath());
    EXPECT_TRUE(elsewhere->CurrentTrackPath());

    // Nor does one take them along that lies elsewhere within the same frame.
    const Ref<GridObject> carried = TileAt(1, 4)->SnappedObject();
    // The piece is lifted, carried from column 1 to column 6 and snapped again before a single
    // step runs. No frame sees it missing, yet the engine it left behind must lose its path.
    carried->OnRemovedFromGrid();
    carried->Owner()->SetPosition(Above(6, 4));
    carried->SnapToGrid(false, false);
    Run(1);
    EXPECT_FALSE(elsewhere->CurrentTrackPath());
}

// Its last cars stand at the end, one in the other.
TEST_F(TracksideTest, ATrainThatIsLongerThanItsLineStaysWhenTheNextPieceGoesAgain)
{
    Lay("StraightHorizontal", 4, 2);
    Lay("StraightHorizontal", 5, 2);
    const std::vector<Ref<BasicTrain>> cars = PutTrain(Above(4, 2), EAST);
    const Ref<GridObject> next = Lay("StraightHorizontal", 3, 2);
    Run(2);
    next->StartDeletionProcess(true, false);
    Run(2);
    // Comparing the whole list shows that no car came loose and that none changed its place in the
    // train.
    EXPECT_EQ(cars[0]->GetAllTrains(), cars);

    // Also when it turns, as it does there most of the time.
    Go();
    ASSERT_TRUE(RunUntil([&] { return cars[0]->CurrentState() == eTrainState::TURN; }, 600, FRAME));
    // The piece comes and goes without a step in between, while the engine is in the middle of its
    // turn. The second that follows would show a car being lost.
    Lay("StraightHorizontal", 3, 2)->StartDeletionProcess(true, false);
    Run(60, FRAME);
    EXPECT_EQ(cars[0]->GetTrainLength(), 4);
}

// Whoever shows the engines would look for the next one in the middle of the way to another screen.
TEST_F(TracksideTest, NobodyFallsWhenTheWholeLayoutGoes)
{
    struct sListener : Object, IObserver
    {
        // Any notice counts, whatever it carries, so the trains must keep entirely quiet while
        // their layout is destroyed.
        void OnNotify(Ref<ISubject>, const Value&) override { ++m_Count; }
        int m_Count = 0;
    } listener;
    LayStraight(2);
    PutEngine("CHUFFO_CLASSIC", Above(4, 2));
    Trains()->RegisterObserver(&listener);
    DestroyNow(Layout()->Owner());
    EXPECT_EQ(listener.m_Count, 0);
}

TEST_F(TracksideTest, AStationGivesOneWagonAtATime)
{
    const auto station = LayAcross("FoundryVertical", 3, 2)->GetGridComponent<BaseStation>();
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    // The station gets a few steps to make its wagon, which then waits as an inactive object until
    // a train comes.
    Run(5);
    ASSERT_TRUE(station->WagonInstance());
    const Ref<BasicTrain> wagon = station->WagonInstance();
    EXPECT_FALSE(wagon->Owner()->IsActive());
    Go();
    EXPECT_TRUE(RunUntil([=] { return engine->GetTrainLength() == 2; }, 600, FRAME));
    // The car that was coupled is the very object that had been waiting, not another one made in
    // its place.
    EXPECT_EQ(engine->GetLastTrain(), wagon);
    EXPECT_TRUE(Layout()->GetStationHandler()->WagonExistsForStation(station));
    // Its own again and again, but no second one.
    Run(900, FRAME);
    EXPECT_EQ(engine->GetTrainLength(), 2);

    // Moving the station doesn't touch what it has given.
    const Ref<GridObject> piece = station->GetGridObject();
    // The station is taken off the grid and loaded again. A Ref turns false once its object is
    // destroyed, so the check below finds out whether the wagon outlived this.
    piece->OnRemovedFromGrid();
    piece->LoadToGrid(true, true);
    EXPECT_TRUE(wagon);
    // When the wagon has gone, the next is ready.
    wagon->GetGridObject()->StartDeletionProcess(true, false);
    Run(2);
    EXPECT_FALSE(Layout()->GetStationHandler()->WagonExistsForStation(station));
    EXPECT_TRUE(station->WagonInstance());
    // Or another one.
    const Ref<BasicTrain> next = station->WagonInstance();
    Layout()->ResetAllStationCraftRepresentation();
    Run(2);
    // The variable is const and keeps pointing to the same wagon, so it can only be false because
    // the reset destroyed that wagon.
    EXPECT_FALSE(next);
    EXPECT_TRUE(station->WagonInstance());
}

// The main menu shows the board in another size, and a train may stand at a station there.
TEST_F(TracksideTest, AWagonIsAsLargeAsItsTrainWhateverTheSizeOfTheBoard)
{
    LayAcross("FoundryVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Run(5);
    // The board grows only after the station has had time to ready its wagon, so the size at that
    // moment must not be the one the wagon keeps.
    Layout()->Owner()->SetLocalScale({4, 4, 4});
    Go();
    // The limit is four times the usual 600 frames, as the board is four times as large.
    ASSERT_TRUE(RunUntil([=] { return engine->GetTrainLength() == 2; }, 2400, FRAME));
    // Local scales are compared, because engine and wagon must match under the same enlarged
    // board.
    EXPECT_NEAR(engine->GetLastTrain()->Owner()->LocalScale().x, engine->Owner()->LocalScale().x, 0.001f);
}

TEST_F(TracksideTest, AStationPutsNoWagonBetweenTwoTrains)
{
    LayAcross("FoundryVertical", 4, 2);
    LayStraight(2);
    const Ref<Engine> first = PutEngine("CHUFFO_CLASSIC", Above(2, 2));
    PutEngine("FERROW_CLASSIC", Above(1, 2));
    Go();
    // At x = 6 the first engine has left the station in column 4 behind, with the second one close
    // after it. A length of 1 means that neither a wagon nor the other engine was coupled.
    EXPECT_TRUE(RunUntilAt(first, 6));
    EXPECT_EQ(first->GetTrainLength(), 1);
}

TEST_F(TracksideTest, AWallBurstsOnceAndIsWholeAgainWhenTheTrainHasGone)
{
    const Ref<GridObject> piece = LayAcross("IceWallVertical", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<SceneObject> block = piece->GetGridComponent<CrashWall>()->CrashObjects().at(0)->Owner();
    // The wall gets a second to settle, since the place noted next is later compared exactly.
    Run(60, FRAME);
    const Vector3 place = block->LocalPosition();
    Go();
    EXPECT_TRUE(RunUntil([=] { return block->LocalPosition() != place; }, 600, FRAME));
    // The wall is in column 4, so it must burst between 3.0 and 3.8, when the front of the engine
    // reaches it and not its middle.
    EXPECT_NEAR(engine->Owner()->Position().x, 3.4f, 0.4f);
    EXPECT_TRUE(RunUntilAt(engine, 4));
    Trains()->SetTargetSpeedWithUIUpdate(0);
    EXPECT_TRUE(RunUntil([=] { return block->LocalScale().x < 0.01f; }, 600, FRAME));
    // Place and size are both needed: a block that is back where it belongs but still tiny is not
    // whole yet.
    const auto isWhole = [=] { return block->LocalPosition() == place && block->LocalScale().x > 0.9f; };
    // The engine was stopped at the wall's own column. For five seconds the wall must not come
    // back around it.
    EXPECT_FALSE(RunUntil(isWhole, 300, FRAME)) << "the train stands in it";
    Go();
    EXPECT_TRUE(RunUntil(isWhole, 600, FRAME));
}

// As in the menu, where several stand side by side.
TEST_F(TracksideTest, AWallWaitsForTheTrainInItWhateverLayoutIsTheCurrentOne)
{
    const Ref<GridObject> piece = LayAcross("IceWallVertical", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<SceneObject> block = piece->GetGridComponent<CrashWall>()->CrashObjects().at(0)->Owner();
    Go();
    ASSERT_TRUE(RunUntil([=] { return engine->Owner()->Position().x > 3.9f; }, 600, FRAME));
    Trains()->SetTargetSpeedWithUIUpdate(0);
    // From here on the current board is another one than the wall's. A wall that asked the current
    // board for trains would find none and grow back within the ten seconds.
    Board::SetCurrent(BuilderMode::GetEmptyBuilderMode());
    RunFor(10);
    EXPECT_LT(block->LocalScale().x, 0.01f);
}

TEST_F(TracksideTest, ThePaintShopPaintsAnEngineForAWhile)
{
    LayAcross("PaintWorkshopVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    EXPECT_EQ(PaintOn(engine), 0);
    Go();
    // Full paint is exactly 1, so this waits until the paint has stopped growing, not for the
    // first trace of it.
    EXPECT_TRUE(RunUntil([&] { return PaintOn(engine) == 1; }, 300, FRAME));
    EXPECT_TRUE(Load<Texture>("Textures/Decals/Paint")->IsRepeated()) << "elsewhere than on the roof it would be a stripe";
    Trains()->SetTargetSpeedWithUIUpdate(0);
    // 240 frames are four seconds in which nothing may fade. The 120 after them make six, by which
    // time the paint must be gone.
    EXPECT_FALSE(RunUntil([&] { return PaintOn(engine) < 1; }, 240, FRAME)) << "it sticks for five seconds";
    EXPECT_TRUE(RunUntil([&] { return PaintOn(engine) == 0; }, 120, FRAME));
}

TEST_F(TracksideTest, ThePaintShopPaintsAWagonThatIsPushedIntoIt)
{
    LayAcross("PaintWorkshopVertical", 4, 2);
    LayStraight(2);
    const Ref<Wagon> wagon = PutWagon("CAKE", Above(2, 2));
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    // The engine is coupled behind the wagon, which stands one column further on, so the wagon
    // gets to the shop first.
    wagon->AttachTrain(engine);
    Go();
    EXPECT_TRUE(RunUntil([&] { return PaintOn(wagon) == 1; }, 300, FRAME));
    // At the moment the wagon is fully painted the engine has none, so each car is painted by
    // itself and not the train as a whole.
    EXPECT_EQ(PaintOn(engine), 0);
}

TEST_F(TracksideTest, AnEngineIsAStreakOfLightOnlyInTheGateOfWarp)
{
    Lay("WarpspaceGateBoosterHorizontal", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    // The chassis is looked up by name in the whole world, which works because there is only one
    // engine.
    const auto isSeen = [&] { return m_World->Find("Chassis")->GetBelow<MeshRenderer>()->IsActiveAndEnabled(); };
    Run(5);
    EXPECT_TRUE(isSeen());
    const Ref<SceneObject> whirl = engine->GetTrainVFXController()->Owner()->Child("Whirl");
    Go();
    EXPECT_TRUE(RunUntil([&] { return !isSeen(); }, 300, FRAME));
    const Quaternion before = whirl->LocalRotation();
    // Six frames are a tenth of a second, so more than 20 degrees means over 200 degrees a second.
    Run(6, FRAME);
    EXPECT_GT(Quaternion::Angle(before, whirl->LocalRotation()), 20) << "stars whirl where it is";
    EXPECT_TRUE(RunUntil(isSeen, 300, FRAME));
    EXPECT_FALSE(whirl->IsActive());
    // The engine has to reach the buffer, turn and enter the gate again, hence the longer limit.
    EXPECT_TRUE(RunUntil([&] { return !isSeen(); }, 900, FRAME)) << "it comes back";
    // It crashes while it is hidden. The chassis must show at once, without another step.
    engine->CrashTrain();
    EXPECT_TRUE(isSeen());
}

TEST_F(TracksideTest, TheRollingBridgeRaisesItsArmsBehindATrain)
{
    const Ref<GridObject> bridge = LayAcross("RollingBridge", 4, 2);
    LayStraight(2);
    PutEngine("CHUFFO_CLASSIC", Above(2, 2));
    Run(5);
    Ref<MeshRenderer> arms;
    for (const Ref<MeshRenderer>& part : bridge->Owner()->GetAllBelow<MeshRenderer>())
        if (part->Owner()->Name() == "Arms")
            arms = part;
    ASSERT_TRUE(arms);
    // The top of the arms as they are drawn, so it makes no difference which part of the bridge
    // moves them.
    const auto height = [&] { return arms->WorldBounds().m_Max.y; };
    const float rest = height();
    Go();
    EXPECT_TRUE(RunUntil([&] { return height() > rest + 0.3f; }, 300, FRAME));
    EXPECT_TRUE(RunUntil([&] { return height() < rest + 0.01f; }, 100, FRAME));
}

TEST_F(TracksideTest, AnEngineHopsAsItTurnsButNotThroughARoof)
{
    LayAcross("GrassHillTunnelVertical", 4, 2);
    LayStraight(2);
    // Column 4 lies inside the tunnel and column 7 under the open sky.
    for (const int column : {4, 7})
    {
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(column, 2));
        engine->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
        float highest = 0;
        for (int frame = 0; frame < 60; ++frame)
        {
            Run(1, FRAME);
            highest = std::max(highest, engine->Owner()->Position().y);
        }
        // One line checks both cases: above 0.2 is required in column 7 and forbidden in column 4.
        // The height is printed if it fails.
        EXPECT_EQ(highest > 0.2f, column == 7) << highest;
        EXPECT_LT(engine->Owner()->Forward().x, -0.99f);
        // The next engine must have the line to itself, or the two could meet.
        DestroyNow(engine->GetGridObject()->Owner());
    }
}

TEST_F(TracksideTest, WheelsTurnWhileTheEngineRuns)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Run(5);
    const Ref<MeshRenderer> wheel = m_World->Find("FrontLeft")->GetBelow<MeshRenderer>();
    ASSERT_TRUE(wheel);
    // The stretch is short because Angle gives the smaller angle between two rotations, at most
    // 180, and a wheel that had gone round once would seem to stand still. Over 5 degrees in three
    // frames is more than 100 a second.
    const auto turn = [&]
    {
        const Quaternion before = wheel->Owner()->LocalRotation();
        Run(3, FRAME);
        return Quaternion::Angle(before, wheel->Owner()->LocalRotation());
    };
    EXPECT_EQ(turn(), 0);
    Go();
    Run(30, FRAME);
    EXPECT_GT(turn(), 5);
    engine->CrashTrain();
    EXPECT_EQ(turn(), 0);
}

TEST_F(TracksideTest, ABoosterMakesTrainsFaster)
{
    LayAcross("StandardBoostVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    EXPECT_TRUE(RunUntilAt(engine, 2));
    // The booster is in column 3, so the speed is read one column before it and one after.
    const float before = engine->CurrentSpeedFactor();
    EXPECT_TRUE(RunUntilAt(engine, 4));
    EXPECT_GT(engine->CurrentSpeedFactor(), before + 0.5f);
}

TEST_F(TracksideTest, SnowFliesFromWheelsOnlyWhereItIsFrozen)
{
    OpenEmpty({14, 3});
    Lay("FrozenLoop", Above(6, 1));
    LayStraight(1);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 1));
    const auto snows = [=] { return engine->GetTrainVFXController()->Owner()->Child("SnowLeft")->Get<ParticleSystem>()->IsPlaying(); };
    Go();
    EXPECT_TRUE(RunUntil(snows, 600, FRAME));
    // The loop is around column 6. By x = 10 the engine is on plain track and the snow must have
    // stopped.
    ASSERT_TRUE(RunUntilAt(engine, 10));
    EXPECT_FALSE(snows());
}

TEST_F(TracksideTest, TheCapeFromThePhoneBoothWavesAndSomersaultsWithItsEngine)
{
    LayAcross("PhoneBoothBoosterVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<MeshRenderer> cape = engine->GetTrainVFXController()->Owner()->Child("Cape")->Get<MeshRenderer>();
    EXPECT_FALSE(cape->Owner()->IsActive());
    Go();
    ASSERT_TRUE(RunUntilAt(engine, 5));
    EXPECT_TRUE(cape->Owner()->IsActive());
    EXPECT_GT(cape->SharedMaterial()->GetNumber("_Speed"), 10);
    // Only the inner node is tipped, not the engine's owner. A cape that hangs below that node has
    // an upward y of cos 120 = -0.5, and one that doesn't would stay near 1.
    engine->Owner()->Child("Sway/Whole")->SetLocalAngles({120, 0, 0});
    EXPECT_LT(cape->Owner()->Up().y, -0.4f);
}

TEST_F(TracksideTest, WhoLeapsAgainstATallPieceFallsAndWhoDrivesThroughDoesNot)
{
    // The windmill is the tall piece. Plain straight track in its place shows that the leap alone
    // does no harm.
    for (const char* const id : {"WindmillVertical", "StraightVertical"})
    {
        OpenEmpty({14, 3});
        LayAcross(id, 7, 1);
        LayStraight(1);
        const Ref<Engine> driver = PutEngine("CHUFFO_CLASSIC", Above(5, 1));
        Go();
        ASSERT_TRUE(RunUntilAt(driver, 9));
        EXPECT_TRUE(m_Crashed.empty()) << id;
        DestroyNow(driver->GetGridObject()->Owner());

        // Ramps on both sides of column 7 make the next engine leap over the piece it could drive
        // through before.
        Lay("StandardRampRight", Above(6, 1));
        Lay("StandardRampLeft", Above(8, 1));
        Run(2);
        PutEngine("CHUFFO_CLASSIC", Above(4, 1));
        Go();
        RunFor(3);
        // A crash is required for the windmill and forbidden for the straight piece.
        EXPECT_EQ(m_Crashed.empty(), std::string_view(id) == "StraightVertical") << id;
        // The list outlives the round, and the next one begins by expecting it to be empty.
        m_Crashed.clear();
    }
}
}
