// Gears fall onto the board, trains collect them, and three bring a surprise.
#include "game/stunts/gears/Gear.h"

#include "audio/AudioManager.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/rewards/Bag.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/stunts/gears/GearSpawner.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/BoardTest.h"
#include "ui/flow/FlowManager.h"

namespace game
{
// It has no controls but the panel of gears.
class GearHud : public GameUIController
{
    // Holds nothing but the panel and overrides just the two methods below.
    ENGINE_CLASS(GearHud, GameUIController)

public:
    // Left empty so that a payoff puts nothing more on this hud, and the tests read the counts,
    // the save and the log instead.
    void TriggerPayoffUI(bool) override {}

protected:
    // Loads the prefab and puts a copy into the scene. Initialize runs on that copy, not on the
    // loaded prefab.
    void OnCreate() override
    {
        m_GearPanel = Instantiate(Load<GearPanel>("Prefabs/UI/GearPanel/GearPanel"));
        m_GearPanel->Initialize();
    }
};
ENGINE_FIELDS(GearHud)

class GearTest : public BoardTest
{
protected:
    // The order counts: the saved key and the track helper are in place before a board opens, and
    // the controller and spawner can be fetched only once OpenEmpty has made their layout. The hud
    // comes last.
    GearTest()
    {
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        ToolProvider::SetTrackHelper(Make<TrackHelper>("TrackHelper"));
        OpenEmpty({20, 3});
        LayStraight(1);
        // Both belong to the layout that is open now. A test that opened another board would have
        // to fetch them again.
        m_Counts = Layout()->GetGearController();
        m_Spawner = Layout()->GetGearSpawner();
        m_Spawner->Initialize();
        ToolProvider::SetGameUIController(Make<GearHud>("Gears"));
    }

    // Onto this column. It can be collected when this returns.
    Ref<Gear> DropGear(int column)
    {
        // Seconds to run on after the spawn event, because that event alone doesn't mean that a
        // train can collect the gear yet.
        constexpr float LANDING = 1.1f;
        bool isDown = false;
        // The handler writes to a local variable by reference, so it has to be cleared before this
        // method returns. Otherwise the next spawn would write to a variable that is gone.
        m_Spawner->m_OnGearSpawned.Add(Layout(), [&isDown] { isDown = true; });
        m_Spawner->SpawnGearAtTile(TileAt(column, 1)->TileIndex());
        EXPECT_TRUE(RunUntil([&] { return isDown; }, 200, FRAME));
        m_Spawner->m_OnGearSpawned.Clear();
        RunFor(LANDING);
        // This is the first gear in the list, which is the new one only while no other lies on the
        // board. Tests that drop several ignore the result or search by tile.
        return m_Spawner->GearsOnGrid().at(0);
    }

