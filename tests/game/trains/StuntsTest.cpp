// All that trains can drive through.
#include "engine/audio/AudioListener.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/looks/TrainVFXController.h"
#include "tests/game/trains/DriversView.h"
#include "tests/support/BoardTest.h"
#include "tests/support/Ear.h"

namespace game
{
// Every ride goes through LayInLine, which opens an empty board and lays one piece between two
// stretches of track. PutBefore adds a lone engine to it, Ride a whole train. One test may do this
// many times, so m_Piece, m_Crashed and m_Driving are renewed for each piece.
class StuntsTest : public BoardTest
{
protected:
    // Where it can be driven into. A ramp is completed by one that faces it across a gap.
    std::vector<Ref<TrackAnchor>> EndsOf(Ref<GridObject> piece)
    {
        const Ref<TrackPiece> track = piece->GetGridComponent<TrackPieceComponent>()->GetTrackPiece();
        std::vector<Ref<TrackAnchor>> ends = track->AnchorPoints();
        if (const Ref<SceneObject> edge = track->Owner()->Child(LIP))
        {
            static const std::pair<Vector3, const char*> FACING[] = {{{1, 0, 0}, "StandardRampLeft"},
                                                                     {{-1, 0, 0}, "StandardRampRight"},
                                                                     {{0, 0, 1}, "StandardRampBottom"},
                                                                     {{0, 0, -1}, "StandardRampTop"}};
            // A lip has to point roughly along one of the four directions, since the result is
            // dereferenced as it is. Between unit vectors, 0.8 allows about 37 degrees.
            const auto& [direction, other] =
                *std::ranges::find_if(FACING, [&](const auto& each) { return Vector3::Dot(each.first, edge->Forward()) > 0.8f; });
            // Measured from the piece, not from its lip: a lip that faces {1, 0, 0} gets
            // StandardRampLeft two units further along x.
            const Ref<GridObject> opposite = Lay(other, piece->Owner()->Position() + direction * 2);
            const auto others = opposite->GetGridComponent<TrackPieceComponent>()->GetTrackPiece()->AnchorPoints();
            ends.insert(ends.end(), others.begin(), others.end());
            // No track may be laid from the lips, as it would fill the gap. What remains are the
            // outer ends of both ramps.
            std::erase_if(ends, [](const Ref<TrackAnchor>& end) { return end->Owner()->Name() == LIP; });
        }
        return ends;
    }

    struct sStart
    {
        Vector3 m_Place, m_Forward;
    };
    // In the middle of a line between two buffers. Gives where a train can begin.
    sStart LayInLine(const std::string& id)
    {
        OpenEmpty({20, 16});
        // Ride takes whatever is in here for a crash of its own, so nothing may be left from the
        // piece before.
        m_Crashed.clear();
        m_Piece = Lay(id, Above(9, 7));
        Run(1);
        std::optional<sStart> start;
        for (const Ref<TrackAnchor>& end : EndsOf(m_Piece))
        {
            const Ref<SceneObject> edge = end->AnchorPosition();
            const std::vector<Ref<Tile>> track = LayAway(edge->Position(), edge->Forward(), 5);
            // The first end decides: a train starts on the tile at index 3 of its track and looks
            // against the edge, towards the piece. Later ends only get their track.
            if (!start)
                start = {track.at(3)->Owner()->Position(), -edge->Forward()};
        }
        return *start;
    }
    Ref<Engine> PutBefore(const std::string& id)
    {
        const sStart start = LayInLine(id);
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", start.m_Place, start.m_Forward);
        Go();
        return engine;
    }

