// Trains that meet each other, buffers and the ground.
#include "core/extensions/SceneObjectExtensions.h"
#include "core/time/PauseManager.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/tables/TrayItemData.h"
#include "game/stunts/trackside/Bumper.h"
#include "game/track/VehicleBase.h"
#include "game/track/events/TrackClatter.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/TrainCameraAnchors.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/looks/TrainBuilder.h"
#include "game/trains/looks/TrainVFXController.h"
#include "tests/support/BoardTest.h"

namespace game
{
// Most tests use the line that the constructor lays: 20 tiles in row 1, running along x, with a
// buffer at each end. Those that need a junction, a ring or a short line open another board in its
// place. A test puts cars on the track, sets them going, runs until something happens or some time
// has passed, and then checks places, the order of the cars and m_Crashed. That list grows with
// each crash, so tests that expect crashes in several rounds clear it in between.
class MeetingsTest : public BoardTest
{
protected:
    // In the middle of a line, with a way towards the child.
    void OpenJunction(int width)
    {
        // The T-shaped piece lies in the middle of row 2, and two vertical pieces lead from it
        // down to row 0. With a width of 9 the junction is in column 4, with 7 in column 3.
        OpenEmpty({width, 5});
        Lay("BottomTShapeHorizontal", width / 2, 2);
        for (const int row : {0, 1})
            Lay("StraightVertical", width / 2, row);
        LayStraight(2);
        Run(2, FRAME);
    }
    // One long straight line between two buffers.
    MeetingsTest()
    {
        OpenEmpty({20, 3});
        LayStraight(1);
    }

    // A tenth of a second, for tests in which a car covers a long way between two frames.
    static constexpr float LONG_FRAME = 0.1f;

    void OpenRing()
    {
        // The corners are in columns 1 and 6 of rows 1 and 3. Four straight pieces join them along
        // each row and one at each side, which makes 14 pieces.
        OpenEmpty({8, 5});
        Lay("TopRightTurn", Above(1, 1));
        Lay("TopLeftTurn", Above(6, 1));
        Lay("BottomRightTurn", Above(1, 3));
        Lay("BottomLeftTurn", Above(6, 3));
        for (int column = 2; column < 6; ++column)
            for (const int row : {1, 3})
                Lay("StraightHorizontal", Above(column, row));
        for (const int column : {1, 6})
            Lay("StraightVertical", Above(column, 2));
        Run(2, FRAME);
    }

    // Puts the engine onto row 1, the line of the constructor. Where two engines meet, the second
    // gets another id, so that m_Crashed tells which one was lost.
    Ref<Engine> EngineAt(float x, Vector3 forward, const std::string& id = "CHUFFO_CLASSIC") { return PutEngine(id, {x, 0, 1}, forward); }
    Ref<Wagon> WagonAt(float x, Vector3 forward) { return PutWagon("ICE_CREAM", {x, 0, 1}, forward); }
    // The place along x only, which is enough on a line in one row. Tests with junctions compare
    // whole positions.
    static float PlaceOf(Ref<BasicTrain> car) { return car->Owner()->Position().x; }

    // One behind the other, hook to hook.
    void ExpectConvoy(const std::vector<Ref<BasicTrain>>& cars)
    {
        // The list begins with the driver, so the cars must be given in the order in which they
        // drive now, not in the order in which they were put down.
        EXPECT_EQ(cars[0]->GetAllTrains(), cars);
        // The middles of two coupled cars are half of each length apart: cars 1.0 and 0.8 long
        // would be 0.9 apart. The sign is dropped, so this holds in both directions. With a single
        // car only the list is checked.
        for (std::size_t i = 1; i < cars.size(); ++i)
            EXPECT_NEAR(std::abs(PlaceOf(cars[i]) - PlaceOf(cars[i - 1])), (cars[i]->Length() + cars[i - 1]->Length()) / 2, 0.01f) << i;
    }
};

TEST_F(MeetingsTest, ATrainThatTurnsAtABufferIsLedByItsLastWagon)
{
    const std::vector<Ref<BasicTrain>> cars = PutTrain({15, 0, 1}, EAST);
    Go();
    // Becoming the driver isn't enough, as the last wagon may still be turning. It must be driving
    // again.
    ASSERT_TRUE(RunUntil([&] { return cars[3]->IsDriver() && cars[3]->CurrentState() == eTrainState::DRIVING; }, 150, FRAME));
    RunFor(2);
    // The same four cars in reverse order: the engine is now pulled at the end.
    ExpectConvoy({cars[3], cars[2], cars[1], cars[0]});
    EXPECT_LT(cars[3]->Owner()->Forward().x, -0.99f);
    EXPECT_LT(PlaceOf(cars[0]), 18) << "it runs back";
}

TEST_F(MeetingsTest, EachCarKnowsTheTileThatItsTrainComesToNext)
{
    // The engine stands at 15 and its wagons behind it, yet each car gives the tile at 16, because
    // the answer is that of the train and not of the car's own place.
    for (const Ref<BasicTrain>& car : PutTrain({15, 0, 1}, EAST))
        EXPECT_EQ(car->GetNextTile(), Layout()->GetGridHandler()->GetTileFromWorldPosition({16, 0, 1}));
    EXPECT_FALSE(EngineAt(0, WEST, "WENDLE_CLASSIC")->GetNextTile()) << "there the board ends";
}

// A buffer may still be on its way there.
TEST_F(MeetingsTest, WithoutBuffersAnEngineTurnsAtBothEndsOfItsLine)
{
    OpenEmpty({8, 3});
    // Three tiles in columns 2 to 4, so the track reaches from 1.5 to 4.5. Those are the places
    // where the engine has to turn.
    for (int column = 2; column < 5; ++column)
        Lay("StraightHorizontal", column, 1);
    Run(2);
    // The buffers are switched off, so nothing but the end of the track can turn the engine.
    for (const Ref<Bumper>& buffer : FindAll<Bumper>())
        buffer->Owner()->SetActive(false);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(3, 1), WEST);
    Go();
    // Both start beyond the other end, so that the first frame replaces them. The loop also stops
    // if the engine is gone, as its place could no longer be read.
    float least = 9, most = 0;
    for (int i = 0; i < 160 && engine; ++i)
    {
        Run(1);
        least = std::min(least, PlaceOf(engine));
        most = std::max(most, PlaceOf(engine));
    }
    EXPECT_TRUE(m_Crashed.empty());
    EXPECT_NEAR(least, 1.5f, 0.05f);
    EXPECT_NEAR(most, 4.5f, 0.05f);
}

TEST_F(MeetingsTest, EnginesThatMeetTurnBack)
{
    // They start six tiles apart and look at each other. Both have to turn, and neither may have
    // passed through the other.
    const Ref<Engine> one = EngineAt(6, EAST), other = EngineAt(12, WEST, "SAFFRA_SWEET");
    Go();
    RunFor(4);
    EXPECT_LT(one->Owner()->Forward().x, -0.99f);
    EXPECT_GT(other->Owner()->Forward().x, 0.99f);
    EXPECT_LT(PlaceOf(one) + 1, PlaceOf(other));
    EXPECT_TRUE(m_Crashed.empty());
}

// Weak devices draw no more frames, and all miss some now and then.
TEST_F(MeetingsTest, FastEnginesThatMeetInALongFrameTurnBackToo)
{
    // The start moves by a twentieth of a tile each time, so that the engines meet at different
    // moments within a long frame. One start alone could be lucky.
    for (const float place : {4.0f, 4.05f, 4.1f, 4.15f, 4.2f})
    {
        OpenEmpty({16, 3});
        LayStraight(1);
        for (const Ref<Engine>& engine : {EngineAt(place, EAST), EngineAt(11, WEST, "SAFFRA_SWEET")})
            engine->AddBooster(eTrainVFXType::BOOST);
        Go();
        Run(25, LONG_FRAME);
        EXPECT_EQ(m_Crashed, std::vector<std::string>()) << place;
    }
}

