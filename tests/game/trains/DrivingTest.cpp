/*
 * Drives trains over joined pieces frame by frame and compares each car's place and turn with
 * those of the frame before. For a ride, the pieces are laid, joined and set going before the
 * train is put down; it gets a moment to start, and then CheckRide follows every frame. The last
 * places are kept in the fixture, so they must be emptied before another train is measured. Two
 * further tests need no CheckRide: one watches the camera's anchor on a tower, the other the
 * direction a car takes from its looks.
 */
#include "game/trains/driving/TrainCameraAnchors.h"
#include "tests/support/TrackTest.h"

namespace game
{
class DrivingTest : public TrackTest
{
protected:
    // Straight pieces that lead away from an end. Gives the third: a whole train has room on both sides of it.
    Ref<TrackPath> LayAway(Ref<SceneObject> end)
    {
        std::vector<Ref<TrackPiece>> pieces;
        for (int i = 0; i < 6; ++i)
        {
            // The pieces follow each other at a distance of one unit, so the third has its middle
            // 2.5 ahead of the end. The last term goes down from the height of the end to that of
            // the piece.
            const Vector3 middle = end->Position() + end->Forward() * (0.5f + float(i)) - Vector3{0, 0.099f, 0};
            pieces.push_back(Place(std::abs(end->Forward().x) > 0.5f ? "StraightHorizontal" : "StraightVertical", middle));
        }
        return PathOf(pieces[2]);
    }

    // No car may leap or swing more than the rails explain, and all must keep together.
    void CheckRide(const std::vector<Ref<BasicTrain>>& cars)
    {
        constexpr float TIGHTEST_BEND = 0.42f;
        for (std::size_t i = 0; i < cars.size(); ++i)
        {
            const Ref<SceneObject> car = cars[i]->Owner();
            ASSERT_TRUE(cars[i]->CurrentTrackPath()) << "car " << i << " has lost the track";
            // On the first call after m_LastPlaces was emptied there is nothing to compare with,
            // so only the track and the gaps are checked.
            if (m_LastPlaces.size() > i)
            {
                // A speed factor of 1 stands for two units a second. The front car's speed is the
                // measure for all cars of the train.
                const float way = 2 * cars[0]->CurrentSpeedFactor() * FRAME;
                EXPECT_NEAR(Vector3::Distance(car->Position(), m_LastPlaces[i].m_Position), way, way * 0.1f) << "car " << i;
                // An arc turns by its length over its radius, and 57.3 makes degrees of radians:
                // 0.042 units on a bend of 0.42 allow 0.1 radians, or 5.73 degrees.
                EXPECT_LT(Quaternion::Angle(car->Rotation(), m_LastPlaces[i].m_Rotation), way / TIGHTEST_BEND * 57.3f) << "car " << i;
            }
            // Measured from middle to middle, so cars that touch are half of both lengths apart.
            // If there is no distance to the car in front, 0 stands in and the check fails.
            if (i > 0)
                EXPECT_NEAR(cars[i]->DistanceBehind(*cars[i - 1]).value_or(0), (cars[i]->Length() + cars[i - 1]->Length()) / 2, 0.01f)
                    << "car " << i;
        }
        m_LastPlaces.clear();
        for (const Ref<BasicTrain>& car : cars)
            m_LastPlaces.push_back({car->Owner()->Position(), car->Owner()->Rotation()});
    }

