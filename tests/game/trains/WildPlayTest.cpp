// Whatever a child does with running trains, none hangs, vanishes into nowhere or stops the game.
#include "game/builder/layout/GridLoader.h"
#include "game/stunts/trackside/Bumper.h"
#include "game/trains/contacts/PhysicsController.h"
#include "tests/support/BoardTest.h"

namespace game
{
class WildPlayTest : public BoardTest
{
protected:
    void Grab(Ref<GridObject> car)
    {
        // The finger goes down where the car is seen and is then moved by 60 both ways, so the car
        // gets a touch that begins and one that moves, as in a real drag.
        m_Finger.m_Position = OnScreen(car->Owner()->Position());
        car->OnTouchBegan(m_Finger);
        m_Finger.m_Position += Vector2{60, 60};
        car->OnTouchMoved(m_Finger);
    }
    void DropOn(Ref<GridObject> car, Vector3 place)
    {
        // The car may be gone before the drop or be destroyed in the frame after the move, so the
        // reference is tested here and again before the touch ends.
        if (!car)
            return;
        m_Finger.m_Position = OnScreen(place);
        car->OnTouchMoved(m_Finger);
        Run(1, FRAME);
        if (car)
            car->OnTouchEnded(m_Finger);
    }

    // At random

    template <class T>
    T AnyOf(const std::vector<T>& choices)
    {
        // An empty list gives a default value, which is null for a Ref. Int has to leave out its
        // upper bound here, or the index could run past the end.
        return choices.empty() ? T() : choices[std::size_t(m_Random.Int(0, int(choices.size())))];
    }
    // Chance(15) holds for the draws 0 to 14.
    bool Chance(int percent) { return m_Random.Int(0, 100) < percent; }
    Ref<Tile> AnyTrack()
    {
        std::vector<Ref<Tile>> tiles = Layout()->GetGrid()->TileList();
        // The list is a copy, so taking out the tiles that carry no track piece leaves the grid as
        // it is. What remains has a snapped object that callers may use without a test.
        std::erase_if(tiles, [](const Ref<Tile>& tile)
                      { return !tile->SnappedObject() || !tile->SnappedObject()->GetGridComponent<TrackPieceComponent>(); });
        return AnyOf(tiles);
    }
    // Says what it has done.
    std::string DoSomething(const std::vector<std::string>& ids)
    {
        // The acts are tried in order, and each chance is drawn only when those before it have
        // failed. With track on the grid, 15 of 100 turns put a piece, 8.5 move one (10% of the
        // other 85), 15.3 move the lever and up to 27.5 carry a car. The rest bring an engine or
        // watch. Without any track a piece is put down at once, as the other acts need a track
        // tile.
        const Ref<Tile> track = AnyTrack();
        if (!track || Chance(15))
        {
            const std::string id = AnyOf(ids);
            Drop(id, AnyOf(Layout()->GetGrid()->TileList())->Owner()->Position());
            return "puts " + id;
        }
        if (Chance(10))
        {
            const Ref<GridObject> piece = track->SnappedObject();
            // The id is read before the drag, because the piece may not outlive it.
            const std::string id = piece->ObjectID();
            Grab(piece);
            Run(m_Random.Int(0, 10), FRAME);
            DropOn(piece, Chance(50) ? Vector3{0, 0, -5} : AnyOf(Layout()->GetGrid()->TileList())->Owner()->Position());
            return "moves " + id;
        }
        if (Chance(20))
        {
            // One move in four stops the trains, the others send them off.
            Trains()->SetTargetSpeedWithUIUpdate(Chance(25) ? 0 : TrainController::GO_SPEED);
            return "moves the lever";
        }
        // On a grid without trains AnyOf gives null too, and the turn goes on to the engines
        // below.
        const Ref<BasicTrain> car = Chance(45) ? AnyOf(Trains()->TrainsOnGrid()) : nullptr;
        if (car)
        {
            // Both are taken from the car first, since it may be destroyed while it is carried.
            const std::string id = car->TrainId();
            const Ref<GridObject> object = car->GetGridObject();
            Grab(object);
            Run(m_Random.Int(0, 10), FRAME);
            DropOn(object, track->Owner()->Position());
            return "carries " + id;
        }
        // The first of the three that is not there yet is brought, so there is at most one of each
        // from here. Once all are there, the turn passes without an act.
        for (const char* const id : {"GRIMBLE_COW", "SAFFRA_SWEET", "CHUFFO_SPOOKY"})
            if (!Trains()->GetEngineById(MemberNamed<eEngineId>(id).value()))
            {
                PutEngine(id, track->Owner()->Position(), Chance(50) ? Vector3{1, 0, 0} : Vector3{0, 0, 1});
                return std::string("brings ") + id;
            }
        return "watches";
    }