TEST_F(MeetingsTest, AFastTrainKeepsTogetherInLongFrames)
{
    const std::vector<Ref<BasicTrain>> cars = PutTrain({4, 0, 1}, EAST);
    for (int boosts = 0; boosts < 3; ++boosts)
        cars[0]->AddBooster(eTrainVFXType::BOOST);
    Go();
    for (int frame = 0; frame < 20; ++frame)
    {
        Run(1, LONG_FRAME);
        // Checked after each of the 20 frames, since a gap could open in one and close again in
        // the next.
        ExpectConvoy(cars);
    }
}

// One rolls on through the slide, and the other one's wagon stands at its end.
TEST_F(MeetingsTest, WhenAllStopNobodyRunsIntoAnotherInAStunt)
{
    OpenMap("Configs/ShowcaseMaps/IphoneMode/Showcase1");
    Go();
    const auto isInStunt = [](const Ref<BasicTrain>& car) { return car->CurrentState() == eTrainState::ACTION; };
    // All cars have to be in a stunt at once when the lever goes to zero, or nobody would have to
    // wait inside one.
    ASSERT_TRUE(RunUntil([&] { return std::ranges::all_of(Trains()->TrainsOnTrack(), isInStunt); }, 600));
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(4);
    // Somebody still has to be in a stunt after four seconds. Otherwise all would have driven out
    // before they stopped, and the case would not have been tried.
    EXPECT_TRUE(std::ranges::any_of(Trains()->TrainsOnTrack(), isInStunt));
    for (const Ref<BasicTrain>& car : Trains()->TrainsOnTrack())
        EXPECT_FALSE(car->TrainIsMoving()) << car->TrainId() << " stands, but its wheels turn";
    Go();
    RunFor(4);
    EXPECT_EQ(m_Crashed, std::vector<std::string>());
    EXPECT_TRUE(std::ranges::all_of(Trains()->TrainsOnTrack(), [](const Ref<BasicTrain>& car) { return car->TrainIsMoving(); }));
}

// There he can neither be coupled nor turn back, so he drove through the other. Who went in slowly stays slow, whatever the lever says.
TEST_F(MeetingsTest, WhoCatchesUpWithAnotherInAStuntStaysBehind)
{
    Lay("StandardSpinRail", Above(8, 1));
    const Ref<Engine> slow = EngineAt(6, EAST), fast = EngineAt(4, EAST, "SAFFRA_SWEET");
    // The slow engine enters the spin rail at a fifth of the speed. Only then does the lever go
    // up, so the other one comes after it much faster.
    Trains()->SetTargetSpeedWithUIUpdate(TrainController::GO_SPEED / 5);
    ASSERT_TRUE(RunUntil([&] { return slow->CurrentState() == eTrainState::ACTION; }, 300, FRAME));
    Go();
    bool isMoving = true;
    int stops = 0;
    while (PlaceOf(slow) < 12)
    {
        Run(1, FRAME);
        ASSERT_LT(PlaceOf(fast), PlaceOf(slow) - 0.3f);
        // Counts each change from moving to standing. One stop is allowed when it catches up, but
        // not stopping and starting again in every few frames.
        stops += std::exchange(isMoving, fast->TrainIsMoving()) && !isMoving;
    }
    EXPECT_LE(stops, 1) << "from then on it runs smoothly";
    EXPECT_TRUE(m_Crashed.empty());
}

// Whoever hops before a buffer notices nobody. The next one stood inside it then, and one of both was lost.
TEST_F(MeetingsTest, WhoFollowsWaitsWhileAnotherTurnsAtABuffer)
{
    // The gaps decide what the second engine is doing when the first one reaches the buffer, from
    // right behind it to almost two tiles away.
    for (const float gap : {0.8f, 1.2f, 1.5f, 1.9f})
    {
        const Ref<Engine> first = EngineAt(3, WEST), next = EngineAt(3 + gap, WEST, "SAFFRA_SWEET");
        Go();
        for (int frame = 0; frame < 150; ++frame)
        {
            Run(1, FRAME);
            ASSERT_TRUE(m_Crashed.empty()) << gap;
            // Both look west, so the one that follows must stay at the larger x in every frame,
            // also while the first one is turning.
            ASSERT_GT(PlaceOf(next), PlaceOf(first) + 0.3f) << gap;
        }
        // Both are removed, so the next gap starts on an empty line.
        DestroyNow(first->GetGridObject()->Owner());
        DestroyNow(next->GetGridObject()->Owner());
    }
}

TEST_F(MeetingsTest, EnginesThatMeetOnARingTurnBackToo)
{
    OpenRing();
    // Both look east but on opposite sides of the ring, so they go around it in opposite
    // directions and meet.
    const Ref<Engine> near = PutEngine("CHUFFO_CLASSIC", Above(3, 1), EAST), far = PutEngine("SAFFRA_SWEET", Above(3, 3), EAST);
    Go();
    // Looking west isn't enough, since an engine that went on around the ring would look west too,
    // but on the other's row. So its row is checked as well.
    const auto isOnItsWayBack = [](const Ref<Engine>& engine, int row)
    { return engine->Owner()->Forward().x < -0.99f && std::abs(engine->Owner()->Position().z - Above(3, row).z) < 0.1f; };
    EXPECT_TRUE(RunUntil([&] { return isOnItsWayBack(near, 1) && isOnItsWayBack(far, 3); }, 300, FRAME));
}

TEST_F(MeetingsTest, ABoostEndsAndAToySlowsATrainOnlyWhileItIsInTheWay)
{
    const Ref<Engine> engine = EngineAt(2, EAST);
    Go();
    RunFor(0.5f);
    EXPECT_FLOAT_EQ(engine->CurrentSpeedFactor(), 1);
    const Ref<ParticleSystem> flames = engine->GetTrainVFXController()->Owner()->Child("Boost")->Get<ParticleSystem>();
    engine->AddBooster(eTrainVFXType::BOOST);
    // Kept in order to show that a second boost adds to the first and doesn't just replace it.
    const float once = engine->CurrentSpeedFactor();
    EXPECT_GT(once, 1.5f);
    engine->AddBooster(eTrainVFXType::BOOST);
    EXPECT_GT(engine->CurrentSpeedFactor(), once);
    EXPECT_TRUE(flames->IsPlaying());
    // Compared exactly: when a boost or a toy no longer acts, the factor has to be 1 again,
    // without a rest that could add up.
    const auto isAsBefore = [&] { return engine->CurrentSpeedFactor() == 1; };
    EXPECT_TRUE(RunUntil(isAsBefore, 240, FRAME));
    EXPECT_FALSE(flames->IsPlaying());

    const float ahead = PlaceOf(engine) < 10 ? 1.5f : -1.5f;
    Lay("RoundTree", engine->Owner()->Position() + engine->Owner()->Forward() * std::abs(ahead));
    // The tree slows the engine only as long as it is being pushed. After that the factor has to
    // come back by itself.
    EXPECT_TRUE(RunUntil([&] { return engine->CurrentSpeedFactor() < 1; }, 120, FRAME)) << "it pushes the tree";
    EXPECT_TRUE(RunUntil(isAsBefore, 600, FRAME));
}

TEST_F(MeetingsTest, ToysThatSlideStayWhereTheyAreBelowWhatAFingerCarries)
{
    // Lays a tree and lets physics move it. With kinematics on it would stay in its place whatever
    // touched it, and the test would show nothing.
    const auto layLoose = [this](int column)
    {
        const Ref<GridObject> toy = Lay("CedarTree", column, 2);
        toy->Owner()->GetBelow<PhysicsComponent>()->DisableKinematics();
        return toy;
    };
    // Different kinds of things are carried, since each has a shape of its own that could push the
    // toy.
    for (const char* const id : {"RoundTree", "StraightHorizontal", "WindmillVertical", "GrassMountain"})
    {
        OpenEmpty({20, 5});
        for (int column = 2; column < 10; ++column)
            Lay("Sand", column, 2);
        const Ref<GridObject> toy = layLoose(5), held = TakeOutOfTray(id);
        // The held thing goes in steps of a tenth from column 2 to 9, right across the toy in
        // column 5. It must not have pushed it as far as a tenth of a tile.
        for (float x = 2; x < 9; x += 0.1f)
            CarryTo(held, Above(0, 2) + Vector3{x, 0, 0});
        EXPECT_LT(Vector3::Distance(toy->Owner()->Position(), Above(5, 2)), 0.1f) << id;
    }

    // Once it lies there, they stand on it.
    Drop("StraightHorizontal", 14, 2);
    const Ref<GridObject> toy = layLoose(14);
    // Once the track lies there it has to carry the toy. A toy that kept sliding or trembling
    // would never fall asleep.
    EXPECT_TRUE(RunUntil([&] { return toy->Get<RigidBody>()->IsAsleep(); }, 120, FRAME));
}

