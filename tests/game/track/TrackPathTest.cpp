/*
 * Checks the shape of track paths and the links between them, on pieces that lie in the world
 * without a board. Two tests go through all piece templates, so a new template is measured without
 * a change here. The others place single pieces and ask for nearest points, directions, tilt and
 * ids, or move and destroy pieces to see what the links and the track controller still know.
 */
#include "game/track/PathIdDebugger.h"
#include "tests/support/TrackTest.h"

namespace game
{
using TrackPathTest = TrackTest;

// What every train relies on, wherever it is.
TEST_F(TrackPathTest, WaysOfAllPiecesAreSmooth)
{
    // Without this, a lookup that found no templates would let the loop pass with nothing checked.
    ASSERT_GT(AllPieces().size(), 40u);
    for (const std::string& id : AllPieces())
    {
        SCOPED_TRACE(id);
        const Ref<TrackPiece> piece = Place(id, {3, 0, 2});
        for (const Ref<TrackPath>& path : piece->Owner()->GetAllBelow<TrackPath>())
        {
            SCOPED_TRACE(path->Owner()->Name());
            // Each path is cut into 400 equal ratios. A straight piece is one unit long, so its
            // steps are 0.0025.
            constexpr int STEPS = 400;
            const float step = path->Length() / STEPS;
            // The path gives its forward in its own space, so it is turned into world space to
            // compare with the anchor.
            Vector3 place = path->GetPointOnPath(0), heading = path->Owner()->DirectionToWorld(path->GetLocalForward(0));
            EXPECT_EQ(place, path->StartAnchor()->Owner()->Position());
            EXPECT_EQ(path->GetPointOnPath(1), path->EndAnchor()->Owner()->Position());
            // An anchor looks out of its piece. At the start the path runs inwards, hence the
            // minus; at the end both point the same way.
            EXPECT_LT(Vector3::Angle(heading, -path->StartAnchor()->Owner()->Forward()), 1);
            EXPECT_LT(Vector3::Angle(path->GetLocalForward(1), path->EndAnchor()->Owner()->Forward()), 1);
            for (int i = 1; i <= STEPS; ++i)
            {
                const float ratio = float(i) / STEPS;
                const Vector3 next = path->GetPointOnPath(ratio), way = next - place;
                // The same speed everywhere; and no tighter bend than half a tile.
                EXPECT_NEAR(way.Length(), step, step * 0.02f + 1e-4f) << "at " << ratio;
                // An arc of one step with a radius of 0.45 turns by step / 0.45 radians, and 57.3
                // makes degrees of that. For a step of 0.0025 this is about 0.32, and 2 degrees
                // are added as slack.
                EXPECT_LT(Vector3::Angle(heading, way), step / 0.45f * 57.3f + 2) << "at " << ratio;
                // Cars need an up that doesn't lie along their way.
                EXPECT_LT(std::abs(Vector3::Dot(path->GetWorldUp(ratio), way.Normalized())), 0.8f) << "at " << ratio;
                // A point taken from the path must lead back to its own ratio, also where a piece
                // such as a loop comes close to itself. The tolerance is a little over two steps
                // of 1/400.
                EXPECT_NEAR(path->GetNearestPoint(next), ratio, 0.006f) << "at " << ratio;
                place = next;
                heading = way;
            }
        }
        DestroyNow(piece->Owner());
    }
}

// So any piece can follow any other: ends lie in the middle of a tile's edge, all at one height, and run straight and level out.
TEST_F(TrackPathTest, EndsOfAllPiecesFitEachOther)
{
    for (const std::string& id : AllPieces())
    {
        SCOPED_TRACE(id);
        const Ref<TrackPiece> piece = Place(id, {});
        for (const ConnectingAnchors& end : piece->Get<TrackPieceComponent>()->ConnectingAnchorList())
        {
            const Vector3 place = end.Position(), forward = end.m_TrackAnchor->Owner()->Forward();
            // Half a tile back from an end is the middle of its tile, so x and z must be whole
            // there. The right end of a straight piece at the origin lies at 0.5 and gives 0. Its
            // grid connector must then lie at 1, the middle of the next tile, on the ground.
            const Vector3 edge = place - forward * 0.5f, beyond = end.m_GridConnector->Position();
            EXPECT_NE(end.Direction(), TrackConnectionDirection::UNKNOWN);
            EXPECT_EQ(edge, (Vector3{std::round(edge.x), 0.099f, std::round(edge.z)}));
            EXPECT_EQ(beyond, (Vector3{edge.x + forward.x, 0, edge.z + forward.z}));
            for (const Ref<TrackPath>& path : end.m_TrackAnchor->Paths())
            {
                // Several paths can share one anchor, and it may be the start of one and the end
                // of another, so the point just inside is taken from the matching side.
                const bool isStart = path->StartAnchor() == end.m_TrackAnchor;
                const Vector3 inside = path->GetPointOnPath(isStart ? 0.004f : 0.996f);
                EXPECT_LT(Vector3::Angle(place - inside, forward), 3);
                EXPECT_LT(Vector3::Angle(path->GetWorldUp(isStart ? 0 : 1), {0, 1, 0}), 0.1f);
            }
        }
        DestroyNow(piece->Owner());
    }
}

TEST_F(TrackPathTest, PiecesOfOneKindKeepTheirPathsApart)
{
    const Ref<TrackPath> first = PathOf(Place("StraightHorizontal", {})), second = PathOf(Place("StraightHorizontal", {1, 0, 0}));
    // Both pieces come from the same template, yet each path needs an id of its own, since links
    // and the controller find paths by id.
    EXPECT_NE(first->Id(), second->Id());
    EXPECT_EQ(TrackController::Instance()->Count(), 2u);
    DestroyNow(first->Owner()->Parent());
    // Destroying a piece takes its path out of the controller at once, with no frame in between,
    // and leaves the other one to be found.
    EXPECT_EQ(TrackController::Instance()->Count(), 1u);
    EXPECT_EQ(TrackController::Instance()->GetTrackPath(second->Id()), second);
}

// Beyond the ends of a path the nearest point is the end itself.
TEST_F(TrackPathTest, PointsBeyondAnEndBelongToIt)
{
    const Ref<TrackPath> path = PathOf(Place("StandardLoopHorizontal", {}));
    EXPECT_FLOAT_EQ(path->GetNearestPoint({-5, 0, 0}), 0);
    EXPECT_FLOAT_EQ(path->GetNearestPoint({5, 0.3f, 1}), 1);
}

TEST_F(TrackPathTest, WhoeverFollowsAPathIsLedAlongIt)
{
    const Ref<TrackPath> path = PathOf(Place("StraightHorizontal", {}));
    constexpr Vector3 ON{1, 0, 0}, BACK{-1, 0, 0};
    const struct
    {
        // Where the follower is, where it heads, and which of the path's two directions it should
        // get: the one closer to its heading.
        Vector3 m_Position, m_Heading, m_Led;
    } cases[] = {
        {{0, 0.2f, 0.1f}, {1, 0.5f, 0.5f}, ON},
        {{0, 0.2f, 0.1f}, {-1, 0, 0.9f}, BACK},
        // Beyond an end, whoever heads away goes on that way.
        {{-0.7f, 0, 0}, {-1, 0, 0.9f}, BACK},
        {{0.7f, 0, 0}, {1, 0, 0.9f}, ON},
    };
    for (const auto& [position, heading, led] : cases)
    {
        EXPECT_LT(Vector3::Angle(path->GetForwardVectorOnPath(position, heading, 0.2f), led), 1) << position.x << " " << heading.x;
        // The second method takes the vector to the right instead of the heading and must give the
        // same answer. For a heading of 1,0,0 the cross product gives 0,0,-1.
        const Vector3 right = Vector3::Cross({0, 1, 0}, heading);
        EXPECT_LT(Vector3::Angle(path->GetForwardVectorOnPathCross(position, right, 0.2f), led), 1) << position.x << " " << heading.x;
    }
}

TEST_F(TrackPathTest, APathKnowsWhatIsCloseToIt)
{
    const Ref<TrackPath> path = PathOf(Place("StraightHorizontal", {}));
    const float height = path->GetPointOnPath(0.5f).y;
    // Without a given distance the limit lies between 0.49 and 0.52.
    EXPECT_TRUE(path->IsPointCloseToPath({0, height + 0.49f, 0}));
    EXPECT_FALSE(path->IsPointCloseToPath({0, height + 0.52f, 0}));
    EXPECT_TRUE(path->IsPointCloseToPath({0, height + 0.52f, 0}, 0.6f));
    // The controller reaches much farther. The path ends at x 0.5, so 4.49 is 3.99 away and still
    // counts, while 4.51 is 4.01 away and does not.
    EXPECT_TRUE(TrackController::IsPointOnPath(path, {4.49f, height, 0}));
    EXPECT_FALSE(TrackController::IsPointOnPath(path, {4.51f, height, 0}));
}

TEST_F(TrackPathTest, TiltedTrackCanBeLevelledAtOnePlace)
{
    ReplaceResource("Test/Tilted.template",
                    R"({ "components": [{ "type": "TrackPath", "m_Points": [[0, 0, 0], [1, 0, 0], [3, 0, 0], [4, 0, 0]],
        "m_Normals": [{ "m_Normal": [40, 0, 0] }, { "m_Normal": [40, 0, 0], "m_Ratio": 1 }] }] })");
    const Ref<TrackPath> path = Instantiate(Load<TrackPath>("Test/Tilted"));
    const auto tilt = [&](float ratio) { return Vector3::Angle(path->GetWorldUp(ratio), {0, 1, 0}); };
    EXPECT_NEAR(tilt(0.5f), 40, 0.1f);
    // Takes a distance along the path, not a ratio: the path is 4 long, so this is at 2. The new
    // normal stands upright, and the tilt runs evenly from it to the old ones, which gives 20
    // degrees at a quarter and still 40 at the end.
    path->AddNormal(path->Length() / 2);
    EXPECT_NEAR(tilt(0.5f), 0, 0.1f);
    EXPECT_NEAR(tilt(0.25f), 20, 0.5f);
    EXPECT_NEAR(tilt(1), 40, 0.1f);
}

