#include "game/stunts/trackside/BaseStation.h"
#include "game/stunts/trackside/CrashWall.h"
#include "game/stunts/trackside/CrashWallObject.h"
#include "game/stunts/trackside/StationHandler.h"
#include "tests/support/BoardTest.h"

namespace game
{
// What stands along the track, met by an engine on a real board.
class TracksideTest : public BoardTest
{
protected:
    static constexpr float FRAME = 1 / 60.0f;

    TracksideTest() { OpenEmpty({9, 6}); }
    // Turned so that the track runs from left to right.
    Ref<GridObject> LayAcross(const std::string& id, int column, int row) { return Lay(id, Above(column, row), {0, 90, 0}); }
    bool RunUntilAt(Ref<Engine> engine, float x)
    {
        return RunUntil([=] { return std::abs(engine->Owner()->Position().x - x) < 0.1f; }, 600, FRAME);
    }
};

TEST_F(TracksideTest, ABumperSendsTrainsBack)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(6, 2));
    Go();
    EXPECT_TRUE(RunUntil([=] { return engine->CurrentState() == eTrainState::TURN; }, 600, FRAME));
    EXPECT_GT(engine->Owner()->Position().x, 7.8f);
    EXPECT_LT(engine->Owner()->Position().x, 8.3f);
    EXPECT_TRUE(RunUntilAt(engine, 4));
    EXPECT_LT(engine->Owner()->Forward().x, -0.9f);
}

TEST_F(TracksideTest, CarsFallWhenTheirTrackIsTakenAway)
{
    const Ref<GridObject> piece = Lay("StraightHorizontal", 4, 2);
    const Ref<Engine> here = PutEngine("CHUFFO_CLASSIC", Above(4, 2));
    Lay("StraightHorizontal", 1, 4);
    const Ref<Engine> elsewhere = PutEngine("FERROW_CLASSIC", Above(1, 4));
    EXPECT_TRUE(here->CurrentTrackPath());
    piece->StartDeletionProcess(true, false);
    EXPECT_FALSE(here->CurrentTrackPath());
    EXPECT_TRUE(elsewhere->CurrentTrackPath());
}

// Whoever shows the engines would look for the next one in the middle of the way to another screen.
TEST_F(TracksideTest, NobodyFallsWhenTheWholeLayoutGoes)
{
    struct sListener : Object, IObserver
    {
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
    Run(5);
    ASSERT_TRUE(station->WagonInstance());
    const Ref<BasicTrain> wagon = station->WagonInstance();
    EXPECT_FALSE(wagon->Owner()->IsActive());
    Go();
    EXPECT_TRUE(RunUntil([=] { return engine->GetTrainLength() == 2; }, 600, FRAME));
    EXPECT_EQ(engine->GetLastTrain(), wagon);
    EXPECT_TRUE(Layout()->GetStationHandler()->WagonExistsForStation(station));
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
    EXPECT_FALSE(Layout()->GetStationHandler()->WagonExistsForStation(station));
    EXPECT_TRUE(station->WagonInstance());
}

TEST_F(TracksideTest, AWallBurstsOnceAndIsWholeAgainWhenTheTrainHasGone)
{
    const Ref<GridObject> piece = LayAcross("IceWallVertical", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<SceneObject> block = piece->GetGridComponent<CrashWall>()->CrashObjects().at(0)->Owner();
    Run(60, FRAME);
    const Vector3 place = block->LocalPosition();
    Go();
    EXPECT_TRUE(RunUntil([=] { return block->LocalPosition() != place; }, 600, FRAME));
    EXPECT_NEAR(engine->Owner()->Position().x, 3.4f, 0.4f);
    EXPECT_TRUE(RunUntil([=] { return block->LocalScale().x < 0.01f; }, 600, FRAME));
    EXPECT_TRUE(RunUntil([=] { return block->LocalPosition() == place && block->LocalScale().x > 0.9f; }, 600, FRAME));
}

TEST_F(TracksideTest, ThePaintShopPaintsAnEngineForAWhile)
{
    LayAcross("PaintWorkshopVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const auto paint = [&]
    {
        float most = 0;
        for (const Ref<MeshRenderer>& part : engine->GetGridObject()->TrainRenderer())
            if (const Ref<Material> material = part ? part->SharedMaterial() : nullptr; material && material->GetTexture("_DecalTex"))
                most = std::max(most, material->GetNumber("_AlphaDecal"));
        return most;
    };
    EXPECT_EQ(paint(), 0);
    Go();
    EXPECT_TRUE(RunUntil([&] { return paint() == 1; }, 300, FRAME));
    EXPECT_TRUE(RunUntil([&] { return paint() == 0; }, 400, FRAME));
}

TEST_F(TracksideTest, AnEngineIsAStreakOfLightOnlyInTheGateOfWarp)
{
    Lay("WarpspaceGateBoosterHorizontal", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const auto isSeen = [&]
    {
        return std::ranges::any_of(engine->GetGridObject()->TrainRenderer(),
                                   [](const Ref<MeshRenderer>& part) { return part && part->IsActiveAndEnabled(); });
    };
    Run(5);
    EXPECT_TRUE(isSeen());
    Go();
    EXPECT_TRUE(RunUntil([&] { return !isSeen(); }, 300, FRAME));
    EXPECT_TRUE(RunUntil(isSeen, 300, FRAME));
}

TEST_F(TracksideTest, WheelsTurnWhileTheEngineRuns)
{
    LayStraight(2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Run(5);
    const Ref<MeshRenderer> wheel = m_World->Find("FrontLeft")->GetBelow<MeshRenderer>();
    ASSERT_TRUE(wheel);
    const auto turn = [&]
    {
        const Quaternion before = wheel->Owner()->Rotation();
        Run(3, FRAME);
        return Quaternion::Angle(before, wheel->Owner()->Rotation());
    };
    EXPECT_EQ(turn(), 0);
    Go();
    Run(30, FRAME);
    EXPECT_GT(turn(), 5);
}

TEST_F(TracksideTest, ABoosterMakesTrainsFaster)
{
    LayAcross("StandardBoostVertical", 3, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    EXPECT_TRUE(RunUntilAt(engine, 2));
    const float before = engine->CurrentSpeedFactor();
    EXPECT_TRUE(RunUntilAt(engine, 4));
    EXPECT_GT(engine->CurrentSpeedFactor(), before + 0.5f);
}
}