// While another layout is the current one.
TEST_F(MeetingsTest, AToyThatStillSlidesGoesWithItsLayoutWithoutAnError)
{
    const Ref<BuilderMode> layout = Layout();
    // Hands the tree to the layout's own physics controller, so that this still has something to
    // move when the layout goes.
    layout->GetPhysicsController()->HandlePhysicsComponentsMovement(Lay("CedarTree", 4, 2)->Owner()->GetBelow<PhysicsComponent>());
    // An empty reference means that there is no current layout. Taking the old one down must
    // therefore not depend on finding it through ToolProvider. The test has no check of its own:
    // it is enough that this runs without an error.
    ToolProvider::SetCurrentBuilderMode(Ref<Board>());
    DestroyNow(layout->Owner());
}

TEST_F(MeetingsTest, TrainsStartAndStopSoftly)
{
    const Ref<Engine> engine = EngineAt(4, EAST);
    Go();
    RunFor(0.1f);
    // After a tenth of a second the engine has come less than a tenth of a tile, so it doesn't
    // jump to full speed.
    EXPECT_LT(PlaceOf(engine), 4.1f);
    RunFor(1);
    const float start = PlaceOf(engine);
    RunFor(0.5f);
    PauseManager::Instance()->Pause();
    RunFor(1);
    PauseManager::Instance()->Resume();
    const float brakedAt = PlaceOf(engine);
    // It has driven for half a second at full speed, which makes half of GO_SPEED. The second
    // spent in the pause must add nothing to that.
    EXPECT_NEAR(brakedAt, start + TrainController::GO_SPEED / 2, 0.1f);
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(1);
    // With the lever at zero it still rolls on a little before it stands.
    EXPECT_GT(PlaceOf(engine), brakedAt + 0.1f);
}

TEST_F(MeetingsTest, AnEngineSpinsOneAndAHalfTimesBeforeABufferAndHalfATimeBeforeAnother)
{
    const auto spin = [&](Ref<Engine> engine)
    {
        const auto isTurning = [&] { return engine->CurrentState() == eTrainState::TURN; };
        EXPECT_TRUE(RunUntil(isTurning, 200, FRAME));
        float angle = 0;
        // The angle between two rotations is never more than half a turn, so comparing start and
        // end would hide a full one. Adding up small steps gives about 540 degrees for one and a
        // half turns and 180 for half a turn, and the limits of 400 and 200 lie between these.
        for (Quaternion last = engine->Owner()->Rotation(); isTurning(); last = engine->Owner()->Rotation())
        {
            Run(1, FRAME);
            angle += Quaternion::Angle(last, engine->Owner()->Rotation());
        }
        return angle;
    };
    const Ref<Engine> engine = EngineAt(17, EAST);
    Go();
    EXPECT_GT(spin(engine), 400);
    // This one looks towards the first, which comes back from the buffer, so it now turns before
    // an engine and not before a buffer.
    EngineAt(10, EAST, "SAFFRA_SWEET");
    EXPECT_LT(spin(engine), 200);
}

// Two tiles are missing behind the ramp.
TEST_F(MeetingsTest, OnlyAFastEngineLeapsOverAWideGap)
{
    // The ramp is in column 7 and the track goes on at 9.5, behind two empty tiles.
    Lay("StandardRampRight", Above(7, 1));
    for (const int column : {8, 9})
        DestroyNow(TileAt(column, 1)->SnappedObject()->Owner());
    for (const bool isFast : {true, false})
    {
        m_Crashed.clear();
        const Ref<Engine> engine = EngineAt(4, EAST);
        // Two boosts in the fast round and none in the slow one. Everything else is the same, so
        // only the speed decides.
        for (int boosts = 0; isFast && boosts < 2; ++boosts)
            engine->AddBooster(eTrainVFXType::BOOST);
        Go();
        // Ends at whichever comes first, the far side or a crash. The next line tells which one it
        // was.
        EXPECT_TRUE(RunUntil([&] { return PlaceOf(engine) > 10.5f || !m_Crashed.empty(); }, 200, FRAME));
        EXPECT_EQ(m_Crashed.empty(), isFast);
        DestroyNow(engine->GetGridObject()->Owner());
    }
}

// Its boost is about to fade, and the last wagon comes to the ramp later than the engine.
TEST_F(MeetingsTest, AWholeTrainLeapsAsItsEngineDoes)
{
    Lay("StandardRampRight", Above(7, 1));
    for (const int column : {8, 9})
        DestroyNow(TileAt(column, 1)->SnappedObject()->Owner());
    const std::vector<Ref<BasicTrain>> cars = PutTrain({3, 0, 1}, EAST);
    Go();
    // The boost is given some way before the ramp, so that it is nearly used up when the last
    // wagon leaps. The wagons have to go by the leap of their engine and not by the speed of the
    // moment.
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(cars[0]) > 4.6f; }, 200, FRAME));
    cars[0]->AddBooster(eTrainVFXType::BOOST);
    EXPECT_TRUE(RunUntil([&] { return PlaceOf(cars[3]) > 10.5f; }, 200, FRAME));
    EXPECT_TRUE(m_Crashed.empty());
}

// It comes down on the edge of a tile: that of the track behind them, and that of what it has leapt over.
TEST_F(MeetingsTest, AWholeTrainLeapsOverTwoRampsThatTouchAndThroughAHoop)
{
    for (const bool isHoop : {false, true})
    {
        if (isHoop)
            Lay("FireHoopJumpRight", Above(7, 1));
        else
        {
            Lay("StandardRampRight", Above(7, 1));
            Lay("StandardRampLeft", Above(8, 1));
        }
        const std::vector<Ref<BasicTrain>> cars = PutTrain({4, 0, 1}, EAST);
        Go();
        // Waits for the last car, since the engine lands first and could get over while a wagon
        // falls.
        EXPECT_TRUE(RunUntil([&] { return PlaceOf(cars[3]) > 9.5f || !m_Crashed.empty(); }, 200, FRAME));
        EXPECT_TRUE(m_Crashed.empty()) << isHoop;
        for (const Ref<BasicTrain>& car : cars)
            DestroyNow(car->GetGridObject()->Owner());
    }
}

// In either direction, though it comes down on the edge of a tile.
TEST_F(MeetingsTest, AnEngineThatLeapsOntoAnotherSuchRampLosesItsWagons)
{
    for (const Vector3 way : {EAST, WEST})
    {
        const bool isEast = way == EAST;
        // Both ramps point the same way, so the second is no landing: whoever flies over the gap
        // comes to the foot of another ramp.
        for (const int column : {8, 10})
            Lay(isEast ? "StandardRampRight" : "StandardRampLeft", Above(column, 1));
        // In both directions the train starts three tiles before its first ramp, at 5 for the one
        // at 8 and at 13 for the one at 10.
        const std::vector<Ref<BasicTrain>> cars = PutTrain({isEast ? 5.0f : 13.0f, 0, 1}, way);
        Go();
        // Three crashes are the three wagons, and the next line shows that the engine is still
        // there.
        EXPECT_TRUE(RunUntil([&] { return m_Crashed.size() == 3; }, 200, FRAME)) << isEast;
        EXPECT_TRUE(cars[0]);
        // A new board, because the ramps of this round would stand in the way of the next one,
        // which comes from the other side.
        OpenEmpty({20, 3});
        LayStraight(1);
        m_Crashed.clear();
    }
}