    // Seconds that a new train runs before CheckRide first looks at it, so the start itself isn't
    // measured.
    static constexpr float TIME_TO_GET_GOING = 0.4f;
    std::vector<sPose> m_LastPlaces;
};

// Every way through every piece but the ramps, which lead into the air.
class EveryPieceTest : public DrivingTest, public testing::WithParamInterface<const char*>
{
};

// Each end of the piece serves once as the entrance, with a new train of three cars.
TEST_P(EveryPieceTest, ATrainPassesSmoothly)
{
    // It lies at the origin, which is why the length of a position can serve below as the distance
    // from the piece.
    const Ref<TrackPiece> piece = Place(GetParam(), {});
    std::vector<Ref<TrackPath>> outer;
    for (const Ref<TrackAnchor>& end : piece->AnchorPoints())
        outer.push_back(LayAway(end->Owner()));
    JoinAll();
    Go();
    for (const Ref<TrackPath>& start : outer)
    {
        SCOPED_TRACE("from " + start->Owner()->Parent()->Name());
        // Towards the piece: the end of the outermost track that is nearer to it.
        const auto distance = [&](Ref<TrackAnchor> end) { return end->Owner()->Position().SquaredLength(); };
        const bool isTowardEnd = distance(start->EndAnchor()) < distance(start->StartAnchor());
        m_LastPlaces.clear();
        const std::vector<Ref<BasicTrain>> cars = PutTrainOn(start, 0.9f, isTowardEnd, 3);
        Run(int(TIME_TO_GET_GOING / FRAME), FRAME);
        // Any other arm will do as the exit. As outer holds the third track of each arm, the front
        // car is well clear of the piece by then. A train that comes back to its own start has not
        // arrived.
        const auto hasArrived = [&]
        { return cars[0]->CurrentTrackPath() != start && std::ranges::count(outer, cars[0]->CurrentTrackPath()) > 0; };
        // Ends at the first failure too, or one leap would be followed by thousands of messages.
        for (int frame = 0; frame < 3000 && !hasArrived() && !HasFailure(); ++frame)
        {
            Run(1, FRAME);
            CheckRide(cars);
        }
        EXPECT_TRUE(hasArrived());
        for (const Ref<BasicTrain>& car : cars)
        {
            // Each start needs an empty track, so the cars leave both the list of trains and the
            // world before the next train comes.
            m_Trains->RemoveTrain(car);
            DestroyNow(car->Owner());
        }
        Go();
    }
}

// The last argument names each test after its piece. Such names must be unique and consist of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Pieces, EveryPieceTest,
                         testing::Values("StraightHorizontal", "TopRightTurn", "Cross", "CurvedCrossing", "BottomTShapeHorizontal",
                                         "StandardLoopHorizontal", "StandardSpinRail", "StandardMRail", "DinoSpineRail", "WhirlpoolTube",
                                         "SkyscraperDropRail", "SpookyMansion", "RollerCoaster1", "BalloonBridge", "StandardWhirlRail",
                                         "MedievalCastle", "Volcano", "GrassMountain", "IceMountain", "ClassicCoaster2", "ClassicCoaster3",
                                         "GiantGeyserFalls", "RollerCoaster2", "FloatingIslands", "FairyCornerHouse", "FrozenLoop",
                                         "WaterslideLoop"),
                         [](const auto& piece) { return std::string(piece.param); });

// Over the tower it goes up one wall and down the other. From behind the first, the camera would see only the tower.
TEST_F(DrivingTest, TheCameraComesOverTheTowerWithItsEngine)
{
    const Ref<TrackPiece> tower = Place("SkyscraperDropRail", {});
    const Ref<TrackPath> start = LayAway(EndOf(tower, "Right")->Owner());
    LayAway(EndOf(tower, "Left")->Owner());
    JoinAll();
    Go();
    // The start lies to the right of the tower, so the way to it leads to the end with the smaller
    // x.
    const bool isTowardEnd = start->EndAnchor()->Owner()->Position().x < start->StartAnchor()->Owner()->Position().x;
    const Ref<Engine> engine = PutOn<Engine>(start, 0.5f, isTowardEnd);
    const Ref<SceneObject> camera = engine->GetTrainCameraAnchors()->CameraPositionAnchor();
    int framesOnFarWall = 0;
    for (int frame = 0; frame < 3000 && engine->Owner()->Position().x > -1.5f; ++frame)
    {
        Run(1, FRAME);
        const Vector3 place = engine->Owner()->Position();
        // Only the wall on the left counts, and only above a height of 1, where the camera must
        // not hang more than 0.3 below the engine.
        if (place.x > 0 || place.y < 1)
            continue;
        ++framesOnFarWall;
        ASSERT_GT(camera->Position().y, place.y - 0.3f) << "the engine is at " << place.x << ", " << place.y;
    }
    // Without this the test would also pass if the engine never got to the far wall.
    EXPECT_GT(framesOnFarWall, 20);
}

