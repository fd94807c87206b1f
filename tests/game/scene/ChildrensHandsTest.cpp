// Hands that know no reason, and gears for those that do.
#include "audio/VoiceoverManager.h"
#include "engine/audio/Mixer.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "tests/support/PlayTest.h"

namespace game
{
class ChildrensHandsTest : public PlayTest
{
protected:
    // Without a view this is "none", which GoHome treats like any screen other than the game's: it
    // goes back.
    static std::string Screen() { return FlowManager::Instance()->CurrentView() ? FlowManager::Instance()->CurrentView()->Key() : "none"; }
    // As a child would: by the way back, or by a tap on what stands in the way.
    void GoHome()
    {
        // Eight tries at most, so that a screen that is stuck ends the loop and fails the caller's
        // check instead of keeping the test here for good.
        for (int tries = 0; tries < 8 && Screen() != "MAIN_MENU"; ++tries)
            if (Screen() != "GAME_SCENE")
                Touch("key BACK\nwait 3");
            else
                Touch(FindOnScreen("Return/Key") ? "tap Return/Key\nwait 4" : "tap 640 360\nwait 4");
    }
};

TEST_F(ChildrensHandsTest, ThreeGearsLeadToTheSurprise)
{
    // Other screens open and close all the time when the way there begins.
    const auto disturb = []
    {
        // The callback stays registered for the whole test, so it has to keep quiet by itself
        // until the third gear is counted. From then on it triggers both actions whenever it is
        // called.
        if (GearCount::Collected() < 3)
            return;
        FlowManager::Instance()->TriggerAction("CLOSE");
        FlowManager::Instance()->TriggerAction("GO_TO_CREDITS");
    };
    m_World->At(ePhase::TWEENS, disturb);
    Open("Showcase1");
    const Ref<GearController> counts = Layout()->GetGearController();
    const Ref<GearSpawner> spawner = Layout()->GetGearSpawner();
    for (int count = 1; count <= 3; ++count)
    {
        // Where an engine will come along.
        for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
            if (piece->ObjectID() == "StraightHorizontal" && spawner->GearsSpawned() == 0)
                spawner->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(piece->Owner()->Position())->TileIndex());
        ASSERT_TRUE(RunUntil([&] { return counts->CollectedGears() == count; }, 2000)) << count;
        // The next gear is laid only when the last one has been put away. After the third there is
        // no such wait, because the way to the collection begins there.
        if (count < 3)
            ASSERT_TRUE(RunUntil([&] { return !counts->IsCollecting(); }, 600)) << count;
    }
    EXPECT_TRUE(RunUntil([] { return Screen() == "COLLECTION"; }, 2000)) << Screen();
}

TEST_F(ChildrensHandsTest, AGearThatGoesWithItsLayoutBlocksNothing)
{
    Open("Showcase1");
    const Vector3 engine = Trains()->TrainsOnTrack().front()->Owner()->Position();
    // The gear is laid right under the front car, so the collecting begins without a long ride.
    Layout()->GetGearSpawner()->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(engine)->TileIndex());
    ASSERT_TRUE(RunUntil(Global::GearPayoffHelper::IsPlayingGearCollectionSequence, 300));
    // The controller goes in the middle of the sequence. The question below belongs to no layout,
    // so an answer that stayed true would outlive the board and hold up the next one.
    DestroyNow(Layout()->GetGearController());
    EXPECT_FALSE(Global::GearPayoffHelper::IsPlayingGearCollectionSequence());
}

TEST_F(ChildrensHandsTest, LeftAloneTheRailwayGetsAGearWithinAMinuteAndThenAnother)
{
    Open("Showcase1");
    // Both numbers are added, so that a gear an engine has already picked up still counts as one
    // that came.
    const auto gears = [] { return Layout()->GetGearSpawner()->GearsSpawned() + GearCount::Collected(); };
    // 600 steps of a tenth of a second are the minute for the first gear. The second has 1200,
    // which is two minutes from the arrival of the first.
    for (int count = 1; count <= 2; ++count)
        ASSERT_TRUE(RunUntil([&] { return gears() >= count; }, 600 * count, 0.1f)) << count;
}