    Ref<GearController> m_Counts;
    Ref<GearSpawner> m_Spawner;
};

// Follows one gear through all its stages: it lies above its tile, the train touches it and
// everything stops, the panel receives it, and the trains go on at full speed.
TEST_F(GearTest, ATrainCollectsAGearAndGoesOn)
{
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", {3, 0, 1}, {1, 0, 0});
    const Ref<Gear> gear = DropGear(8);
    EXPECT_NEAR(Vector3::Distance(gear->Owner()->Position(), Above(8, 1) + Gear::SPAWN_OFFSET), 0, 0.01f);
    Go();
    ASSERT_TRUE(RunUntil([&] { return m_Counts->IsCollecting(); }, 200, FRAME));
    // The gear lies at 8, so the middle of the engine must be between 7.3 and 8.7 when collecting
    // starts.
    EXPECT_NEAR(engine->Owner()->Position().x, 8, 0.7f) << "as soon as its nose touches it";
    EXPECT_EQ(Trains()->CurrentSpeed(), 0) << "all watch";
    ASSERT_TRUE(RunUntil([&] { return !m_Counts->IsCollecting(); }, 300, FRAME));
    EXPECT_EQ(m_Counts->GearsCollectedConfirmed(), 1);
    EXPECT_TRUE(m_World->Find("Gear1") && !m_World->Find("Gear2")) << "one lies in the panel";
    EXPECT_EQ(Trains()->CurrentSpeed(), TrainController::GO_SPEED);
    // A collected gear no longer counts as spawned, which leaves room for the next one.
    EXPECT_EQ(m_Spawner->GearsSpawned(), 0);
    EXPECT_TRUE(m_Spawner->IsGearSpawnerActive()) << "the next one will come";
}

TEST_F(GearTest, WhoRidesAlongGetsOnlyWhatHisOwnEngineFinds)
{
    PutEngine("CHUFFO_CLASSIC", {8, 0, 1}, {1, 0, 0});
    // The fields are set directly and no mode switch is raised, so this shows that they are read
    // anew while the game runs: one frame after the driven engine changes, the same gear is
    // collected.
    PlayState::Now().m_Mode = eGameMode::NAVIGATION_MODE;
    PlayState::Now().m_DrivenEngine = eEngineId::SAFFRA_SWEET;
    DropGear(8);
    RunFor(1);
    EXPECT_FALSE(m_Counts->IsCollecting());
    PlayState::Now().m_DrivenEngine = eEngineId::CHUFFO_CLASSIC;
    Run(1);
    EXPECT_TRUE(m_Counts->IsCollecting());
}

TEST_F(GearTest, AGearIsHeardAsLongAsItFlies)
{
    // Asks by tag, because the sound is a loop that has to be stopped when the flight ends.
    const auto isHeard = [] { return AudioManager::Instance()->IsLoopingSFXPlaying(Global::SFXData::LoopingSFXTags::GEAR_MOVING_TAG); };
    m_Spawner->SpawnGearAtTile(TileAt(8, 1)->TileIndex());
    EXPECT_TRUE(RunUntil(isHeard, 60, FRAME));
    EXPECT_TRUE(RunUntil([&] { return !isHeard(); }, 120, FRAME));
    // The gear's height is checked in the frame in which the sound ends, so a loop that stopped
    // too early would be noticed here.
    EXPECT_NEAR(m_Spawner->GearsOnGrid().at(0)->Owner()->Position().y, Gear::SPAWN_OFFSET.y, 0.1f) << "it has landed";
}

TEST_F(GearTest, AGearThatHopsToAnotherPlaceWhileItCallsKeepsItsSize)
{
    for (const int column : {2, 5, 8})
        DropGear(column);
    // The one without track is the first to call, and the first to go elsewhere.
    DestroyNow(TileAt(5, 1)->SnappedObject()->Owner());
    // Searched by tile, since the order of the list says nothing about where a gear lies. The
    // result is used without a check, so a gear must lie on column 5.
    const auto gears = m_Spawner->GearsOnGrid();
    const Ref<Gear> gear = *std::ranges::find(gears, TileAt(5, 1)->TileIndex(), &Gear::GridTileIndex);
    const auto size = [&] { return gear->Owner()->LocalScale(); };
    // Any size other than 1 means that the call has begun. The hop has to start in the middle of
    // it, or the test would prove nothing.
    ASSERT_TRUE(RunUntil([&] { return size() != Vector3{1, 1, 1}; }, 400, FRAME));
    // Three gears lie there already, so this brings no fourth one: the gear from column 5 moves to
    // column 12.
    m_Spawner->SpawnGearAtTile(TileAt(12, 1)->TileIndex());
    RunFor(4);
    EXPECT_EQ(gear->GridTileIndex(), TileAt(12, 1)->TileIndex());
    EXPECT_NEAR(Vector3::Distance(size(), {1, 1, 1}), 0, 0.001f);
}

TEST_F(GearTest, AnEngineThatWaitsThereGetsItAtOnce)
{
    // The gear is spawned directly and not through DropGear, which would run on after the landing
    // while collecting may already have begun.
    PutEngine("CHUFFO_CLASSIC", {8, 0, 1}, {1, 0, 0});
    m_Spawner->SpawnGearAtTile(TileAt(8, 1)->TileIndex());
    EXPECT_TRUE(RunUntil([&] { return m_Counts->IsCollecting(); }, 200, FRAME));
}

TEST_F(GearTest, TwoEnginesThatWaitGetTheirGearsOneAfterTheOther)
{
    PutEngine("CHUFFO_CLASSIC", Above(8, 1));
    PutEngine("FERROW_CLASSIC", Above(12, 1));
    for (const int column : {8, 12})
        m_Spawner->SpawnGearAtTile(TileAt(column, 1)->TileIndex());
    // CollectedGears counts both engines together. While one gets its gear the other has to wait,
    // hence the long limit of 600 frames.
    EXPECT_TRUE(RunUntil([&] { return m_Counts->CollectedGears() == 2; }, 600, FRAME));
}

// All stop as the first one gets its gear: the second one rolls up to its own just then.
TEST_F(GearTest, NobodyDrivesThroughAGear)
{
    PutEngine("CHUFFO_CLASSIC", Above(4, 1));
    // The first engine has 2 tiles to its gear and this one 2.25, so it is about a quarter of a
    // tile short when everything stops.
    const Ref<Engine> second = PutEngine("FERROW_CLASSIC", {9.75f, 0, 1});
    for (const int column : {6, 12})
        DropGear(column);
    Go();
    EXPECT_TRUE(RunUntil([&] { return m_Counts->CollectedGears() == 2; }, 600, FRAME));
    // Its gear lies at 12, so it must have been stopped less than half a tile behind it.
    EXPECT_LT(second->Owner()->Position().x, 12.5f);
}

// It would jump out of the hand, back to where it stood.
TEST_F(GearTest, AnEngineGetsNoneOnItsWayInAHand)
{
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(4, 1));
    DropGear(8);
    // The finger must point at the engine before the touch begins, as OnTouchBegan is expected to
    // accept it.
    m_Finger.m_Position = OnScreen(engine->Owner()->Position());
    ASSERT_TRUE(engine->GetGridObject()->OnTouchBegan(m_Finger));
    CarryTo(engine->GetGridObject(), Above(8, 1));
    // Two frames above the gear would be enough for an engine that stands on the track, but not
    // for one in a hand.
    Run(2);
    EXPECT_FALSE(m_Counts->IsCollecting());
    LetGo(engine->GetGridObject());
    EXPECT_TRUE(m_Counts->IsCollecting()) << "now it stands there";
}