    // A child rides along with this engine.
    Ref<Camera> Follow(Ref<BasicTrain> engine)
    {
        // Ride comes here once for each piece, so the view of the previous ride goes before a new
        // one is made.
        if (m_Driving)
            DestroyNow(m_Driving->Owner());
        m_Driving = Instantiate(Load<NavigationHandler>("Prefabs/UI/Driving"));
        m_Driving->Initialize();
        m_Driving->SetReady(Cast<Engine>(engine));
        m_Driving->ActivateNavigationCamera();
        return m_Driving->GetNavigationCamera()->GetCamera();
    }
    static std::string FindFault(const Camera& eye, const SceneObject& engine)
    {
        // The point lies 0.4 from the engine's origin along its own up, so it stays right when the
        // engine is upside down. In the picture x and y run from 0 to 1, and a negative z is
        // behind the eye.
        const Vector3 seen = eye.WorldToViewport(engine.Position() + engine.Up() * MIDDLE_OF_ENGINE);
        if (seen.z < 0 || seen.x < 0 || seen.x > 1 || seen.y < 0 || seen.y > 1)
            return "its driver doesn't see the engine";
        const float share = FindLargestShare(eye);
        return share > LARGEST_SHARE ? "one thing fills " + std::to_string(share) + " of the driver's view" : "";
    }

    // Back and forth, the last wagon pushing or pulled. Says what went wrong. `isLeverPlayedWith`: stopped and
    // sent on, wherever it is.
    std::string Ride(const std::string& id, bool isLeverPlayedWith = false)
    {
        const sStart start = LayInLine(id);
        const std::vector<Ref<BasicTrain>> cars = PutTrain(start.m_Place, start.m_Forward);
        Go();
        const Ref<Camera> eye = isLeverPlayedWith ? nullptr : Follow(cars[0]);

        // With the lever, the target speed is 0 for 17 of every 51 frames, so such a ride gets
        // more time to pass both ways.
        const int SECONDS = isLeverPlayedWith ? 40 : 25;
        std::vector<Vector3> places;
        // Which of cars 0 and 3 was a driver while the piece was passed. There and back should
        // give two different pairs, such as {true, false} and {false, true}.
        std::set<std::pair<bool, bool>> passed;
        for (int frame = 0; frame < int(SECONDS / FRAME); ++frame)
        {
            // The lever moves every 17 frames, in rounds of three: frames 0 and 17 say go, frame
            // 34 says stop, frame 51 says go again.
            if (isLeverPlayedWith && frame % 17 == 0)
                Trains()->SetTargetSpeedWithUIUpdate(frame / 17 % 3 == 2 ? 0 : TrainController::GO_SPEED);
            Run(1, FRAME);
            for (std::size_t i = 0; i < cars.size(); ++i)
            {
                // Comes before anything reads a car's position, because a lost car is a null
                // reference here.
                if (!cars[i] || !m_Crashed.empty())
                    return "a car has crashed after " + std::to_string(float(frame) * FRAME) + " s";
                const Vector3 place = cars[i]->Owner()->Position();
                // In the first frame places is still empty and there is nothing to compare with.
                // Later no car may get further in one frame than FASTEST allows.
                if (i < places.size() && Vector3::Distance(places[i], place) > FASTEST * FRAME)
                    return "car " + std::to_string(i) + " leaps after " + std::to_string(float(frame) * FRAME) + " s";
            }
            // Without an eye the view is not judged. Otherwise it is on frames 0, 4, 8 and so on.
            if (const std::string fault = eye && frame % LOOKS == 0 ? FindFault(*eye, *cars[0]->Owner()) : ""; !fault.empty())
                return fault + " after " + std::to_string(float(frame) * FRAME) + " s";
            places.clear();
            for (const Ref<BasicTrain>& car : cars)
                places.push_back(car->Owner()->Position());
            const Ref<Tile> tile = Layout()->GetGridHandler()->GetTileFromWorldPosition(cars[1]->Owner()->Position());
            // Only the second car counts, and only on the piece itself, not on a ramp that was
            // added opposite. There may be no tile under the car.
            if (tile && tile->SnappedObject() == m_Piece)
                passed.emplace(cars[0]->IsDriver(), cars[3]->IsDriver());
        }
        if (cars[0]->GetTrainLength() != int(cars.size()))
            return "the train has come apart";
        // A single pair means that the piece was passed under the same driver only.
        return passed.size() == 2 ? "" : "it was not passed both ways";
    }

