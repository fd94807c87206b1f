/*
 * Plays through what happens to engines and trains on a board of track: where they may stand, how
 * a finger takes and drags them, what keeps them on the rails and how they jump from a ramp. The
 * tests lay pieces with the helpers of the base class, let frames pass, and then look at
 * positions, track paths and states. Frames have to run between an action and its check wherever
 * the effect is not there at once. A reference to a piece turns false once the piece is gone, and
 * several checks rest on that.
 */
#include "engine/scene/Layers.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/tables/EventData.h"
#include "game/stunts/rides/RampComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/driving/Wagon.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/BoardTest.h"

namespace game
{
// Both helpers serve the tests that handle engines as grid pieces. Tests that need the train
// itself use PutEngine or PutTrain of the base class instead.
class VehiclesTest : public BoardTest
{
protected:
    Ref<GridObjectVehicle> DropEngine(const std::string& id, Vector3 place) { return Cast<GridObjectVehicle>(Drop(id, place)); }
    static std::size_t EngineCount() { return Trains()->EnginesOnGridIds().size(); }
};

TEST_F(VehiclesTest, EnginesStandOnTrackAndAreThreeAtMost)
{
    // The board has no track yet, so there is no place for an engine to appear on.
    EXPECT_FALSE(GridObjectVehicle::SpawnNewTrainOnGrid("CHUFFO_CLASSIC"));
    for (const int column : {1, 3, 5, 7})
        Drop("StraightVertical", column, 2);
    // Column 2 lies between the rails at 1 and 3. An engine dropped beside the track isn't moved
    // over to it but vanishes within the 60 frames.
    const Ref<GridObjectVehicle> beside = DropEngine("CHUFFO_CLASSIC", Above(2, 2));
    Run(60);
    EXPECT_FALSE(beside);
    EXPECT_EQ(EngineCount(), 0u);

    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    const Ref<GridObjectVehicle> first = DropEngine("CHUFFO_CLASSIC", Above(1, 2));
    EXPECT_EQ(VOController::CurrentVoiceOver(), "CALL_CHUFFO") << "the narrator calls it by its name";
    EXPECT_TRUE(first->Train()->CurrentTrackPath());
    DropEngine("WENDLE_CLASSIC", Above(3, 2));
    DropEngine("RUSKO_CLASSIC", Above(5, 2));
    EXPECT_EQ(EngineCount(), 3u);
    // Column 7 has free track, so it is the number of engines that turns this one away, not the
    // place.
    const Ref<GridObjectVehicle> fourth = DropEngine("ZINNA_CLASSIC", Above(7, 2));
    EXPECT_EQ(VOController::CurrentVoiceOver(), "HINT_TOO_MANY_ENGINES_SEQUENCE");
    Run(60);
    EXPECT_FALSE(fourth);
    EXPECT_EQ(EngineCount(), 3u);
    // An engine that was refused must not remain listed as held by the finger, or the drag below
    // would start with a piece already in hand.
    EXPECT_TRUE(Layout()->TouchedGridObject().empty());

    // One of the three can be moved.
    Drag(first->Owner()->Position() + Vector3{0, 0.2f, 0}, Above(7, 2));
    Run(20);
    // The limit must not count the moved engine against itself: with three on the board, lifting
    // one and setting it down again still has to work.
    ASSERT_TRUE(first);
    EXPECT_NEAR(first->Owner()->Position().x, Above(7, 2).x, 0.1f);
    EXPECT_EQ(EngineCount(), 3u);
}

// Behind these the finger points at the table beyond the board.
TEST_F(VehiclesTest, AnEngineGoesOntoTheHighRailsUnderTheFinger)
{
    const Ref<GridObject> mountain = Drop("IceMountain", 4, 3);
    Drop("StraightHorizontal", 1, 0);
    Run(20);
    // The point is well off the middle of the tile at 4, 3: 0.82 up and 0.9 along z. The engine
    // must still be given to the mountain's tile and not to the one nearest below the point.
    const Vector3 rails = Above(4, 3) + Vector3{0.43f, 0.82f, 0.9f};
    // One engine arrives fresh and the other is dragged from track on the board, so both ways of
    // setting one down are tried at the same spot.
    const Ref<GridObjectVehicle> engine = DropEngine("CHUFFO_CLASSIC", rails), other = DropEngine("RUSKO_CLASSIC", Above(1, 0));
    Run(20);
    Drag(other->Owner()->Position() + Vector3{0, 0.2f, 0}, rails);
    Run(20);
    for (const Ref<GridObjectVehicle>& each : {engine, other})
    {
        ASSERT_TRUE(each);
        EXPECT_EQ(each->Train()->TileBelow()->SnappedObject(), mountain);
    }
}

// Whoever builds into a railway on which trains drive would lose one with every fourth piece.
TEST_F(VehiclesTest, ATrainStaysWhereANewPieceTakesThePlaceOfItsTrack)
{
    LayStraight(2);
    Lay("GreenSuspensionBridgeVertical", 4, 4);
    Lay("StraightVertical", 6, 4);
    const std::vector<Ref<BasicTrain>> cars = PutTrain(Above(4, 2), EAST);
    Run(20);
    // Kept to tell later that the swap of the track below neither moved the train nor set it
    // going.
    const float place = cars[0]->Owner()->Position().x;
    Drag(Above(4, 4), Above(4, 2));
    Run(20);
    EXPECT_EQ(IdAt(4, 2), "GreenSuspensionBridgeVertical");
    // The list holds the same cars in the same order, so no car was lost or uncoupled by the swap.
    EXPECT_EQ(cars[0]->GetAllTrains(), cars);
    EXPECT_NEAR(cars[0]->Owner()->Position().x, place, 0.05f);
    Go();
    RunFor(0.5f);
    EXPECT_GT(cars[0]->Owner()->Position().x, place + 0.5f);

    // Rails that lead elsewhere don't hold it.
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(2);
    // Tiles are one unit wide, so the distance from column 0, rounded, is the column below the
    // car: 5.3 gives 5. It has to be worked out because the train has rolled on since the start.
    const int column = int(std::lround(cars[0]->Owner()->Position().x - Above(0, 2).x));
    Drag(Above(6, 4), Above(column, 2));
    Run(2);
    EXPECT_FALSE(cars[0]->CurrentTrackPath());
}

TEST_F(VehiclesTest, AnEngineThatIsNotToBeTouchedNowStaysAsItIs)
{
    Drop("StraightVertical", 1, 2);
    const Ref<GridObject> held = Drop("StraightVertical", 4, 2);
    const Ref<GridObjectVehicle> engine = DropEngine("CHUFFO_CLASSIC", Above(1, 2));
    // An engine has several renderers and some entries may be null, hence the check before the
    // layer is read. One part on the highlighted layer is enough to count as lit.
    const auto isLitUp = [&]
    {
        return std::ranges::any_of(engine->TrainRenderer(), [](const Ref<MeshRenderer>& part)
                                   { return part && part->Owner()->Layer() == LayerNumber(GridObjectComponent::HIGHLIGHTED_LAYER); });
    };
    m_Finger.m_Position = OnScreen(held->Owner()->Position());
    EXPECT_TRUE(held->OnTouchBegan(m_Finger));
    // While another piece is held the engine refuses the touch, and it must not light up either,
    // since no end of touch would follow to put the light out.
    EXPECT_FALSE(engine->OnTouchBegan(m_Finger));
    EXPECT_FALSE(isLitUp());
    // Without this release the engine would refuse the next touch as well.
    held->OnTouchEnded(m_Finger);
    m_Finger.m_Position = OnScreen(engine->Owner()->Position());
    EXPECT_TRUE(engine->OnTouchBegan(m_Finger));
    EXPECT_TRUE(isLitUp());
    engine->OnTouchEnded(m_Finger);
    EXPECT_FALSE(isLitUp());
}

// On a single tile it does little else, on one of these before a knob. A wagon that it has there stays behind.
TEST_F(VehiclesTest, AnEngineCanBeTakenWhileItTurns)
{
    constexpr float FRAME = 1 / 60.0f;
    Lay("StraightHorizontal", 2, 2);
    Lay("BottomTShapeHorizontal", 5, 2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 2));
    const Ref<Wagon> wagon = PutWagon("GOLD_INGOTS", Above(2, 2));
    // The wagon is coupled before the train sets off, so the engine is pulled out of a real train
    // by the first drag.
    engine->RearTrainCoupler()->AttachTrain(wagon, true);
    Go();
    // The drags go to and fro between the two pieces, slowly to column 5 and quickly back to
    // column 2, so that both speeds meet a turning engine twice.
    for (const auto& [column, seconds] : {std::pair(5, "0.8"), {2, "0.2"}, {5, "0.8"}, {2, "0.2"}})
    {
        RunFor(1);
        // Waiting for DRIVING first makes sure that the TURN which follows is a new one, caught at
        // its start, and not the rest of an earlier one.
        for (const eTrainState state : {eTrainState::DRIVING, eTrainState::TURN})
            ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == state; }, 100, FRAME));
        const Vector2 from = OnScreen(engine->Owner()->Position());
        Touch("drag " + Text(from) + " to " + Text(OnScreen(Above(column, 2))) + " in " + seconds, FRAME);
        // Half a unit is half a tile, so the engine has to be on the piece it was dragged to
        // before the next round begins.
        ASSERT_NEAR(engine->Owner()->Position().x, Above(column, 2).x, 0.5f);
    }
    EXPECT_TRUE(wagon->CurrentTrackPath() || wagon->CurrentState() == eTrainState::TURN);
}