// Who puts two ramps onto a line leaves the piece between them. It has buffers, and they are lower than the flight.
TEST_F(MeetingsTest, AnEngineLeapsOverTheTrackBetweenTwoRamps)
{
    Lay("StandardRampRight", Above(7, 1));
    Lay("StandardRampLeft", Above(9, 1));
    Run(2);
    // The piece between the ramps has to be there still. Without it this would be an ordinary leap
    // over a gap.
    ASSERT_EQ(IdAt(8, 1), "StraightHorizontal");
    const Ref<Engine> engine = EngineAt(4, EAST);
    Go();
    // The sparks show the moment of landing. At that point the engine must be past 8.5, so it has
    // flown over the whole piece and not come down on it.
    const auto sparks = engine->GetTrainVFXController()->Owner()->Child("LandingSparksLeft")->Get<ParticleSystem>();
    EXPECT_TRUE(RunUntil([&] { return sparks->IsPlaying(); }, 200, FRAME));
    EXPECT_GT(PlaceOf(engine), 8.5f);
    EXPECT_TRUE(RunUntil([&] { return PlaceOf(engine) > 10.5f; }, 200, FRAME));
    EXPECT_TRUE(m_Crashed.empty());
}

// It has not passed the foot of the ramp, where the others get ready.
TEST_F(MeetingsTest, AnEngineThatIsPutOnTheSlopeLeapsAsTheOthersDo)
{
    Lay("StandardRampRight", Above(7, 1));
    Lay("StandardRampLeft", Above(9, 1));
    // At 7.3 it stands on the ramp itself, beyond the foot. It has to get ready for the leap from
    // where it is.
    const Ref<Engine> engine = EngineAt(7.3f, EAST);
    Run(2);
    Go();
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) > 8; }, 100, FRAME));
    // By 8 it must be in a jump. If it were merely driving, it would be rolling along the track
    // between the ramps.
    EXPECT_EQ(engine->CurrentActionType(), eActionType::JUMP);
    EXPECT_TRUE(RunUntil([&] { return PlaceOf(engine) > 10.5f; }, 100, FRAME));
}

// Where it turned, the lip would be behind it before it could get ready.
TEST_F(MeetingsTest, AnEngineThatTurnsOnTheLipOfARampLeapsBack)
{
    Lay("StandardRampRight", Above(7, 1));
    Lay("StandardRampLeft", Above(9, 1));
    const Ref<Engine> engine = EngineAt(12, WEST);
    Go();
    // It comes from the east, has leapt, and has just landed on the other ramp. Only in that short
    // moment is it driving again and still on the lip.
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) < 8 && engine->CurrentState() == eTrainState::DRIVING; }, 200, FRAME));
    engine->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
    EXPECT_TRUE(RunUntil([&] { return PlaceOf(engine) > 10.5f || !m_Crashed.empty(); }, 300, FRAME));
    EXPECT_TRUE(m_Crashed.empty());
}

TEST_F(MeetingsTest, AnEngineFallsWhereItsLandingWasCarriedAwayMeanwhile)
{
    Lay("StandardRampRight", Above(7, 1));
    const Ref<GridObject> landing = Lay("StandardRampLeft", Above(9, 1));
    const Ref<Engine> engine = EngineAt(4, EAST);
    Go();
    // At 7.8 it has left the tile of the ramp, which ends at 7.5, so it is in the air when its
    // landing is taken away.
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) > 7.8f; }, 200, FRAME));
    m_Finger.m_Position = OnScreen(Above(9, 1));
    ASSERT_TRUE(landing->OnTouchBegan(m_Finger));
    CarryTo(landing, Above(15, 1));
    LetGo(landing);
    // Makes sure that the landing really lies elsewhere. Had it gone back to its place, the engine
    // would land on it.
    ASSERT_EQ(IdAt(15, 1), "StandardRampLeft");
    EXPECT_TRUE(RunUntil([&] { return !m_Crashed.empty(); }, 100, FRAME));
}

TEST_F(MeetingsTest, ATrainThatIsStoppedInTheAirLandsFirst)
{
    Lay("StandardRampRight", Above(7, 1));
    // Only one tile is missing, so an engine without a boost gets over and the landing is there
    // for it.
    DestroyNow(TileAt(8, 1)->SnappedObject()->Owner());
    const Ref<Engine> engine = EngineAt(4, EAST);
    Go();
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) > 8; }, 200, FRAME));
    // Proves that it is in the air when the lever goes to zero. After that it may not hang there
    // or fall: it comes down and is driving again, though it stands.
    ASSERT_GT(engine->Owner()->Position().y, 0.3f);
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(2);
    ASSERT_TRUE(engine);
    EXPECT_LT(engine->Owner()->Position().y, 0.2f);
    EXPECT_EQ(engine->CurrentState(), eTrainState::DRIVING);
}

TEST_F(MeetingsTest, OnARampOnlyAnEngineKeepsItsFeet)
{
    Lay("StandardRampRight", Above(7, 1));
    const Ref<Engine> engine = EngineAt(7, EAST);
    engine->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
    // On a ramp the engine is able to turn, while a wagon that is told to do the same becomes a
    // wreck at once.
    EXPECT_EQ(engine->CurrentState(), eTrainState::TURN);
    const Ref<Wagon> wagon = WagonAt(7, EAST);
    wagon->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
    EXPECT_TRUE(wagon->IsWreck());
}

TEST_F(MeetingsTest, AWreckIsNobodysCompanionUntilItIsGone)
{
    const Ref<Engine> engine = EngineAt(7, EAST);
    engine->CrashTrain();
    // Ends when it is gone or when it is no longer a wreck. The check below then allows only the
    // first, so a wreck never becomes an engine again. Whether it exists is asked first, as a
    // missing one can't be asked for its state.
    ASSERT_TRUE(RunUntil([&] { return !engine || !engine->IsWreck(); }));
    EXPECT_FALSE(engine);
}

TEST_F(MeetingsTest, AWreckGoesBehindTheThickOfItsPuff)
{
    const Ref<Engine> engine = EngineAt(7, EAST);
    const auto isSeen = [&]
    { return std::ranges::any_of(engine->Owner()->GetAllBelow<MeshRenderer>(), [](const auto& part) { return part->IsEnabled(); }); };
    engine->CrashTrain();
    // The two waits lie just before and just after the delay: a tenth of a second earlier it is
    // still seen, a tenth later it isn't.
    RunFor(TrainWreck::DESPAWN_DELAY - 0.1f);
    ASSERT_TRUE(engine && isSeen());
    RunFor(0.2f);
    // Its parts are only switched off. The object has to stay for a while, because the smoke
    // belongs to it.
    ASSERT_TRUE(engine) << "its smoke goes with it";
    EXPECT_FALSE(isSeen());
}

// In the menu it is larger, and leans.
TEST_F(MeetingsTest, AnEngineIsAtHomeOnItsBoardWhereverThatIs)
{
    const Ref<Engine> engine = EngineAt(7, EAST);
    const Ref<SceneObject> layout = Layout()->Owner();
    layout->SetLocalScale({9, 9, 9});
    layout->SetLocalAngles({330, 0, 0});
    layout->SetLocalPosition({200, 30, 0});
    Run(2);
    // The state changes while the layout is still large and leaning. Places noted in world
    // coordinates now would be wrong once the layout is back to normal.
    engine->SetState(eTrainState::ACTION, false);
    ResetLocalValues(layout);
    // Cleaning up comes after the reset, so the engine has to be found in its old place on the
    // board and looking the same way as before.
    Trains()->CleanUp();
    Run(2);
    ASSERT_TRUE(engine);
    EXPECT_NEAR(PlaceOf(engine), 7, 0.1f);
    EXPECT_GT(engine->Owner()->Forward().x, 0.9f);
}

