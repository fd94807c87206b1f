// Trains that are stopped, and the places where that happens.
#include "audio/AudioManager.h"
#include "game/trains/zones/TrackEvent.h"
#include "tests/support/BoardTest.h"

namespace game
{
// Tests share a board of 9 by 6 tiles with a straight line in row 2. An engine can be held by
// name, by a sheep on the line or inside a trigger zone, and the tests watch when it stands and
// when it goes on. DriveToBuffer does most of the watching: it counts stops and bells until the
// engine has turned at the end of the line.
class HeldTrainTest : public BoardTest
{
protected:
    // Several tests count frames against seconds, so the length of a frame is fixed here.
    static constexpr float FRAME = 1 / 60.0f;
    // How often something has happened on the way to a buffer.
    struct sWay
    {
        int m_Stops = 0, m_Bells = 0;

        bool operator==(const sWay&) const = default;
    };

    HeldTrainTest() { OpenEmpty({9, 6}); }
    void LayStraightWithSheep()
    {
        Lay("Railway/Sheep", 4, 2);
        LayStraight(2);
    }
    // A train that turns or does a stunt doesn't count as standing, even if it isn't moving.
    static bool Stands(Ref<Engine> engine) { return engine->CurrentState() == eTrainState::DRIVING && !engine->TrainIsMoving(); }
    // Until it has turned there.
    sWay DriveToBuffer(Ref<Engine> engine)
    {
        const Ref<AudioClip> bell = AudioClips::GetSFXClip("QVBX_UI_Checkmark_1");
        sWay way;
        // It starts as standing, so an engine that hasn't set off yet isn't counted as a stop. The
        // bell starts as silent, so one that already rings is counted.
        bool stands = true, rings = false;
        const auto isAtBuffer = [&]
        {
            // The old value is swapped out for the new one, so only the change from driving to
            // standing counts, however many frames the stop lasts. The bell works the same way.
            const bool stood = std::exchange(stands, Stands(engine));
            const bool rang = std::exchange(rings, AudioManager::Instance()->IsSFXPlaying(bell));
            way.m_Stops += stands && !stood;
            way.m_Bells += rings && !rang;
            return engine->CurrentState() == eTrainState::TURN;
        };
        EXPECT_TRUE(RunUntil(isAtBuffer, 1200, FRAME));
        // Waits for the turn to end as well. Otherwise the next call would see the same turn and
        // return at once.
        EXPECT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::DRIVING; }, 60, FRAME));
        return way;
    }
};

TEST_F(HeldTrainTest, ATrainStandsAsLongAsAnybodyHoldsIt)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    engine->Hold("gate");
    // The same name twice is still one hold: a single release of "gate" ends it, and after that
    // only "sheep" keeps the train in place.
    engine->Hold("gate");
    engine->Hold("sheep");
    Go();
    // The place is copied when the lambda is made, so every later call compares with the start.
    const auto hasMoved = [=, place = engine->Owner()->Position()] { return engine->Owner()->Position() != place; };
    EXPECT_FALSE(RunUntil(hasMoved, 30, FRAME));
    engine->Release("gate");
    EXPECT_FALSE(RunUntil(hasMoved, 30, FRAME));
    engine->Release("sheep");
    EXPECT_TRUE(RunUntil(hasMoved, 30, FRAME));
}

TEST_F(HeldTrainTest, AHoldEndsByItselfOrWhenTheTrainIsTakenAway)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    // Half a second is 30 frames. After 28 the hold is still there, and after 32 it is gone.
    engine->Hold("sheep", 0.5f);
    Run(28, FRAME);
    EXPECT_TRUE(engine->IsHeld());
    Run(4, FRAME);
    EXPECT_FALSE(engine->IsHeld());
    // This hold has no time limit, so only going home can have ended it.
    engine->Hold("gate");
    engine->GetGridObject()->GoHome();
    EXPECT_FALSE(engine->IsHeld());
}

TEST_F(HeldTrainTest, ASheepStopsATrainOnceEachTimeThatItComes)
{
    LayStraightWithSheep();
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    // The train passes the sheep in both directions, and each pass must give exactly one stop and
    // one bell.
    for (int way = 0; way < 3; ++way)
        EXPECT_EQ(DriveToBuffer(engine), sWay(1, 1)) << way;
}

TEST_F(HeldTrainTest, WhoeverComesBehindWaitsAndGoesOnWithTheOthers)
{
    LayStraightWithSheep();
    // The second engine starts two tiles behind and catches up while the first one waits for the
    // sheep.
    const Ref<Engine> first = PutEngine("CHUFFO_CLASSIC", Above(2, 2)), second = PutEngine("FERROW_CLASSIC", Above(0, 2));
    Go();
    EXPECT_EQ(DriveToBuffer(first), sWay(1, 1));
    EXPECT_EQ(first->GetTrainLength(), 2);
    // After the turn the train runs the other way, so the engine that came last leads it.
    EXPECT_TRUE(second->IsDriver());
    EXPECT_EQ(DriveToBuffer(first), sWay(1, 1)) << "once for both of them";
}

// Also when the lever stops it there.
TEST_F(HeldTrainTest, OnlyWhoIsTakenAwayAndPutThereAgainIsStoppedAnew)
{
    LayStraightWithSheep();
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    EXPECT_TRUE(RunUntil([&] { return engine->IsHeld() && Stands(engine); }, 300, FRAME));
    // The lever goes to zero during the hold, so the hold runs out while the train stands for
    // another reason. Starting again must not count as a new arrival.
    Trains()->SetTargetSpeed(0);
    EXPECT_TRUE(RunUntil([&] { return !engine->IsHeld(); }, 300, FRAME));
    Go();
    Run(10, FRAME);
    EXPECT_FALSE(engine->IsHeld());
    // Going home counts as being taken away and put down again, so the sheep may stop it once
    // more.
    engine->GetGridObject()->GoHome();
    Run(10, FRAME);
    EXPECT_TRUE(engine->IsHeld());
    engine->CrashTrain();
    Run(10, FRAME);
    EXPECT_FALSE(engine->IsHeld()) << "a wreck comes to no sheep";
}

TEST_F(HeldTrainTest, WhoStandsInAZoneLeavesItWhenHeDrivesOutOrIsTakenAway)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<TrackEvent> zone = Instantiate(Load<TrackEvent>("Prefabs/GridObjects/Bases/Trigger"));
    zone->Owner()->SetPosition({4, 0, 2});
    zone->Owner()->SetAngles({0, 90, 0});
    // Both handlers write into one string, which shows the order of the calls and would also show
    // a doubled one.
    std::string heard;
    zone->Initialize([&heard](Ref<BasicTrain>, Ref<TrackEvent>) { heard += "in "; },
                     [&heard](Ref<BasicTrain>, Ref<TrackEvent>) { heard += "out "; });
    const auto standInside = [&]
    {
        EXPECT_TRUE(RunUntil([&] { return heard.ends_with("in "); }, 600, FRAME));
        // The engine stands still inside the zone for a few frames. No "out" may come until it
        // really leaves.
        engine->Hold("test");
        EXPECT_TRUE(RunUntil([&] { return Stands(engine); }, 60, FRAME));
        Run(2, FRAME);
    };
    Go();
    standInside();
    engine->Release("test");
    EXPECT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::TURN; }, 600, FRAME));
    EXPECT_EQ(heard, "in out ");
    standInside();
    EXPECT_EQ(heard, "in out in ");
    // No frame runs after this, so the zone has to hear of it during the call itself.
    engine->DetachFromTrackPath();
    EXPECT_EQ(heard, "in out in out ");
}
}