// Jump data is asked for anew after each change of the board, because the plan depends on what
// lies at the landing place at that moment.
TEST_F(VehiclesTest, ARampPlansWhereACarComesDown)
{
    using enum eJumpType;
    const Ref<GridObject> piece = Drop("StandardRampRight", 1, 2);
    const Ref<RampComponent> ramp = piece->GetGridComponent<RampComponent>();
    ASSERT_TRUE(ramp);
    // With nothing to land on, the plan is a crash with a length ratio of 0.
    EXPECT_TRUE(ramp->GetJumpData(SMALL)->m_IsCrashing);
    EXPECT_EQ(ramp->GetJumpData(SMALL)->m_LengthRatioComparedToSingleJump, 0);

    // A small jump leads to the next tile but one, a big one a tile further.
    const Ref<GridObject> track = Drop("StraightHorizontal", 3, 2);
    const auto small = ramp->GetJumpData(SMALL);
    EXPECT_EQ(small->m_LandingGridObject, track);
    EXPECT_TRUE(small->m_LandingPath);
    EXPECT_TRUE(small->m_LandingOnFlat);
    EXPECT_FALSE(small->m_IsCrashing);
    // From column 1 the small jump ends at 3 and the big one at 4, where nothing lies yet.
    EXPECT_TRUE(ramp->GetJumpData(BIG)->m_IsCrashing);

    // Track that lies across is no landing place, nor is one that isn't there any more.
    Drop("StraightVertical", 3, 2);
    EXPECT_TRUE(ramp->GetJumpData(SMALL)->m_IsCrashing);
    // This plan was fetched before the swap. Its reference to the replaced track must have turned
    // empty, so whoever still holds it can't land on a piece that is gone.
    EXPECT_FALSE(small->m_LandingGridObject);

    // A ramp that faces this one is met on its slope.
    const Ref<GridObject> facing = Drop("StandardRampLeft", 4, 2);
    const auto onto = ramp->GetJumpData(BIG);
    EXPECT_EQ(onto->m_LandingGridObject, facing);
    EXPECT_FALSE(onto->m_IsCrashing);
    EXPECT_FALSE(onto->m_LandingOnFlat);
    // Coming down on a slope ends at another height than on flat track, so the default path won't
    // do.
    EXPECT_NE(onto->m_JumpPath, ramp->GetDefaultJumpData(BIG)->m_JumpPath);

    // Into a large piece it leads a tile far, also in the menu, where the layout is shown enlarged.
    Drop("StandardLoopHorizontal", 4, 2);
    // Distances measured in the world grow with the layout, so a landing place that is found at
    // scale 1 must be found at 80 too.
    for (const float scale : {1.0f, 80.0f})
    {
        Layout()->Owner()->SetLocalScale({scale, scale, scale});
        EXPECT_FALSE(ramp->GetJumpData(BIG)->m_IsCrashing) << scale;
    }
}