TEST_F(MeetingsTest, WhoTurnsNeedsItsPlaceAndNobodyOnABridgeAboveIsInTheWay)
{
    const Ref<Engine> turning = EngineAt(9, WEST), behind = EngineAt(11, WEST, "SAFFRA_SWEET");
    turning->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
    // They stand at 9 and 11, so the distance is 2.
    EXPECT_NEAR(Trains()->DistanceToTurning(*behind), 2, 0.01f);
    behind->Owner()->SetPosition({11, 1, 1});
    // One unit higher it counts as being on a bridge, and the answer is so large that nobody would
    // stop for it.
    EXPECT_GT(Trains()->DistanceToTurning(*behind), 100);
    // Now it is put right into the one that turns. That one has no room to come down and is lost,
    // while the other stays.
    behind->Owner()->SetPosition({9, 0, 1});
    RunFor(1);
    EXPECT_EQ(m_Crashed, std::vector<std::string>{"CHUFFO_CLASSIC"});
}

// It comes down there in a moment, and one of both was lost. Before a buffer there seemed to be no room.
TEST_F(MeetingsTest, WhoIsPutDownWhereAnotherTurnsStandsBehindIt)
{
    // One place in the middle of the line and one on its last tile, where the buffer leaves no
    // room ahead.
    for (const float place : {9.0f, 19.0f})
    {
        const Ref<Engine> turning = EngineAt(place, EAST);
        Go();
        Run(1);
        turning->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
        const Ref<GridObject> put = TakeOutOfTray("SAFFRA_SWEET");
        // Held for a few frames above the engine that turns, so it is let go in the middle of that
        // turn and not before it.
        for (int frames = 0; frames < 4; ++frames)
            CarryTo(put, {place + 0.1f, 0, 1});
        LetGo(put);
        RunFor(2);
        EXPECT_EQ(m_Crashed, std::vector<std::string>()) << place;
        ASSERT_TRUE(put) << place;
        // More than half a tile apart, so they don't stand inside each other.
        EXPECT_GT(Vector3::Distance(turning->Owner()->Position(), put->Owner()->Position()), 0.5f) << place;
        DestroyNow(put->Owner());
        DestroyNow(turning->GetGridObject()->Owner());
    }
}

// In the hand it looks away from the child, whichever way the train goes.
TEST_F(MeetingsTest, WhoIsPutDownOnATrainJoinsItThere)
{
    struct sCase
    {
        // How far ahead of the engine it is let go, in the direction in which the train drives.
        // Below zero it is behind.
        float m_Ahead;
        // The expected order, beginning with the driver: 0.3 ahead puts it in front, 0.3 behind
        // puts it between engine and wagon, and 0.9 behind puts it at the end.
        std::vector<std::string> m_Trains;
    };
    for (const Vector3 forward : {EAST, WEST})
        for (const sCase& each :
             {sCase{0.3f, {"SAFFRA_SWEET", "CHUFFO_CLASSIC", "ICE_CREAM"}}, sCase{-0.3f, {"CHUFFO_CLASSIC", "SAFFRA_SWEET", "ICE_CREAM"}},
              sCase{-0.9f, {"CHUFFO_CLASSIC", "ICE_CREAM", "SAFFRA_SWEET"}}})
        {
            OpenEmpty({20, 3});
            LayStraight(1);
            const Ref<Engine> engine = EngineAt(9, forward);
            // The wagon is put down in the same place as the engine and gets its own place by
            // being coupled behind it.
            engine->RearTrainCoupler()->AttachTrain(WagonAt(9, forward), true);
            engine->UpdateTrainStatus();
            Run(2);
            // Multiplied by the direction, so each case means the same for a train that goes west.
            const Ref<GridObject> put = Drop("SAFFRA_SWEET", engine->Owner()->Position() + forward * each.m_Ahead);
            RunFor(1);
            EXPECT_EQ(m_Crashed, std::vector<std::string>()) << each.m_Ahead;
            ASSERT_TRUE(put);
            std::vector<std::string> names;
            for (const Ref<BasicTrain>& car : Cast<GridObjectVehicle>(put)->Train()->GetAllTrains())
                names.push_back(car->TrainId());
            EXPECT_EQ(names, each.m_Trains) << each.m_Ahead << (forward == EAST ? " east" : " west");
        }
}

// Both turned there before they had noticed each other, and one was lost.
TEST_F(MeetingsTest, AnEngineThatIsPutDownOnAnotherRightBeforeABufferIsCoupled)
{
    // The last tile is column 19, so these places are ever closer to the buffer. The frames are
    // short, so that the engine is caught just behind each of them.
    for (const float place : {18.6f, 18.7f, 18.8f, 18.9f})
    {
        const Ref<Engine> engine = EngineAt(17, EAST);
        Go();
        ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) > place; }, 300, 0.01f));
        const Ref<GridObject> put = Drop("SAFFRA_SWEET", {19, 0, 1});
        RunFor(2);
        ASSERT_EQ(m_Crashed, std::vector<std::string>()) << place;
        // Being coupled is what saves both: as one train they turn together.
        EXPECT_EQ(engine->GetTrainLength(), 2) << place;
        DestroyNow(put->Owner());
        DestroyNow(engine->GetGridObject()->Owner());
    }
}

// That one came down on it and was lost.
TEST_F(MeetingsTest, AnEngineThatIsPutDownUnderOneThatHopsFindsRoom)
{
    // At 30 frames a second these are about 0.17 to 0.47 seconds after the turn began, so the new
    // one arrives at different heights of the hop.
    for (const int frames : {5, 8, 11, 14})
    {
        OpenEmpty({20, 16});
        for (int column = 4; column < 15; ++column)
            Lay("StraightHorizontal", column, 7);
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(11, 7));
        Go();
        ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::TURN; }, 300, 1 / 30.0f));
        Run(frames, 1 / 30.0f);
        Drop("SAFFRA_SWEET", engine->Owner()->Position());
        RunFor(2);
        EXPECT_EQ(m_Crashed, std::vector<std::string>()) << frames;
    }
}

TEST_F(MeetingsTest, AnEngineThatIsPutDownOnAFullTrainFindsRoomBehindIt)
{
    // Four cars is as long as a train can get, so the new engine can't be coupled, although it is
    // let go right at the front.
    const std::vector<Ref<BasicTrain>> cars = PutTrain({11, 0, 1}, EAST);
    const Ref<GridObject> put = Drop("SAFFRA_SWEET", cars[0]->Owner()->Position() + EAST * 0.1f);
    RunFor(2);
    EXPECT_EQ(m_Crashed, std::vector<std::string>());
    ASSERT_TRUE(put);
    // It has to stand behind the last wagon with some room between, not in front, where the finger
    // left it.
    EXPECT_LT(put->Owner()->Position().x, PlaceOf(cars[3]) - 0.5f);
}

// They stood inside each other, and as soon as they turned, one of them was lost: mostly one that had been there before.
TEST_F(MeetingsTest, AnEngineThatIsPutDownOnALineWithoutRoomGoes)
{
    OpenEmpty({8, 3});
    // A single tile, already filled by an engine and a wagon, so there is no free place on this
    // line.
    Lay("StraightHorizontal", 3, 1);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(3, 1));
    engine->RearTrainCoupler()->AttachTrain(PutWagon("ICE_CREAM", Above(3, 1)), true);
    engine->UpdateTrainStatus();
    Run(2);
    // Drop gives back an empty reference, so the new engine is gone. It isn't counted as a crash,
    // and the two that were there before stay coupled.
    EXPECT_FALSE(Drop("SAFFRA_SWEET", 3, 1));
    Go();
    RunFor(3);
    EXPECT_EQ(m_Crashed, std::vector<std::string>());
    EXPECT_EQ(engine->GetTrainLength(), 2);
}