    // Empty while all is well.
    std::string FindFault()
    {
        constexpr float LONGEST_REST = 4;
        // A logged message is a fault by itself, and the first of them tells what it was.
        if (!m_Logged.empty())
            return TakeLogged().front();
        for (const Ref<BasicTrain>& car : Trains()->TrainsOnTrack())
        {
            const Vector3 place = car->Owner()->Position();
            // An infinite or undefined coordinate carries through the sum, so one test covers all
            // three.
            if (!std::isfinite(place.x + place.y + place.z) || car->GetTrainLength() > BasicTrain::MAXIMUM_CONVOY_LENGHT)
                return car->TrainId() + " is lost";
            // A car that is seen for the first time gets a new entry, whose rest starts at 0.
            auto& [last, rest] = m_Rests[car];
            // A car may stand still when the lever is at 0, when it has no engine, or while its
            // front train is slowed below its full speed factor.
            const bool mayRest = Trains()->CurrentSpeed() == 0 || !car->HasEngines() || car->GetFrontTrain()->CurrentSpeedFactor() < 1;
            // The exchange stores the new place and gives back the old one. When they are the
            // same, the rest grows by one frame; when they differ, or the car may rest, it starts
            // again at 0. A car that may rest skips the exchange, so its last place is then older
            // than one frame.
            rest = mayRest || std::exchange(last, place) != place ? 0 : rest + FRAME;
            if (rest > LONGEST_REST)
                return car->TrainId() + " is stuck";
        }
        return "";
    }

    // Seeded with the number of the round, so that a round can be played again just as it was.
    Random m_Random;
    // For each car, the last place it was compared at and how long it has stood there without
    // leave. It must be emptied for each new map, or cars of the last one would stay in it.
    std::map<Ref<BasicTrain>, std::pair<Vector3, float>> m_Rests;
};

// The plan of its flight must not fetch it back to the ramp.
TEST_F(WildPlayTest, AnEngineCaughtInFlightStaysWhereItIsPut)
{
    // Row 2 has the ramps at columns 7 and 9 with nothing laid between them. Row 0 is the line
    // that the caught engine is put onto.
    OpenEmpty({20, 3});
    Lay("StandardRampRight", Above(7, 2));
    Lay("StandardRampLeft", Above(9, 2));
    LayAway(Above(6, 2) + Vector3{0.5f, 0, 0}, {-1, 0, 0}, 7);
    LayAway(Above(0, 0) - Vector3{0.5f, 0, 0}, {1, 0, 0}, 20);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(4, 2), {1, 0, 0});
    Go();
    // Beyond 7.7 the engine has passed the middle of the first ramp. The check that follows makes
    // sure that it is caught in its jump and not while it drives.
    ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().x > 7.7f; }, 300, FRAME));
    ASSERT_EQ(engine->CurrentActionType(), eActionType::JUMP);
    Grab(engine->GetGridObject());
    DropOn(engine->GetGridObject(), Above(3, 0));
    RunFor(1);
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(1);
    ASSERT_TRUE(engine);
    // Only z is compared, because the engine may have driven along row 0 before the lever stopped
    // it. A flight that went on would bring it back to row 2.
    EXPECT_NEAR(engine->Owner()->Position().z, Above(3, 0).z, 0.01f);
}