// The board zooms out when one falls, and what the child holds would come down on something else.
TEST_F(ChildrensHandsTest, AGearWaitsUntilTheHandIsFree)
{
    Open("Showcase1");
    // The fingers go from 280 apart to 680 apart and bring the board nearer, so that there is
    // something to zoom out from.
    Touch("down 1 500 400\ndown 2 780 400\nmove 1 300 400\nmove 2 980 400\nup 1\nup 2\nwait 1");
    const auto isCentral = [](const Ref<GridObject>& piece)
    {
        return Vector2::Distance(OnScreen(piece->Owner()->Position()), {640, 400}) < 150 &&
               piece->GridObjectType() == eGridObjectType::TRACK;
    };
    const auto pieces = Layout()->SnapGridObjects();
    // A track near the middle is taken because the outer ones may lie off the screen or under a
    // panel once the board is so near.
    const auto held = std::ranges::find_if(pieces, isCentral);
    ASSERT_NE(held, pieces.end());
    const Vector2 place = OnScreen((*held)->Owner()->Position());
    Press(place);
    Move(place + Vector2{32, 0});
    // Without a piece in the hand the long wait below would test nothing.
    ASSERT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    bool isDue = false;
    // The listener leaves the flag as it is and so only watches. Setting it would turn the gear
    // away, as NoGearComesBesideSomethingBetter does.
    Layout()->GetGearSpawner()->m_OnGearDue.Add(Layout(), [&isDue](bool&) { isDue = true; });
    // A full minute passes with the piece in the hand and no gear may fall due. After the lift it
    // has only 30 steps, 3 seconds, so it has been held back and doesn't begin its wait anew.
    EXPECT_FALSE(RunUntil([&] { return isDue; }, 600, 0.1f));
    Lift();
    EXPECT_TRUE(RunUntil([&] { return isDue; }, 30, 0.1f));
    // As many pieces as before the lift: the held one is back on the board and has pushed nothing
    // off.
    EXPECT_EQ(Layout()->SnapGridObjects().size(), pieces.size());
}

// It would lie inside a mountain.
TEST_F(ChildrensHandsTest, NoGearComesBesideSomethingBetter)
{
    Open("Showcase1");
    int offers = 0;
    // Setting the flag tells the spawner that something else takes the gear's place.
    Layout()->GetGearSpawner()->m_OnGearDue.Add(Layout(),
                                                [&offers](bool& isReplaced)
                                                {
                                                    isReplaced = true;
                                                    ++offers;
                                                });
    // Two offers are awaited, because one that was turned away must not be the last.
    EXPECT_TRUE(RunUntil([&] { return offers == 2; }, 4000));
    EXPECT_TRUE(Layout()->GetGearSpawner()->GearsOnGrid().empty());
}

TEST_F(ChildrensHandsTest, NoGearFallsOntoAStunt)
{
    Open("new");
    const std::vector<Ref<Tile>> tiles = Layout()->GetGridHandler()->GridTiles();
    // Begins at 1, so that tile 0 is the only one without a stunt and the gear has a single place
    // to go.
    for (std::size_t i = 1; i < tiles.size(); ++i)
    {
        const Ref<GridObject> stunt =
            BuilderItemLoader::LoadGridObject("StandardRampRight", CollectionData::GetTemplatePathForItem("StandardRampRight"));
        // LoadToGrid is told neither the board nor the place, so both have to be set before it.
        stunt->SetBoard(Layout());
        stunt->Owner()->SetPosition(tiles[i]->Owner()->Position());
        stunt->LoadToGrid(true, false);
    }
    const Ref<GearSpawner> spawner = Layout()->GetGearSpawner();
    // Started anew only when all the stunts stand, so that the wait begins with a full board.
    spawner->RestartTimer();
    ASSERT_TRUE(RunUntil([&] { return spawner->GearsSpawned() > 0; }, 1000, 0.1f));
    EXPECT_EQ(spawner->GearsOnGrid()[0]->GridTileIndex(), tiles[0]->TileIndex());
}

TEST_F(ChildrensHandsTest, GearsFallWhereTheyAreSeen)
{
    Open("Showcase1");
    std::set<int> toys;
    for (const Ref<GridObject>& toy : Layout()->FreeGridObjects())
        toys.insert(Layout()->GetGridHandler()->GetTileIndexFromWorldPosition(toy->Owner()->Position()));
    // With hardly any toys on the board, the tries below would prove little.
    ASSERT_GT(toys.size(), 3u);
    // A single good choice could be luck. The 200 tries are shared equally between both values of
    // the flag.
    for (int tries = 0; tries < 200; ++tries)
        EXPECT_FALSE(toys.contains(Layout()->GetGearSpawner()->GetSpawnTileIndex(tries % 2 == 0))) << "a toy stands there";
}