// It came to stand before the train, which could not turn on the ramp and fell.
TEST_F(MeetingsTest, AnEngineThatIsPutDownOnAFullTrainLooksWhereThatGoes)
{
    Lay("StandardRampLeft", Above(9, 1));
    Lay("StandardRampRight", Above(7, 1));
    const std::vector<Ref<BasicTrain>> cars = PutTrain({13, 0, 1}, WEST);
    Go();
    // Stopped at 9.9, just before the ramp in column 9, whose tile begins at 9.5. In front of the
    // train there is only the slope.
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(cars[0]) < 9.9f; }, 300, 0.01f));
    Drop("SAFFRA_SWEET", cars[0]->Owner()->Position());
    RunFor(1.5f);
    EXPECT_EQ(m_Crashed, std::vector<std::string>());
    // The train has kept its four cars, and nobody crashed, so it was not made to turn on the
    // ramp.
    EXPECT_EQ(cars[0]->GetTrainLength(), 4);
}

TEST_F(MeetingsTest, WhoLiftsAWagonPartsTheTrain)
{
    const std::vector<Ref<BasicTrain>> cars = PutTrain({9, 0, 1}, EAST);
    Go();
    RunFor(0.5f);
    const Ref<GridObject> lifted = cars[1]->GetGridObject();
    m_Finger.m_Position = OnScreen(cars[1]->Owner()->Position());
    ASSERT_TRUE(lifted->OnTouchBegan(m_Finger));
    // Carried to row 2, away from the track, so it can't be coupled again while it is held.
    CarryTo(lifted, {5, 0, 2});
    EXPECT_EQ(cars[0]->GetTrainLength(), 1);
    // The two behind it stay together as a train without an engine.
    EXPECT_EQ(cars[2]->GetAllTrains(), (std::vector{cars[2], cars[3]}));
    const float stays = PlaceOf(cars[2]);
    RunFor(1);
    EXPECT_FLOAT_EQ(PlaceOf(cars[2]), stays) << "nobody pulls them";
    LetGo(lifted);
}

// In the hand it looks away from the child, and would soon meet the other trains.
TEST_F(MeetingsTest, AnEngineThatIsPutBackWhereItWasKeepsItsWay)
{
    const Ref<Engine> engine = EngineAt(9, WEST);
    const Ref<GridObject> lifted = engine->GetGridObject();
    m_Finger.m_Position = OnScreen(engine->Owner()->Position());
    ASSERT_TRUE(lifted->OnTouchBegan(m_Finger));
    CarryTo(lifted, {7, 0, 2});
    // First away from the track and then back to 9.4, which is still the tile where it stood. It
    // has to remember the way it looked when it was lifted.
    CarryTo(lifted, {9.4f, 0, 1});
    LetGo(lifted);
    EXPECT_LT(engine->Owner()->Forward().x, -0.99f);
}

TEST_F(MeetingsTest, WheelsClatterOverAJunction)
{
    Lay("Cross", Above(6, 1));
    EngineAt(4, EAST);
    int heard = 0;
    // Listens at every such place on the board, so the one call in the end also means that no
    // other place has answered to the same engine.
    for (const Ref<TrackClatter>& points : FindAll<TrackClatter>())
        points->m_OnComponentTriggered.Add(Layout(), [&heard](Ref<TrackAttachedEventComponent>, Ref<VehicleBase>) { ++heard; });
    Go();
    RunFor(3);
    EXPECT_EQ(heard, 1);
}

// Whoever meets another there, or comes out behind him, is on a way of his own. Coupled at once, he would stand on the other's.
TEST_F(MeetingsTest, NobodyLeapsToAnotherWayOfAJunction)
{
    // More than an engine drives in one frame here, and less than a leap from one way of the
    // junction to another.
    constexpr float LONGEST_STEP = 0.3f;
    // The two sources and 30 starts make 60 rounds. The start moves by 0.05 each time, up to 1.45,
    // so the engines meet at many points of the junction.
    for (const bool isFromBelow : {false, true})
        for (int start = 0; start < 30; ++start)
        {
            OpenJunction(9);
            // The knob closes one of the ways of the junction. The tap goes slightly above its
            // foot, where the knob itself can be hit.
            Touch("tap " + Text(OnScreen(m_World->Find("BottomLeftTurnKnob")->Position() + Vector3{0, 0.1f, 0})));
            const Ref<Engine> engines[] = {PutEngine("CHUFFO_CLASSIC", Above(1, 2) + EAST * (float(start) * 0.05f)),
                                           isFromBelow ? PutEngine("SAFFRA_SWEET", Above(4, 0), {0, 0, 1})
                                                       : PutEngine("SAFFRA_SWEET", Above(6, 2), WEST)};
            Go();
            for (int frame = 0; frame < 210; ++frame)
            {
                const Vector3 before[] = {engines[0]->Owner()->Position(), engines[1]->Owner()->Position()};
                Run(1, FRAME);
                for (const int i : {0, 1})
                    ASSERT_LT(Vector3::Distance(engines[i]->Owner()->Position(), before[i]), LONGEST_STEP) << isFromBelow << start;
            }
        }
}

// Trains turned back into each other there for minutes.
TEST_F(MeetingsTest, WhoOnlyGrazesAnotherOnTheWayOutOfAJunctionGoesOn)
{
    for (const float place : {0.21f, 0.23f, 0.25f})
    {
        OpenJunction(9);
        // This one has almost left the junction towards the east, while the other comes up from
        // below and goes out to the west. They touch only for a moment.
        const Ref<Engine> leaves = PutEngine("CHUFFO_CLASSIC", Above(4, 2) + EAST * place);
        const Ref<Engine> goesTheOtherWay = PutEngine("SAFFRA_SWEET", Above(4, 1) + Vector3{0, 0, 0.4f}, {0, 0, 1});
        Go();
        EXPECT_FALSE(RunUntil([&] { return leaves->CurrentState() == eTrainState::TURN; }, 30, FRAME)) << place;
        // It has to have left the junction, whose tile begins at 3.5. So neither of them turned
        // the other back.
        EXPECT_LT(PlaceOf(goesTheOtherWay), 3.5f) << place;
    }
}

// Out of another way of the junction it drove into the one that stood there, and one of them was lost.
TEST_F(MeetingsTest, NobodyDrivesIntoATrainThatStandsWhereTwoWaysJoin)
{
    for (const float place : {3.9f, 3.8f})
    {
        OpenJunction(9);
        const Ref<Engine> first = PutEngine("CHUFFO_CLASSIC", Above(4, 1), {0, 0, 1});
        Go();
        // The first one comes from below and is stopped a little to the west of the middle, where
        // its way has nearly joined the straight one.
        ASSERT_TRUE(RunUntil([&] { return PlaceOf(first) < place; }, 100, FRAME));
        first->Hold("test");
        Run(20, FRAME);
        const Ref<Engine> second = PutEngine("SAFFRA_SWEET", Above(6, 2), WEST);
        // Less than 0.4 between the middles would mean that one stands in the other. The second
        // may turn or wait, whichever it likes.
        const auto isInside = [&] { return Vector3::Distance(first->Owner()->Position(), second->Owner()->Position()) < 0.4f; };
        EXPECT_FALSE(RunUntil(isInside, 100, FRAME)) << place;
    }
}

TEST_F(MeetingsTest, AJunctionLeadsToEachOfItsWaysInTurn)
{
    OpenJunction(7);
    // Sends four engines through, one after the other, and notes where each leaves: "down" for
    // below row 1, "on" for beyond column 5. Each is removed before the next comes, so they can't
    // meet.
    const auto drive = [&]
    {
        std::string ways;
        for (int train = 0; train < 4; ++train)
        {
            const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2), EAST);
            const auto place = [&] { return engine->Owner()->Position(); };
            Go();
            EXPECT_TRUE(RunUntil([&] { return place().z < 1 || place().x > 5; }, 200, FRAME));
            ways += place().z < 1 ? "down " : "on ";
            DestroyNow(engine->GetGridObject()->Owner());
        }
        return ways;
    };
    const std::string ways = drive();
    // Which way comes first is left open. Only the change from one to the other is required.
    EXPECT_TRUE(ways == "down on down on " || ways == "on down on down ") << ways;
    // A knob closes one of them.
    const Ref<SceneObject> knob = m_World->Find("BottomLeftTurnKnob");
    ASSERT_TRUE(knob);
    Touch("tap " + Text(OnScreen(knob->Position() + Vector3{0, 0.1f, 0})));
    // With one way closed there is no more taking turns.
    EXPECT_EQ(drive(), "on on on on ");
}