// All pieces that lead from left to right, in one long row, and again with other neighbours.
TEST_F(DrivingTest, ATrainPassesFromPieceToPiece)
{
    std::vector<std::string> ids;
    for (const std::string& id : AllPieces())
        if (const auto piece = Load<SceneObject>("Prefabs/Track/" + id); piece->Child("Left/Connector") &&
                                                                         piece->Child("Right/Connector") &&
                                                                         (piece->Child("Track") || piece->Child("StraightHorizontal")))
            ids.push_back(id);
    // Guards against a filter that finds hardly anything, which would leave a short row that
    // proves little.
    ASSERT_GT(ids.size(), 25u);

    Vector3 joint;
    std::vector<Ref<TrackPiece>> row;
    const auto lay = [&](const std::string& id)
    {
        const Ref<TrackPiece> piece = Place(id, {});
        // The piece was placed at the origin, so its left end's position is also its offset: with
        // the end at x = -0.5 and the joint at x = 4, the piece goes to x = 4.5. The right end
        // must be read after the move.
        piece->Owner()->SetPosition(joint - EndOf(piece, "Left")->Owner()->Position());
        joint = EndOf(piece, "Right")->Owner()->Position();
        row.push_back(piece);
    };
    // Gives the whole train room behind its front car, which starts on the fourth of these.
    for (int i = 0; i < 4; ++i)
        lay("StraightHorizontal");
    // Steps without a common divisor reach all of them.
    for (const std::size_t step : {1, 7})
        for (std::size_t i = 0, at = 0; i < ids.size(); ++i, at = (at + step) % ids.size())
            lay(ids[at]);
    JoinAll();
    // Junctions let it straight on.
    for (const Ref<TrackPiece>& piece : row)
        if (piece->Owner()->Child("StraightHorizontal"))
            EndOf(piece, "Left")->SetForceTrackPath(PathOf(piece, "StraightHorizontal"));

    Go();
    const std::vector<Ref<BasicTrain>> cars = PutTrainOn(PathOf(row[3]), 0.5f, true, 3);
    Run(int(TIME_TO_GET_GOING / FRAME), FRAME);
    // By now joint is the right end of the whole row. The front car counts as arrived 0.6 before
    // it, while it still has track ahead.
    const auto hasArrived = [&] { return cars[0]->Owner()->Position().x > joint.x - 0.6f; };
    for (int frame = 0; frame < 12000 && !hasArrived() && !HasFailure(); ++frame)
    {
        Run(1, FRAME);
        CheckRide(cars);
    }
    EXPECT_TRUE(hasArrived()) << "at " << cars[0]->Owner()->Position().x;
}

TEST_F(DrivingTest, ACarGoesAsItLooksWhereverItIsPut)
{
    const Ref<Engine> engine = PutOn<Engine>(PathOf(Place("StraightHorizontal", {0, 0, 20})), 0.5f);
    for (const std::string& id : AllPieces())
        for (const Ref<TrackPath>& path : Place(id, {})->Owner()->GetAllBelow<TrackPath>())
            for (const float ratio : {0.1f, 0.3f, 0.5f, 0.7f, 0.9f})
                for (const bool isTowardEnd : {true, false})
                {
                    const Vector3 forward = path->Owner()->DirectionToWorld(path->GetLocalForward(ratio));
                    // Has to be set before InitPosition, since the direction on the path is to
                    // follow from the way the car faces.
                    engine->Owner()->SetForward(isTowardEnd ? forward : -forward);
                    engine->InitPosition(path, path->GetPointOnPath(ratio));
                    EXPECT_EQ(engine->IsTowardEnd(), isTowardEnd) << id << " at " << ratio;
                }
}
}