TEST_F(TrackPathTest, MovedTrackForgetsWhatNoLongerLiesNextToIt)
{
    const Ref<TrackPiece> piece = Place("CurvedCrossing", {}), near = Place("StraightHorizontal", {1, 0, 0}),
                          moved = Place("StraightHorizontal", {-1, 0, 0});
    JoinAll();
    const std::string own = PathOf(piece, "StraightHorizontal")->Id();
    // Adds two links that must not last: one between paths of the same piece, and below it one to
    // an id that no path has.
    PathOf(piece, "TopLeftTurn")->AddConnectingPath(own);
    PathOf(piece, "StraightHorizontal")->AddConnectingPath("gone");
    // The right end of this piece goes from -0.5 to -1.1 and no longer touches the crossing.
    moved->Owner()->SetPosition({-1.6f, 0, 0});
    piece->RegenerateLinks();
    for (const std::string& id : piece->GetConnectingPathIDs())
        EXPECT_EQ(id, PathOf(near)->Id());
    EXPECT_TRUE(PathOf(near)->IsConnectedTo(own));
    // Only the crossing had its links made anew, yet the piece that moved away must have lost its
    // side of the link too.
    EXPECT_TRUE(moved->GetConnectingPathIDs().empty());
}

TEST_F(TrackPathTest, AnEndKnowsItsDirectionFromAbove)
{
    const Ref<TrackAnchor> end = EndOf(Place("StraightHorizontal", {}), "Left");
    end->Owner()->SetLocalAngles({0, 30, 0});
    // Also in a mirrored piece.
    for (const float scale : {1.0f, -1.0f})
    {
        end->Owner()->SetLocalScale({1, 1, scale});
        end->SetWorldNormal(60);
        // With a scale of -1 the local normal has to flip as well, so that the angle seen in the
        // world stays 60.
        EXPECT_NEAR(end->GetLocalNormal().y, scale, 1e-5f);
        EXPECT_NEAR(end->GetWorldNormalAngle(), 60, 1e-3f);
    }
}

TEST_F(TrackPathTest, APieceCanSayWhichPathsItHas)
{
    const Ref<TrackPiece> piece = Place("CurvedCrossing", {});
    const auto label = Instantiate(Load<PathIdDebugger>(PathIdDebugger::PATH_ID_TEMPLATE_PATH));
    label->SetTrackPiece(piece);
    std::string names;
    // The label shows the first nine characters of each id, one to a line, in the order in which
    // the piece lists them.
    for (const std::string& id : piece->PathIDs())
        names += id.substr(0, 9) + "\n";
    EXPECT_EQ(label->Owner()->Get<TextMesh>()->Text(), names);
}
}
