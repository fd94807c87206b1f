#include "game/stunts/trackside/BaseStation.h"
#include "game/stunts/trackside/CrashWall.h"
#include "game/stunts/trackside/CrashWallObject.h"
#include "game/stunts/trackside/StationHandler.h"
#include "tests/game/track/RailwayTest.h"

namespace game
{
// What stands along the track, met by an engine on a real board.
class TracksideTest : public RailwayTest
{
protected:
    static constexpr float FRAME = 1 / 60.0f;

    // Turned so that the track runs from left to right.
    Ref<GridObject> PutAcross(const std::string& id, int column, int row)
    {
        const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject(id, CollectionData::GetTemplatePathForItem(id));
        piece->SetBoard(m_Board);
        piece->ForceInit();
        piece->Owner()->SetPosition({float(column), 0, float(row)});
        piece->Owner()->SetAngles({0, 90, 0});
        piece->LoadToGrid(true, true);
        return piece;
    }
    bool RunUntilAt(Ref<Engine> engine, float x)
    {
        return RunUntil([=] { return std::abs(engine->Owner()->Position().x - x) < 0.1f; }, 600, FRAME);
    }
};

TEST_F(TracksideTest, ABumperSendsTrainsBack)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(6, 2);
    Go();
    EXPECT_TRUE(RunUntil([=] { return engine->CurrentState() == eTrainState::TURN; }, 600, FRAME));
    EXPECT_GT(engine->Owner()->Position().x, 7.8f);
    EXPECT_LT(engine->Owner()->Position().x, 8.3f);
    EXPECT_TRUE(RunUntilAt(engine, 4));
    EXPECT_LT(engine->Owner()->Forward().x, -0.9f);
}

TEST_F(TracksideTest, CarsFallWhenTheirTrackIsTakenAway)
{
    const Ref<GridObject> piece = Put("StraightHorizontal", 4, 2);
    const Ref<Engine> here = PutEngine(4, 2);
    Put("StraightHorizontal", 1, 4);
    const Ref<Engine> elsewhere = PutEngine(1, 4, "FERROW_CLASSIC");
    EXPECT_TRUE(here->CurrentTrackPath());
    TakeAway(piece);
    EXPECT_FALSE(here->CurrentTrackPath());
    EXPECT_TRUE(elsewhere->CurrentTrackPath());
}

TEST_F(TracksideTest, AStationGivesOneWagonAtATime)
{
    const auto station = PutAcross("FoundryVertical", 3, 2)->GetGridComponent<BaseStation>();
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    Run(5);
    ASSERT_TRUE(station->WagonInstance());
    const Ref<BasicTrain> wagon = station->WagonInstance();
    EXPECT_FALSE(wagon->Owner()->IsActive());
    Go();
    EXPECT_TRUE(RunUntil([=] { return engine->GetTrainLength() == 2; }, 600, FRAME));
    EXPECT_EQ(engine->GetLastTrain(), wagon);
    EXPECT_TRUE(m_Board->GetStationHandler()->WagonExistsForStation(station));
    // Its own again and again, but no second one.
    Run(900, FRAME);
    EXPECT_EQ(engine->GetTrainLength(), 2);

    // Moving the station doesn't touch what it has given.
    const Ref<GridObject> piece = station->GetGridObject();
    piece->OnRemovedFromGrid();
    piece->LoadToGrid(true, true);
    EXPECT_TRUE(wagon);
    // When the wagon has gone, the next is ready.
    wagon->GetGridObject()->StartDeletionProcess(true, false);
    Run(2);
    EXPECT_FALSE(m_Board->GetStationHandler()->WagonExistsForStation(station));
    EXPECT_TRUE(station->WagonInstance());
}

TEST_F(TracksideTest, AWallBurstsOnceAndIsWholeAgainWhenTheTrainHasGone)
{
    const Ref<GridObject> piece = PutAcross("IceWallVertical", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    const Ref<SceneObject> block = piece->GetGridComponent<CrashWall>()->CrashObjects().at(0)->Owner();
    Run(60, FRAME);
    const Vector3 place = block->LocalPosition();
    Go();
    EXPECT_TRUE(RunUntil([=] { return block->LocalPosition() != place; }, 600, FRAME));
    EXPECT_NEAR(engine->Owner()->Position().x, 3.4f, 0.4f);
    EXPECT_TRUE(RunUntil([=] { return block->LocalScale().x < 0.01f; }, 600, FRAME));
    EXPECT_TRUE(RunUntil([=] { return block->LocalPosition() == place && block->LocalScale().x > 0.9f; }, 600, FRAME));
}

TEST_F(TracksideTest, ABoosterMakesTrainsFaster)
{
    PutAcross("StandardBoostVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    Go();
    EXPECT_TRUE(RunUntilAt(engine, 2));
    const float before = engine->CurrentSpeedFactor();
    EXPECT_TRUE(RunUntilAt(engine, 4));
    EXPECT_GT(engine->CurrentSpeedFactor(), before + 0.5f);
}
}