// The driver's eye follows what lies ahead, and a wagon has gone there already.
TEST_F(MeetingsTest, AnEngineThatIsPulledLooksAheadOnItsOwnWay)
{
    OpenEmpty({9, 9});
    Lay("CurvedCrossing", 4, 4);
    LayStraight(4);
    for (const int row : {0, 1, 2, 3, 5, 6, 7, 8})
        Lay("StraightVertical", 4, row);
    Run(2);
    const std::vector<Ref<BasicTrain>> cars = PutTrain(Above(6, 4), EAST);
    const Ref<SceneObject> ahead = Cast<Engine>(cars[0])->GetTrainCameraAnchors()->AnticipatedCameraLookAtAnchor();
    Go();
    // The train has turned at the end of the line and its last wagon leads. The engine, now at the
    // rear, is just before the crossing, whose tile ends at 4.5, while the wagon is already
    // through.
    ASSERT_TRUE(RunUntil([&] { return cars[3]->IsDriver() && PlaceOf(cars[0]) < 4.7f; }, 300, FRAME));
    // The point is noted once, and then the engine drives towards it. It has to reach it to within
    // a tenth, and may never be as far as 0.9 away. If the point lay on another way, the engine
    // would pass it by.
    for (const Vector3 seen = ahead->Position(); Vector3::Distance(seen, cars[0]->Owner()->Position()) > 0.1f; Run(1, FRAME))
        ASSERT_LT(Vector3::Distance(seen, cars[0]->Owner()->Position()), 0.9f);
}

TEST_F(MeetingsTest, WhoCatchesUpIsCoupledUnlessTheTrainGetsTooLong)
{
    const Ref<Engine> slow = EngineAt(5, EAST), fast = EngineAt(3, EAST, "SAFFRA_SWEET");
    Go();
    fast->AddBooster(eTrainVFXType::BOOST);
    RunFor(4);
    // The slow one still leads, as the fast one was coupled behind it.
    ExpectConvoy({slow, fast});
    EXPECT_FLOAT_EQ(slow->CurrentSpeedFactor(), 1.25f) << "two pull more than one";
    // The boost ends with the coupling, so the factor of 1.25 above comes from the two engines
    // alone.
    EXPECT_FALSE(fast->GetTrainVFXController()->Owner()->Child("Boost")->Get<ParticleSystem>()->IsPlaying());

    DestroyNow(slow->GetGridObject()->Owner());
    DestroyNow(fast->GetGridObject()->Owner());
    const std::vector<Ref<BasicTrain>> cars = PutTrain({6, 0, 1}, EAST);
    const Ref<Engine> fifth = EngineAt(2.5f, EAST, "SAFFRA_SWEET");
    fifth->AddBooster(eTrainVFXType::BOOST);
    // The four cars are full, so the fifth has to turn back and the train keeps its length.
    ASSERT_TRUE(RunUntil([&] { return fifth->CurrentState() == eTrainState::TURN; }, 150, FRAME));
    EXPECT_EQ(cars[0]->GetTrainLength(), 4);
}

// There it can't turn back, and was lost.
TEST_F(MeetingsTest, WhoCatchesUpWithAFullTrainOnASlopeStaysBehind)
{
    Lay("GrassMountain", Above(9, 1));
    const std::vector<Ref<BasicTrain>> cars = PutTrain({7, 0, 1}, EAST);
    const Ref<Engine> fast = EngineAt(3, EAST, "SAFFRA_SWEET");
    Go();
    // The boosts come only after this wait, so that the fast engine catches up when the train is
    // on the mountain and not before it.
    RunFor(1.25f);
    for (int boosts = 0; boosts < 2; ++boosts)
        fast->AddBooster(eTrainVFXType::BOOST);
    while (PlaceOf(cars[3]) < 10 && m_Crashed.empty())
    {
        Run(1, FRAME);
        // In every frame it has to stay behind the last wagon. It can neither be coupled to a full
        // train nor turn on the slope, so slowing down is all that is left.
        ASSERT_LT(PlaceOf(fast), PlaceOf(cars[3]) - 0.3f);
    }
    EXPECT_EQ(m_Crashed, std::vector<std::string>());
}

TEST_F(MeetingsTest, AWagonThatStandsInTheWayJoinsTheTrain)
{
    // The wagon is put down looking either way. Pushed by the engine, it has to end up looking in
    // the direction of the train.
    for (const Vector3 wagonLooks : {EAST, WEST})
    {
        const Ref<Engine> engine = EngineAt(4, EAST);
        const Ref<Wagon> wagon = WagonAt(7, wagonLooks);
        Go();
        RunFor(1);
        // After one second the engine has not reached it, and the wagon must not have moved at
        // all.
        EXPECT_FLOAT_EQ(PlaceOf(wagon), 7) << "without an engine it stays";
        RunFor(2);
        // The wagon comes first in the list: it is in front, although the engine drives it.
        ExpectConvoy({wagon, engine});
        EXPECT_GT(PlaceOf(wagon), 8) << "it is pushed along";
        EXPECT_GT(wagon->Owner()->Forward().x, 0.99f);
        DestroyNow(engine->GetGridObject()->Owner());
        DestroyNow(wagon->GetGridObject()->Owner());
    }
    EXPECT_TRUE(m_Crashed.empty());
}

// What is seen of it swings around after it.
TEST_F(MeetingsTest, AWagonThatHasTurnedStandsOnItsWheels)
{
    Lay("GrassMountain", Above(9, 1));
    EngineAt(4, EAST);
    const Ref<Wagon> wagon = WagonAt(8.5f, WEST);
    // The visible part is a child of the car and follows it with a delay when the car turns
    // around.
    const Ref<SceneObject> body = wagon->Owner()->GetBelow<TrainBuilder>()->Owner();
    // The distance between the two forward vectors: 0 when the body looks where its car does, and
    // 2 when it looks the other way.
    const auto leaning = [&] { return Vector3::Distance(body->Forward(), body->Parent()->Forward()); };
    // The wagon has to be tilted at the start, since a body that followed badly would only lean if
    // it had turned on a slope.
    ASSERT_GT(std::abs(wagon->Owner()->Forward().y), 0.2f) << "on a slope";
    Go();
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(wagon) > 12; }, 300, FRAME));
    EXPECT_LT(leaning(), 0.01f);

    // Between two trains it may turn again at once.
    for (int turns = 0; turns < 2; ++turns)
    {
        // The second turn comes a tenth of a second after the first, so the body may still be
        // swinging. It has to end up straight all the same.
        wagon->Instant180();
        RunFor(0.1f);
    }
    RunFor(0.3f);
    EXPECT_LT(leaning(), 0.01f);
}

// A loose one has no part in the stunt.
TEST_F(MeetingsTest, AWagonThatHangsInASpinRailIsPushedOut)
{
    Lay("StandardSpinRail", Above(8, 1));
    const Ref<Engine> engine = EngineAt(4, EAST);
    const Ref<Wagon> wagon = WagonAt(8, EAST);
    // It hangs head down, so it is really in the upper part of the spin.
    ASSERT_LT(wagon->Owner()->Up().y, -0.9f);
    Go();
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) > 7; }, 200, FRAME));
    RunFor(0.5f);
    // It was coupled in front of the engine and pushed, so it comes first in the list.
    EXPECT_EQ(engine->GetAllTrains(), (std::vector<Ref<BasicTrain>>{wagon, engine}));
    EXPECT_TRUE(m_Crashed.empty());
}