// The lever was down for long, and is up again a moment before somebody looks whether the engine is stuck.
TEST_F(ChildrensHandsTest, AnEngineThatHadToWaitIsNotTakenForStuck)
{
    Open("Showcase1");
    const std::size_t engines = Trains()->EnginesOnTrackIds().size();
    // The waits grow by 0.27 seconds, from 4 to 6.97, so that the lever goes up at another moment
    // of the check each time. The 0.2 seconds after it give a check the chance to come while the
    // engine has hardly moved.
    for (int i = 0; i < 12; ++i)
    {
        Trains()->SetTargetSpeedWithUIUpdate(0);
        RunFor(4 + 0.27f * float(i));
        Trains()->SetTargetSpeedWithUIUpdate(TrainController::GO_SPEED);
        RunFor(0.2f);
        ASSERT_EQ(Trains()->EnginesOnTrackIds().size(), engines) << i;
    }
}

// Something holds it for good, on clear track and with the lever up.
TEST_F(ChildrensHandsTest, AnEngineThatIsReallyStuckIsTakenAwayWithinSeconds)
{
    Open("Showcase1");
    // A reference to a destroyed car turns false, so that is asked before the list is searched.
    const auto isThere = [](const Ref<BasicTrain>& engine)
    { return engine && std::ranges::find(Trains()->TrainsOnTrack(), engine) != Trains()->TrainsOnTrack().end(); };
    const auto cars = Trains()->TrainsOnTrack();
    const auto stuck = std::ranges::find_if(cars, [](const Ref<BasicTrain>& car) { return car->IsDriver(); });
    ASSERT_NE(stuck, cars.end());
    (*stuck)->OnSpeedEventTriggered(0, 0.05f);
    // Two seconds are still within its patience. After them it has 300 steps to be taken away.
    RunFor(2);
    EXPECT_TRUE(isThere(*stuck)) << "it may still go on";
    EXPECT_TRUE(RunUntil([&] { return !isThere(*stuck); }, 300));
    EXPECT_EQ(Trains()->EnginesOnTrackIds().size(), 1u) << "the other one runs on";
}

// What happened, after how many seconds she speaks, and what she says then.
TEST_F(ChildrensHandsTest, TheNarratorSaysTheRightThingAtTheRightTime)
{
    struct sCase
    {
        const char* m_Steps;
        // How long the line must stay unsaid after the steps. With 0 it may come at once, and the
        // check for speaking too early is left out.
        float m_Silence;
        const char* m_Line;
    };
    // The cases build on each other and can't change places. The first leaves finger 0 down with a
    // piece in the hand, the second lifts it and starts the ride, and the last two need the lever
    // of that ride.
    constexpr sCase CASES[] = {
        {"down 0 488 345\nmove 0 500 360\nmove 0 540 380", 5, "HINT_TRASH_ASSET"},
        {"up 0\nwait 1\ntap Engine1/Whole/Key\nwait 2", 1, "FTUX_DRIVER_HANDLE_A"},
        {"tap Speed/Lever", 0, "DRIVE_BTN_STOP"},
        {"tap Speed/Lever", 0, "DRIVE_BTN_GO"},
    };
    Open("Showcase1");
    Layout()->GetGearSpawner()->StopAllGearTimer();
    std::vector<std::string> said;
    VoiceoverManager::VoiceoverStarted().Add(Hud(), [&](const ManagedVoiceover& line) { said.push_back(line.Resource()->Name()); });
    for (const auto& [steps, silence, line] : CASES)
    {
        SCOPED_TRACE(line);
        // What is still being said is stopped before the list is emptied, so that only lines
        // caused by the new steps are counted.
        VOController::StopAllVoiceOvers();
        said.clear();
        Touch(steps);
        RunFor(silence);
        if (silence > 0)
            EXPECT_EQ(std::ranges::count(said, line), 0) << "too early";
        EXPECT_TRUE(RunUntil([&] { return std::ranges::count(said, line) > 0; }, 300));
    }
}