    static constexpr const char* LIP = "RampEdge";
    // With three boosts, in tiles a second.
    static constexpr float FASTEST = TrainController::GO_SPEED * 2.6f;

    // Frames from one look out of the driver's eyes to the next.
    static constexpr int LOOKS = 4;
    static constexpr float MIDDLE_OF_ENGINE = 0.4f, LARGEST_SHARE = 0.5f;
    Ref<GridObject> m_Piece;
    Ref<NavigationHandler> m_Driving;
};

TEST_F(StuntsTest, ATrainPassesEveryPieceBothWays)
{
    int count = 0;
    for (const char* const folder : {"Prefabs/GridObjects/Tracks/", "Prefabs/GridObjects/Stunts/"})
        for (const Ref<GridObject>& piece : LoadAll<GridObject>(folder))
        {
            // The loaded piece only lends its name, by which Ride lays another. A fault is
            // reported with that name, and the loop goes on to the next piece.
            EXPECT_EQ(Ride(piece->Owner()->Name()), "") << piece->Owner()->Name();
            ++count;
        }
    // If the folders gave nothing, the loops would pass without a single ride.
    EXPECT_GE(count, 80);
}

TEST_F(StuntsTest, TheLeverCanBePlayedWithOnEveryPiece)
{
    for (const char* const folder : {"Prefabs/GridObjects/Tracks/", "Prefabs/GridObjects/Stunts/"})
        for (const Ref<GridObject>& piece : LoadAll<GridObject>(folder))
            EXPECT_EQ(Ride(piece->Owner()->Name(), true), "") << piece->Owner()->Name();
}

// It flies on, and would land on its side or backwards.
TEST_F(StuntsTest, WhoeverIsStoppedInTheAirFinishesItsSomersault)
{
    for (std::uint32_t leap = 0; leap < 10; ++leap)
    {
        // Seeded before the engine is placed, so a failure can be repeated from the number it
        // prints.
        GlobalRandom() = Random(leap);
        const Ref<Engine> engine = PutBefore("StandardRampRight");
        const Ref<SceneObject> body = engine->Owner()->Child("Sway/Whole");
        const auto flies = [&] { return engine->CurrentActionType() == eActionType::JUMP; };
        // The jump alone is not enough: the stop has to come when the engine is well above the
        // ground.
        ASSERT_TRUE(RunUntil([&] { return flies() && engine->Owner()->Position().y > 0.6f; }, 400, FRAME));
        Trains()->SetTargetSpeedWithUIUpdate(0);
        // Right before it lands.
        Quaternion turn;
        // Read before each step, so turn keeps the last rotation in the air and not the one after
        // landing.
        for (; flies(); Run(1, FRAME))
            turn = body->LocalRotation();
        // Forward and up are both needed: an engine lying on its side can still point forward.
        EXPECT_GT((turn * Vector3{0, 0, 1}).z, 0.8f) << leap;
        EXPECT_GT((turn * Vector3{0, 1, 0}).y, 0.8f) << leap;
    }
}

TEST_F(StuntsTest, SparksFlyAndRailsScreechOnlyWhileATrainGrinds)
{
    Ear ear;
    Make<AudioListener>("Child")->Owner()->SetPosition({9, 2, 7});
    // Or until it has an accident there.
    for (const bool isLost : {false, true})
    {
        const Ref<Engine> engine = PutBefore("StandardMRail");
        const auto sparks = engine->GetTrainVFXController()->Owner()->Child("SkidSparksLeft")->Get<ParticleSystem>();
        ASSERT_TRUE(RunUntil([&] { return engine->CurrentActionType() == eActionType::GRIND; }, 200, FRAME));
        RunFor(0.3f);
        EXPECT_TRUE(sparks->IsPlaying());
        EXPECT_TRUE(ear.Take().contains("QVBX_Nav_RailGrind_LOOP"));
        if (isLost)
            engine->CrashTrain();
        // Riding off the rail and crashing on it must both end in NONE.
        EXPECT_TRUE(RunUntil([&] { return engine->CurrentActionType() == eActionType::NONE; }, 200, FRAME));
        RunFor(1);
        // What was heard up to here is dropped, since the loop rightly played during the grind.
        // Only the next half second counts.
        ear.Take();
        RunFor(0.5f);
        EXPECT_FALSE(sparks->IsPlaying());
        EXPECT_FALSE(ear.Take().contains("QVBX_Nav_RailGrind_LOOP")) << isLost;
    }
}

TEST_F(StuntsTest, AnEngineThatIsLiftedBeforeItLeansOnTheRailHasNoSparksInTheHand)
{
    const Ref<Engine> engine = PutBefore("StandardMRail");
    // The finger comes down as soon as the grind begins, while the test above first lets 0.3
    // seconds pass.
    ASSERT_TRUE(RunUntil([&] { return engine->CurrentActionType() == eActionType::GRIND; }, 200, FRAME));
    const Ref<GridObject> car = engine->GetGridObject();
    m_Finger.m_Position = OnScreen(car->Owner()->Position());
    car->OnTouchBegan(m_Finger);
    m_Finger.m_Position += Vector2{60, 60};
    car->OnTouchMoved(m_Finger);
    // Unless the engine really hangs on the finger, missing sparks would prove nothing.
    ASSERT_EQ(engine->CurrentState(), eTrainState::DRAGGED);
    RunFor(1);
    EXPECT_FALSE(engine->GetTrainVFXController()->Owner()->Child("SkidSparksLeft")->Get<ParticleSystem>()->IsPlaying());
}

// Where its rails begin, cars that come out of a bend have hardly turned.
TEST_F(StuntsTest, ADinosaurNoticesTrainsThatComeOutOfABend)
{
    for (int start = 0; start < 10; ++start)
    {
        OpenEmpty({8, 5});
        Lay("DinoSpineRail", 4, 1);
        Lay("TopRightTurn", 2, 1);
        Lay("StraightVertical", 2, 2);
        // It heads down from (2, 2) into the bend, which leads to the rail at (4, 1). Starts
        // differ by 0.01, from 0 to 0.09, so the engine is caught at slightly different points of
        // its turn.
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 2) + Vector3{0, 0, float(start) * 0.01f}, {0, 0, -1});
        Go();
        EXPECT_TRUE(RunUntil([&] { return engine->CurrentActionType() == eActionType::SPIN; }, 100, FRAME)) << start;
    }
}

TEST_F(StuntsTest, ATowerTakesEveryTrainAtItsOwnSpeed)
{
    std::vector<int> frames;
    std::vector<float> ways;
    for (const int boosts : {0, 2})
    {
        const Ref<Engine> engine = PutBefore("SkyscraperDropRail");
        const auto isInTower = [&] { return engine->CurrentActionType() == eActionType::SKYSCRAPER; };
        ASSERT_TRUE(RunUntil(isInTower, 200, FRAME));
        // Boosts are added only inside the tower, so both engines enter it alike.
        for (int i = 0; i < boosts; ++i)
            engine->AddBooster(eTrainVFXType::BOOST);
        // Counts the frames in the tower in the newest element. The limit of 300 ends the loop
        // even if the engine never gets out.
        for (frames.push_back(0); isInTower() && frames.back() < 300; ++frames.back())
            Run(1, FRAME);
        const Vector3 end = engine->Owner()->Position();
        Run(10, FRAME);
        ways.push_back(Vector3::Distance(end, engine->Owner()->Position()));
    }
    EXPECT_EQ(frames[0], frames[1]);
    EXPECT_GT(ways[1], ways[0] * 1.1f) << "behind it boosts count";
}
}