// It belongs to the layout that is saved then.
TEST_F(WildPlayTest, AnEngineIsKeptWhenTheChildLeavesWhileItJumpsOrTurns)
{
    OpenEmpty({20, 3});
    Lay("StandardRampRight", Above(7, 2));
    Lay("StandardRampLeft", Above(9, 2));
    LayAway(Above(6, 2) + Vector3{0.5f, 0, 0}, {-1, 0, 0}, 7);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(4, 2), {1, 0, 0});
    // Both rounds use the same engine, so the second starts from wherever the first has left it,
    // which also shows that it can still drive.
    for (const eTrainState state : {eTrainState::ACTION, eTrainState::TURN})
    {
        Go();
        ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == state; }, 600, FRAME)) << NameOf(state);
        // A few frames more, so that the jump or turn is under way and not just begun when the
        // child leaves.
        Run(3, FRAME);
        Trains()->CleanUp();
        Trains()->SetTargetSpeedWithUIUpdate(0);
        RunFor(3);
        ASSERT_TRUE(engine) << NameOf(state);
        EXPECT_EQ(Trains()->TrainsOnGrid(), (std::vector<Ref<BasicTrain>>{engine}));
        // With the lever at 0 the engine has to stand still after the clean-up. Go must then get
        // it moving again, or it would be kept but useless.
        EXPECT_FALSE(engine->HasTrainPhysicallyMoved()) << NameOf(state);
        Go();
        EXPECT_TRUE(RunUntil([&] { return engine->HasTrainPhysicallyMoved(); }, 30, FRAME)) << NameOf(state);
    }
}

// They would seem to be one.
TEST_F(WildPlayTest, OfTwoInTheSameStuntOneWaitsBehindTheOtherWhenTheChildLeaves)
{
    OpenEmpty({20, 3});
    Lay("StandardRampRight", Above(7, 2));
    Lay("StandardRampLeft", Above(9, 2));
    LayAway(Above(6, 2) + Vector3{0.5f, 0, 0}, {-1, 0, 0}, 7);
    // They start one column apart on the same line, so the second enters the stunt while the first
    // is still in it.
    const Ref<Engine> first = PutEngine("CHUFFO_CLASSIC", Above(5, 2)), second = PutEngine("SAFFRA_SWEET", Above(4, 2));
    Go();
    const auto isInStunt = [](const Ref<Engine>& engine) { return engine->CurrentState() == eTrainState::ACTION; };
    ASSERT_TRUE(RunUntil([&] { return isInStunt(first) && isInStunt(second); }, 600, FRAME));
    Trains()->CleanUp();
    // The place that would be saved is checked beside the place that is seen, as the two can
    // differ during a stunt.
    EXPECT_GT(Vector3::Distance(first->Owner()->Position(), second->Owner()->Position()), 0.5f);
    EXPECT_GT(Vector3::Distance(first->LastSavablePosition(), second->LastSavablePosition()), 0.5f);
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(1);
    EXPECT_FALSE(isInStunt(first) || isInStunt(second)) << "nobody rolls back into it";
}

// The file tells where each of them drove last, and they went in at the same place.
TEST_F(WildPlayTest, OfTwoInTheSameStuntOneStandsBehindTheOtherWhenTheAppIsStartedAgain)
{
    OpenMap("Configs/ShowcaseMaps/IphoneMode/Showcase1");
    Go();
    const auto isInStunt = [](const Ref<BasicTrain>& car) { return car->CurrentState() == eTrainState::ACTION; };
    // This holds for an empty list as well, so the count of two further down matters too.
    ASSERT_TRUE(RunUntil([&] { return std::ranges::all_of(Trains()->TrainsOnTrack(), isInStunt); }, 600));
    Layout()->GetGridLoader()->SaveGrid(true);
    OpenLayout(Layout()->ID());
    // Asked for only after the layout has been opened again, so these are the engines that were
    // read back from the file.
    const std::vector<Ref<BasicTrain>>& engines = Trains()->TrainsOnTrack();
    ASSERT_EQ(engines.size(), 2);
    EXPECT_GT(Vector3::Distance(engines[0]->Owner()->Position(), engines[1]->Owner()->Position()), 0.5f);
}

// Nobody notices whom he meets from then on, and one of both would be lost when the child comes back.
TEST_F(WildPlayTest, TwoThatAreAboutToMeetWhenTheChildLeavesStayApart)
{
    OpenEmpty({20, 3});
    LayStraight(1);
    // Six columns apart on one line, the other one facing west towards the first.
    const Ref<Engine> one = PutEngine("CHUFFO_CLASSIC", Above(6, 1)), other = PutEngine("SAFFRA_SWEET", Above(12, 1), WEST);
    const auto distance = [&] { return Vector3::Distance(one->Owner()->Position(), other->Owner()->Position()); };
    Go();
    ASSERT_TRUE(RunUntil([&] { return distance() < 0.9f; }, 300, FRAME));
    Trains()->CleanUp();
    Trains()->SetTargetSpeedWithUIUpdate(0);
    // Without physics nothing reports a contact, so if either drove on during this second, they
    // could slide into each other unnoticed.
    PhysicsController::SetPhysicsEnabled(false);
    RunFor(1);
    EXPECT_GT(distance(), 0.6f);
    // The switch belongs to the whole class and not to this test. It has to be on again before
    // they drive, so that their meeting is noticed and both come out of it.
    PhysicsController::SetPhysicsEnabled(true);
    Go();
    RunFor(3);
    EXPECT_EQ(Trains()->NumbreEnginOnGrid(), 2);
    EXPECT_EQ(m_Crashed, std::vector<std::string>());
}