// It comes only for what stood on the board.
TEST_F(ChildrensHandsTest, NobodySpeaksOfTheBinWhileItIsAway)
{
    Open("Showcase1");
    Layout()->GetGearSpawner()->StopAllGearTimer();
    const Vector2 piece = Find("StraightHorizontal");
    Press(piece);
    for (const float up : {60.0f, 200.0f, 300.0f})
        Move(piece + Vector2{0, up});
    ASSERT_EQ(Layout()->DraggedGridObjectsCount(), 1u);
    std::set<std::string> said;
    VoiceoverManager::VoiceoverStarted().Add(Hud(), [&](const ManagedVoiceover& line) { said.insert(line.Resource()->Name()); });
    // The piece trembles by a single pixel for ten seconds, twice the time after which the
    // narrator mentions the bin in the test above.
    for (int i = 0; i < 100; ++i)
        Move(piece + Vector2{float(i % 2), 300}), Run(1, 0.1f);
    EXPECT_FALSE(said.contains("HINT_TRASH_ASSET"));
}

// What comes out of the speakers meanwhile.
static std::vector<float> Listen(const std::function<void()>& play)
{
    std::vector<float> heard;
    Mixer::Current().m_Record = [&](std::span<const float> samples) { heard.insert(heard.end(), samples.begin(), samples.end()); };
    play();
    // The recorder writes into the local list by reference, so it must be gone before this
    // function returns.
    Mixer::Current().m_Record = nullptr;
    return heard;
}

// Gives the longest unbroken quiet stretch in seconds; one louder sample ends a stretch. Two
// channels lie in one row, so the count is divided by twice the rate: at a rate of 48000, 96000
// quiet samples are one second. An empty list gives 0.
static double LongestSilence(const std::vector<float>& heard)
{
    constexpr float SILENCE = 0.0005f;
    std::size_t silent = 0, longest = 0;
    for (const float sample : heard)
    {
        silent = std::abs(sample) < SILENCE ? silent + 1 : 0;
        longest = std::max(longest, silent);
    }
    return double(longest) / (2.0 * Mixer::OutputRate());
}

// Building, a ride behind an engine, and back.
TEST_F(ChildrensHandsTest, AMinuteOfPlayIsHeardWithoutGapsAndNeverTooLoud)
{
    Open("Showcase1");
    const std::vector<float> heard = Listen(
        [&]
        {
            RunFor(15);
            Touch("tap Engine1/Whole/Key\nwait 25\ntap Return/Key\nwait 18");
        });
    // The waits add up to 58 seconds. More than 50 on record shows that the recorder was really
    // fed, and minmax needs at least one sample.
    ASSERT_GT(double(heard.size()) / 2 / Mixer::OutputRate(), 50);
    const auto [lowest, highest] = std::ranges::minmax(heard);
    // The lowest sample is turned round so that the louder of the two sides counts. Samples at 1
    // or beyond would be at the limit of the range or cut off.
    EXPECT_LT(std::max(-lowest, highest), 1);
    EXPECT_LT(LongestSilence(heard), 1) << "seconds";
}

TEST_F(ChildrensHandsTest, NorIsItDeadBeforeTheFirstPiece)
{
    Open();
    // The opening itself is left out of what is listened to.
    RunFor(2);
    EXPECT_LT(LongestSilence(Listen([&] { RunFor(10); })), 1) << "seconds";
}

// The parameter is the seed, so a run that fails can be played again.
class WildFingersTest : public ChildrensHandsTest, public testing::WithParamInterface<int>
{
};

TEST_P(WildFingersTest, LeaveNoScreenStuck)
{
    Open("Showcase1");
    // They would find the way out of the app, which opens again after each photo.
    const auto isWild = std::make_shared<bool>(true);
    // Shut again at each call, because the button doesn't stay shut. The callback remains with the
    // world after the body of the test has ended, so it shares ownership of the flag instead of
    // pointing at a local.
    m_World->At(ePhase::DRAW,
                [isWild]
                {
                    if (*isWild)
                        FlowManager::Instance()->SetAndroidBackButtonEnabled(false);
                });
    Touch("wild 10 for 60 seed " + std::to_string(GetParam()));
    *isWild = false;
    // GoHome leaves screens by the BACK key, so the button has to work again before it is called.
    FlowManager::Instance()->SetAndroidBackButtonEnabled(true);
    ASSERT_FALSE(IsQuitting());
    GoHome();
    EXPECT_EQ(Screen(), "MAIN_MENU");
}

// The end of the range is left out: the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Seeds, WildFingersTest, testing::Range(1, 4));
}