// They would hang there, and engines drive through them.
TEST_F(MeetingsTest, WhoLiftsTheEngineOffLetsTheWagonsFallThatAreStillInTheAir)
{
    Lay("StandardRampRight", Above(7, 1));
    Lay("StandardRampLeft", Above(9, 1));
    const std::vector<Ref<BasicTrain>> cars = PutTrain({3, 0, 1}, EAST);
    Go();
    // The first wagon must be down on the far side. Driving alone would also be true before the
    // ramp.
    const auto hasLanded = [&] { return cars[1]->CurrentState() == eTrainState::DRIVING && PlaceOf(cars[1]) > 8; };
    ASSERT_TRUE(RunUntil(hasLanded, 200, FRAME));
    // The second wagon has to be in the air now, or nobody would be there to fall.
    ASSERT_EQ(cars[2]->CurrentActionType(), eActionType::JUMP);
    DestroyNow(cars[0]->GetGridObject()->Owner());
    RunFor(0.2f);
    // The two last cars fall, while the first wagon, which had landed already, stays on the track.
    EXPECT_EQ(m_Crashed, (std::vector<std::string>{"CAKE", "ICE_CREAM"}));
    EXPECT_EQ(cars[1]->CurrentState(), eTrainState::DRIVING);
}

TEST_F(MeetingsTest, ACrashedCarLiesThereForFiveSecondsAndTakesThoseBehindItAlong)
{
    const std::vector<Ref<BasicTrain>> cars = PutTrain({9, 0, 1}, EAST);
    Go();
    RunFor(1);
    cars[2]->CrashTrain();
    // Sorted, because the order in which the two cars crash doesn't matter here.
    std::ranges::sort(m_Crashed);
    EXPECT_EQ(m_Crashed, (std::vector<std::string>{"CAKE", "ICE_CREAM"}));
    EXPECT_EQ(cars[0]->GetAllTrains(), (std::vector{cars[0], cars[1]}));
    const Vector3 place = cars[2]->Owner()->Position();
    RunFor(2);
    EXPECT_GT(Vector3::Distance(place, cars[2]->Owner()->Position()), 0.3f) << "it flies off the track";
    EXPECT_GT(cars[2]->Owner()->Position().y, -0.1f) << "and lies on the board";
    // This makes 4.5 seconds since the crash, and the wreck is still there. The next wait makes it
    // 6, and then both wrecks have to be gone.
    RunFor(2.5f);
    EXPECT_TRUE(cars[2]);
    RunFor(1.5f);
    EXPECT_FALSE(cars[2] || cars[3]);
    EXPECT_TRUE(cars[0]->TrainIsMoving());
}

// The whole explanation only once.
TEST_F(MeetingsTest, TheNarratorTellsWhenNoEngineIsLeft)
{
    const Ref<Engine> first = EngineAt(4, EAST), second = EngineAt(9, EAST, "SAFFRA_SWEET");
    first->CrashTrain();
    // One engine is still left, so nothing is said yet.
    EXPECT_EQ(VOController::CurrentVoiceOver(), "");
    second->CrashTrain();
    EXPECT_EQ(VOController::CurrentVoiceOver(), "DRIVER_NO_MORE_ENGINE_SEQUENCE");
    // Once more there is an engine and then none. As the long explanation was given before, now
    // only the short line comes.
    EngineAt(14, EAST)->CrashTrain();
    EXPECT_EQ(VOController::CurrentVoiceOver(), "DRIVER_NO_MORE_ENGINE_A");
}

// Coupled, it would lead the train once that turns, and hold it there.
TEST_F(MeetingsTest, NeitherAWreckNorACarThatFellWithItsTrackIsCoupled)
{
    const Ref<Engine> engine = EngineAt(4, EAST), wreck = EngineAt(7, EAST), fallen = EngineAt(9, EAST);
    wreck->CrashTrain();
    // Takes the track away from below the third engine, which falls without having been crashed by
    // the test.
    TileAt(9, 1)->SnappedObject()->StartDeletionProcess(true, false);
    Run(1);
    for (const Ref<Engine>& lost : {wreck, fallen})
    {
        engine->AttachTrain(lost);
        ExpectConvoy({engine});
        // The lost car must not have a track either: with one it would still count as standing on
        // the line.
        EXPECT_FALSE(lost->CurrentTrackPath());
    }
}

TEST_F(MeetingsTest, ACarFallsWithTheTrackBelowIt)
{
    const Ref<Engine> engine = EngineAt(9, EAST);
    TileAt(9, 1)->SnappedObject()->StartDeletionProcess(true, false);
    Run(2);
    // It is off the track after two frames, but the object itself lies there for some seconds in
    // case somebody picks it up.
    EXPECT_TRUE(Trains()->TrainsOnTrack().empty());
    RunFor(7);
    EXPECT_FALSE(engine) << "nobody has picked it up";
}

TEST_F(MeetingsTest, AnEngineFallsWhereTheTrackGoesRightBeforeIt)
{
    const Ref<Engine> engine = EngineAt(7, EAST);
    Go();
    // Between 8.42 and 8.5 the engine is still on tile 8, but its next step leads onto tile 9. The
    // short frames are needed to catch it there.
    ASSERT_TRUE(RunUntil([&] { return PlaceOf(engine) > 8.42f; }, 400, 0.01f));
    ASSERT_LT(PlaceOf(engine), 8.5f);
    TileAt(9, 1)->SnappedObject()->StartDeletionProcess(true, false);
    Run(2);
    EXPECT_TRUE(Trains()->TrainsOnTrack().empty());
}

// Also where the finger has rested on it until it began to go.
TEST_F(MeetingsTest, AnEngineThatHasFallenOffStaysOnceItIsLifted)
{
    // A wreck goes after about five seconds. Two have passed before the touch, so with a rest of
    // 3.2 the finger is still lying on it when that time is over.
    for (const float rest : {0.0f, 3.2f})
    {
        const Ref<Engine> engine = EngineAt(9, EAST);
        engine->Owner()->SetPosition({9, 0, 2});
        engine->CrashTrain();
        RunFor(2);
        const Ref<GridObject> fallen = engine->GetGridObject();
        m_Finger.m_Position = OnScreen(engine->Owner()->Position() + Vector3{0, 0.5f, 0});
        ASSERT_TRUE(fallen->OnTouchBegan(m_Finger));
        RunFor(rest);
        CarryTo(fallen, {5, 0, 2});
        EXPECT_TRUE(fallen->IsDragged());
        // Longer than a wreck would lie there, so only being carried can have kept it.
        RunFor(6);
        ASSERT_TRUE(fallen) << "it doesn't vanish between the fingers";
        LetGo(fallen);
    }
}

TEST_F(MeetingsTest, FourCarsAreATrain)
{
    const Ref<Engine> puller = EngineAt(3, EAST, "SAFFRA_SWEET");
    // They stand three tiles apart, so the engine picks them up one by one and has to push those
    // it already has against the next.
    for (const float x : {7.0f, 10.0f, 13.0f})
        WagonAt(x, EAST);
    Go();
    EXPECT_TRUE(RunUntil([&] { return puller->GetTrainLength() == 4; }, 300, FRAME)) << puller->GetTrainLength();
}

TEST_F(MeetingsTest, AThingThatBecomesAWagonMeetsOthersAsOne)
{
    const Ref<GridObject> tree = Lay("CedarTree", 4, 2);
    const Ref<PhysicsComponent> physics = tree->Owner()->GetBelow<PhysicsComponent>();
    // The preset changes both objects: the part with the physics gets the layer for triggers, and
    // the thing itself the one for collisions. The mass goes from 1 to 15 with it.
    physics->ChangePhysicsPreset(PhysicsComponent::ePhysicsPreset::WAGON);
    using Layers = Global::PhysicsData;
    EXPECT_EQ(physics->Owner()->Layer(), Layers::WagonTrigger);
    EXPECT_EQ(tree->Owner()->Layer(), Layers::TrainCollider);
    EXPECT_EQ(physics->Properties().m_Mass, 15);
    // Changing back has to undo the layer of the trigger and the mass, so a thing can be a wagon
    // for a time only.
    physics->ChangePhysicsPreset(PhysicsComponent::ePhysicsPreset::TOY);
    EXPECT_EQ(physics->Owner()->Layer(), Layers::ToyTrigger);
    EXPECT_EQ(physics->Properties().m_Mass, 1);
}
}