// On the line between two tiles, of which the other has no track.
TEST_F(WildPlayTest, AnEngineThatTurnsAtTheVeryEndOfItsLineIsKeptWhenTheChildLeaves)
{
    // The child leaves in two ways: the trains are cleaned up in place, or the saved layout is
    // opened again.
    for (const bool isClosed : {false, true})
    {
        OpenEmpty({8, 3});
        for (int column = 2; column < 5; ++column)
            Lay("StraightHorizontal", column, 1);
        Run(2);
        // With its buffers switched off, the line simply ends behind columns 2 and 4.
        for (const Ref<Bumper>& buffer : FindAll<Bumper>())
            buffer->Owner()->SetActive(false);
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(3, 1), WEST);
        Go();
        ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::TURN; }));
        // The first turn has to be over before the next is asked for. The engine is then still at
        // the end of the line, which is the place that gets saved.
        ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::DRIVING; }));
        engine->TurnAround(Global::EventData::TrainEvents::FACEOFF_EVENT);
        Layout()->GetGridLoader()->SaveGrid(true);
        isClosed ? OpenLayout(Layout()->ID()) : Trains()->CleanUp();
        Run(2);
        EXPECT_EQ(Trains()->EnginesOnTrackIds().size(), 1) << isClosed;
    }
}

// One turn must not begin on top of another.
TEST_F(WildPlayTest, AnEngineThatTurnsWhenTheChildLeavesDoesNotClimbIntoTheAir)
{
    constexpr float HIGHEST_HOP = 0.7f;
    OpenEmpty({5, 3});
    // A single piece of track, so the engine soon reaches an end and turns.
    Lay("StraightHorizontal", Above(2, 1));
    Go();
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 1));
    ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::TURN; }, 600, FRAME));
    Run(3, FRAME);
    Trains()->CleanUp();
    ASSERT_TRUE(engine);
    // The wait is meant to run out: it gives false only if the engine has stayed at or below 0.7
    // in all the frames.
    EXPECT_FALSE(RunUntil([&] { return engine->Owner()->Position().y > HIGHEST_HOP; }, 300, FRAME));
}

// PLAY_ROUNDS=400 lets it go on for longer.
TEST_F(WildPlayTest, TrainsBearWhateverAChildDoes)
{
    std::vector<std::string> ids;
    for (const char* const folder : {"Prefabs/GridObjects/Tracks/", "Prefabs/GridObjects/Stunts/"})
        for (const Ref<GridObject>& piece : LoadAll<GridObject>(folder))
            ids.push_back(piece->Owner()->Name());
    const std::vector<std::string>& maps = Global::Blueprints::BlueprintIds();
    const char* const wanted = std::getenv("PLAY_ROUNDS");
    // A value that is no number reads as 0, and then no round is played.
    const int rounds = wanted ? std::atoi(wanted) : 12;
    for (int round = 0; round < rounds; ++round)
    {
        m_Random = Random(std::uint64_t(round));
        m_Rests.clear();
        // The maps are taken in turn and begin again after the last: with 5 maps, round 7 plays
        // the one at index 2.
        OpenMap(Global::BuilderModeSaveData::BLUEPRINT_BASE_PATH + std::string("IpadMode/") + maps[std::size_t(round) % maps.size()]);
        Go();
        std::string story, fault;
        // A round ends at its first fault, so the last act in the story is the one after which it
        // showed.
        for (int i = 0; i < 100 && fault.empty(); ++i)
        {
            story += DoSomething(ids) + "; ";
            for (int frames = m_Random.Int(1, 40); frames > 0 && fault.empty(); --frames)
            {
                // The search follows each single frame, as a rest is counted in frames and a fault
                // could be gone again later.
                Run(1, FRAME);
                fault = FindFault();
            }
        }
        // The number of the round and the story together are enough to play the fault again.
        EXPECT_EQ(fault, "") << "round " << round << ": " << story;
    }
}
}