TEST_F(GearTest, TheThirdGearBringsTheSurprise)
{
    PutEngine("CHUFFO_CLASSIC", {8, 0, 1}, {1, 0, 0});
    for (int count = 1; count <= 2; ++count)
    {
        m_Spawner->SpawnGearAtTile(TileAt(8, 1)->TileIndex());
        // Waits for the confirmed count and for the end of collecting, so that the next gear never
        // falls into the collecting of the last.
        ASSERT_TRUE(RunUntil([&] { return m_Counts->GearsCollectedConfirmed() == count && !m_Counts->IsCollecting(); }, 400, FRAME));
    }
    m_Spawner->SpawnGearAtTile(TileAt(8, 1)->TileIndex());
    // Here the two counts differ: the third gear is collected, but it is confirmed only together
    // with the prize. Then both start again from 0.
    ASSERT_TRUE(RunUntil([&] { return m_Counts->CollectedGears() == 3; }, 200, FRAME));
    EXPECT_EQ(m_Counts->GearsCollectedConfirmed(), 2) << "it is safe only with its prize";
    EXPECT_TRUE(FlowManager::Instance());
    ASSERT_TRUE(RunUntil([&] { return m_Counts->CollectedGears() == 0; }, 400, FRAME));
    // The fallback is -1, so a 0 proves that the value was really saved.
    EXPECT_EQ(SaveManager::Instance()->Load(GameConstants::GEAR_COLLECTED_SAVE_KEY, -1), 0);
    EXPECT_FALSE(WinnableObjectManager::Instance()->WinnableItem().empty());
    // There is no screen to leave in this test.
    Run(1);
    const std::vector<std::string> logged = TakeLogged();
    // The size is asserted first, because the next line reads the first entry.
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find(GameConstants::GO_TO_COLLECTION), std::string::npos);
}

TEST_F(GearTest, TheTimeToTheNextOneGoesOnAfterARide)
{
    m_Spawner->InitializeForGameScene();
    m_Spawner->RestartTimer();
    EXPECT_TRUE(m_Spawner->IsGearSpawnerActive());
    // Only the event is raised and the mode itself stays as it was, so the spawner has to react to
    // the event: a ride halts it and building wakes it.
    PlayState::Now().m_OnModeSwitch.Raise(eGameMode::NAVIGATION_MODE);
    EXPECT_FALSE(m_Spawner->IsGearSpawnerActive());
    PlayState::Now().m_OnModeSwitch.Raise(eGameMode::BUILD_MODE);
    EXPECT_TRUE(m_Spawner->IsGearSpawnerActive());
}

TEST_F(GearTest, ToolsEmptyThePanelOrFillItButForOne)
{
    // Puts the panel, the confirmed count and the saved count into one string. "xx-22" means that
    // the first two gears are there, the third is missing, and both counts are 2.
    const auto story = [&]
    {
        std::string icons;
        for (const char* const gear : {"Gear1", "Gear2", "Gear3"})
            icons += m_World->Find(gear) ? "x" : "-";
        return icons + std::to_string(m_Counts->GearsCollectedConfirmed()) +
               std::to_string(SaveManager::Instance()->Load(GameConstants::GEAR_COLLECTED_SAVE_KEY, -1));
    };
    m_Counts->UnlockSecondtoLastGear();
    EXPECT_EQ(story(), "xx-22");
    m_Counts->ResetGearProgress();
    EXPECT_EQ(story(), "---00");
}
}