TEST_F(VehiclesTest, AnEngineJumpsFromARampOntoTheTrackBehindTheGap)
{
    // Column 1 is left for the ramp and column 2 stays empty as the gap. The track from 3 on
    // catches the engine.
    for (const int column : {0, 3, 4, 5, 6})
        Drop("StraightHorizontal", column, 2);
    Drop("StandardRampRight", 1, 2);
    const Ref<GridObjectVehicle> engine = DropEngine("CHUFFO_CLASSIC", Above(0, 2));
    // Turned by 90 degrees it faces the ramp. The angle is set before InitPosition, which places
    // the train on its path anew.
    engine->Owner()->SetAngles({0, 90, 0});
    engine->Train()->InitPosition(engine->Train()->CurrentTrackPath(), Above(0, 2));
    Trains()->SetTargetSpeed(TrainController::GO_SPEED);
    float highest = 0;
    EXPECT_TRUE(RunUntil(
        [&]
        {
            // A crash may take the engine away in the middle of the run, so the reference is
            // checked before each use, and its loss ends the wait too.
            if (engine)
                highest = std::max(highest, engine->Owner()->Position().y);
            return !engine || engine->Owner()->Position().x > Above(4, 2).x;
        },
        300, 0.02f));
    ASSERT_TRUE(engine);
    // The height shows that it flew over the gap. Arriving beyond column 4 alone wouldn't tell how
    // it got there.
    EXPECT_GT(highest, 0.4f);
    EXPECT_EQ(engine->Train()->CurrentState(), eTrainState::DRIVING);
    EXPECT_NEAR(engine->Owner()->Position().z, Above(4, 2).z, 0.01f);
}

TEST_F(VehiclesTest, EachEngineWhistlesOutOfItsOwnChimney)
{
    Drop("StraightHorizontal", 3, 2);
    for (const auto& [id, isInFront] : {std::pair("CHUFFO_CLASSIC", true), {"RUSKO_CLASSIC", false}, {"NOBBEL_CLASSIC", false}})
    {
        const Ref<Engine> engine = PutEngine(id, Above(3, 2));
        Run(1);
        engine->GetTrainEventHandler()->HandleEvent(Global::EventData::TrainEvents::WHISTLE_EVENT);
        // Which end the chimney is at shows in the sign of the local z: above 0 is the front.
        EXPECT_EQ(engine->Owner()->Child("Whistle")->LocalPosition().z > 0, isInFront) << id;
        // The engine is removed before the next one is put on the same tile.
        DestroyNow(engine->Owner());
    }
}
}
