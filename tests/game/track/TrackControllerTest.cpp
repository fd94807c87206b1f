/*
 * Tests how trains find their way: which path of a junction comes next, and how a closed ring of
 * track is found and celebrated. Most tests place pieces tile by tile and call JoinAll before they
 * ask, since the search goes from path to path by these connections. The junction tests share one
 * board, with a train's path on the left and the junction at the origin. Asking for the next path
 * uses up a turn, so the order of calls within a test is part of what it checks.
 */
#include "game/track/LoopPayoffProb.h"
#include "game/track/PathFinding.h"
#include "game/track/TrackHandlerButton.h"
#include "tests/support/TrackTest.h"

namespace game
{
// A train that comes from the left to a piece whose ways lead up, down and on, with track behind each.
class JunctionTest : public TrackTest
{
protected:
    // The piece under test is at the origin. Tracks to the right, above and below it give its ways
    // somewhere to lead, as ways without a continuation are passed over.
    void Build(const std::string& junction)
    {
        m_Path = PathOf(Place("StraightHorizontal", {-1, 0, 0}));
        m_Junction = Place(junction, {});
        Place("StraightHorizontal", {1, 0, 0});
        Place("StraightVertical", {0, 0, 1});
        Place("StraightVertical", {0, 0, -1});
        JoinAll();
    }
    // This moves the junction on to its next way; Preview below asks the same without doing so.
    std::string Next() { return Name(TrackController::Instance()->GetNextTrackPath(JOINT, m_Path)); }
    std::string Preview() { return Name(TrackController::Instance()->PreviewNextTrackPath(JOINT, m_Path)); }
    // No path at all is a valid answer and gets a name, so that tests can compare it.
    static std::string Name(Ref<TrackPath> path) { return path ? path->Owner()->Name() : "none"; }

    // The edge between the tiles at -1 and 0, where the train's path and the junction meet.
    static constexpr Vector3 JOINT{-0.5f, 0.099f, 0};
    Ref<TrackPath> m_Path;
    Ref<TrackPiece> m_Junction;
};

// The three ways come in a fixed order and then begin anew. Four turns are taken here and two
// given back, the second StraightHorizontal and the TopLeftTurn before it, so TopLeftTurn is next
// again.
TEST_F(JunctionTest, TrainsTakeTheWaysOfAJunctionInTurn)
{
    Build("CurvedCrossing");
    EXPECT_EQ(Next(), "StraightHorizontal");
    EXPECT_EQ(Next(), "BottomLeftTurn");
    EXPECT_EQ(Next(), "TopLeftTurn");
    EXPECT_EQ(Next(), "StraightHorizontal");
    // Who hasn't used a turn gives it back.
    for (int i = 0; i < 2; ++i)
        EndOf(m_Junction, "Left")->RevertToPreviousPath();
    EXPECT_EQ(Next(), "TopLeftTurn");
    // A piece is found by the id of any of its ways, here one of several; an unknown id finds
    // nothing.
    EXPECT_EQ(TrackController::Instance()->GetTrackPiece(PathOf(m_Junction, "TopLeftTurn")->Id()), m_Junction);
    EXPECT_FALSE(TrackController::Instance()->GetTrackPiece("nowhere"));
}

// A camera that looks ahead must not set the points.
TEST_F(JunctionTest, LookingAheadUsesUpNoTurn)
{
    // However often it is asked, the preview stays the same. It moves on by one way after a real
    // turn has been taken.
    Build("CurvedCrossing");
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(Preview(), "StraightHorizontal");
    Next();
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(Preview(), "BottomLeftTurn");
}

// Cuts the ways to the right from what lies behind them but keeps their link to the train's own
// path, so that they can still be entered and just lead nowhere. The ids are copied first, because
// removing one changes the list that is being read.
TEST_F(JunctionTest, WaysThatLeadNowhereArePassedOver)
{
    Build("BottomTShapeHorizontal");
    // Nothing lies to the right any more.
    for (const Ref<TrackPath>& path : EndOf(m_Junction, "Right")->Paths())
        for (const std::string& id : std::vector(path->ConnectingPaths()))
            if (TrackController::Instance()->GetTrackPath(id) != m_Path)
                path->RemoveConnectingPath(id);
    // With a single way left, it comes each time, and preview and turn agree.
    for (int i = 0; i < 3; ++i)
    {
        EXPECT_EQ(Preview(), "BottomLeftTurn");
        EXPECT_EQ(Next(), "BottomLeftTurn");
    }
}

// The caller says which direction is left, so turning that vector round swaps the turn. When the
// left turn leads nowhere, the way straight on is next best, not the turn to the other side.
TEST_F(JunctionTest, WhoKeepsToTheLeftTurnsLeft)
{
    Build("CurvedCrossing");
    const auto next = [&](Vector3 left) { return Name(TrackController::Instance()->GetNextLeftTrackPath(JOINT, m_Path, left)); };
    EXPECT_EQ(next({0, 0, 1}), "TopLeftTurn");
    EXPECT_EQ(next({0, 0, -1}), "BottomLeftTurn");
    // What leads nowhere is passed over.
    for (const std::string& id : std::vector(PathOf(m_Junction, "TopLeftTurn")->ConnectingPaths()))
        if (id != m_Path->Id())
            PathOf(m_Junction, "TopLeftTurn")->RemoveConnectingPath(id);
    EXPECT_EQ(next({0, 0, 1}), "StraightHorizontal");
}

// While a path is forced, the turns don't move on: once it is cleared, the junction begins with
// StraightHorizontal, its first way.
TEST_F(JunctionTest, AForcedPathWins)
{
    Build("CurvedCrossing");
    EndOf(m_Junction, "Left")->SetForceTrackPath(PathOf(m_Junction, "TopLeftTurn"));
    EXPECT_EQ(Next(), "TopLeftTurn");
    EndOf(m_Junction, "Left")->SetForceTrackPath({});
    EXPECT_EQ(Next(), "StraightHorizontal");
}

// A path that is switched off keeps its connections, so switching it on again is enough to make it
// usable.
TEST_F(JunctionTest, ASwitchedOffPathLeadsNobodyOn)
{
    Build("StraightHorizontal");
    PathOf(m_Junction)->SetPathActive(false);
    EXPECT_EQ(Next(), "none");
    PathOf(m_Junction)->SetPathActive(true);
    EXPECT_EQ(Next(), "Track");
}

// Rings

class LoopTest : public TrackTest
{
protected:
    // From each path on, the next one is joined to it, and the last to the first.
    static bool IsRing(const std::vector<std::string>& ids)
    {
        // The remainder leads from the last id back to the first: with four ids, 3 is followed by
        // 0. The ids must belong to paths that exist.
        for (std::size_t i = 0; i < ids.size(); ++i)
            if (!TrackController::Instance()->GetTrackPath(ids[i])->IsConnectedTo(ids[(i + 1) % ids.size()]))
                return false;
        // An empty list has no broken link but is no ring either, and this is what FindLoop
        // returns when it finds none.
        return !ids.empty();
    }
};

// Four turns on a square of two by two tiles. Before they are joined there is no ring, and
// afterwards each piece finds one that starts with its own path.
TEST_F(LoopTest, ARingIsFoundFromEachOfItsPieces)
{
    const std::vector<Ref<TrackPiece>> ring{Place("TopRightTurn", {}), Place("TopLeftTurn", {1, 0, 0}), Place("BottomLeftTurn", {1, 0, 1}),
                                            Place("BottomRightTurn", {0, 0, 1})};
    EXPECT_TRUE(PathFinding::FindLoop(ring[0]).empty());
    JoinAll();
    for (const Ref<TrackPiece>& piece : ring)
    {
        const std::vector<std::string> loop = PathFinding::FindLoop(piece);
        EXPECT_EQ(loop.size(), 4u);
        EXPECT_EQ(loop.front(), PathOf(piece)->Id());
        EXPECT_TRUE(IsRing(loop));
    }
}

// Sparkles run once around, and end where they began.
TEST_F(LoopTest, ARingIsCelebratedOnce)
{
    const Ref<TrackPiece> first = Place("TopRightTurn", {});
    Place("TopLeftTurn", {1, 0, 0});
    Place("BottomLeftTurn", {1, 0, 1});
    Place("BottomRightTurn", {0, 0, 1});
    JoinAll();
    const auto payoff = Instantiate(Load<LoopPayoffProb>("Prefabs/VFX/LoopPayoffProb"));
    const auto sparkles = payoff->Owner()->GetBelow<ParticleSystem>();
    payoff->StartPayoff(PathFinding::FindLoop(first));
    const Vector3 start = payoff->Owner()->Position();
    std::set<std::string> seen;
    // The limit on the distance, about three times around, ends the loop even if the sparkles
    // never stop.
    while (sparkles->IsPlaying() && payoff->TraveledDistance() < 10)
    {
        // Ids are gathered in a set, so passing a path for many steps counts once. All four must
        // have been visited.
        if (payoff->CurrentTrackPath())
            seen.insert(payoff->CurrentTrackPath()->Id());
        Run(1, 0.01f);
    }
    // The four quarter circles have a radius of half a tile, so the whole way round is 2 × π ×
    // 0.5, about 3.14.
    EXPECT_EQ(seen.size(), 4u);
    EXPECT_LT(Vector3::Distance(payoff->Owner()->Position(), start), 0.1f);
    EXPECT_NEAR(payoff->TraveledDistance(), 3.14f, 0.1f);
}

// The child takes a piece out of the ring while they run, below them or ahead.
TEST_F(LoopTest, SparklesEndWhereTheRingIsBroken)
{
    // First the piece on which the sparkles start is removed, then the one half-way around. The
    // ring is built anew for each case.
    for (const std::size_t index : {0, 2})
    {
        const std::vector<Ref<TrackPiece>> ring{Place("TopRightTurn", {}), Place("TopLeftTurn", {1, 0, 0}),
                                                Place("BottomLeftTurn", {1, 0, 1}), Place("BottomRightTurn", {0, 0, 1})};
        JoinAll();
        const auto payoff = Instantiate(Load<LoopPayoffProb>("Prefabs/VFX/LoopPayoffProb"));
        const auto sparkles = payoff->Owner()->GetBelow<ParticleSystem>();
        const std::vector<std::string> loop = PathFinding::FindLoop(ring[0]);
        payoff->StartPayoff(loop);
        // Lets them set off before the piece goes, so that the ring breaks during the run.
        Run(2, 0.01f);
        DestroyNow(TrackController::Instance()->GetTrackPiece(loop[index])->Owner());
        EXPECT_TRUE(RunUntil([&] { return !sparkles->IsPlaying(); }, 100, 0.01f)) << index;
        // Half the ring is 1.57 long. They may get as far as the gap and a little beyond, but not
        // around.
        EXPECT_LT(payoff->TraveledDistance(), 1.8f) << index;
        // Clears the tiles for the next ring. The reference to the piece destroyed above is empty
        // by now and has to be skipped.
        for (const Ref<TrackPiece>& piece : ring)
            if (piece)
                DestroyNow(piece->Owner());
    }
}

// A siding hangs on the ring; it is none itself.
TEST_F(LoopTest, TrackThatComesBackTheSameWayIsNoRing)
{
    const Ref<TrackPiece> siding = Place("StraightHorizontal", {-1, 0, 0});
    const Ref<TrackPiece> junction = Place("CurvedCrossing", {});
    Place("TopLeftTurn", {1, 0, 0});
    Place("BottomLeftTurn", {1, 0, 1});
    Place("BottomRightTurn", {0, 0, 1});
    JoinAll();
    EXPECT_TRUE(PathFinding::FindLoop(siding).empty());
    EXPECT_TRUE(IsRing(PathFinding::FindLoop(junction)));
}

// Every junction leads to every other: the search must not try all ways that there are.
TEST_F(LoopTest, ABoardFullOfCrossingsIsSearchedAtOnce)
{
    // Fills all 9 × 6 tiles, which makes 54 crossings, and searches from the last one, in the far
    // corner. Trying each combination of ways would grow far too quickly to finish.
    Ref<TrackPiece> last;
    for (int x = 0; x < 9; ++x)
        for (int z = 0; z < 6; ++z)
            last = Place("CurvedCrossing", {float(x), 0, float(z)});
    JoinAll();
    EXPECT_TRUE(IsRing(PathFinding::FindLoop(last)));
}

// A junction hands out its ways in turn, and the child closes one by its knob.
TEST_F(TrackTest, AClosedWayOfAJunctionIsPassedOver)
{
    const Ref<SceneObject> junction = Place("BottomTShapeHorizontal", {})->Owner();
    const Ref<TrackAnchor> left = junction->Child("Left")->Get<TrackAnchor>();
    const Ref<TrackPath> turn = junction->Child("BottomLeftTurn")->Get<TrackPath>(),
                         ahead = junction->Child("StraightHorizontal")->Get<TrackPath>();
    const Ref<TrackHandlerButton> knob = junction->GetBelow<TrackHandlerButton>();
    knob->OnTouchBegan({});
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(left->GetTrackPath(), ahead) << i;
    knob->OnTouchBegan({});
    // Two requests in a row must give both ways. Which of them is first depends on the turns taken
    // before, so either order is accepted.
    const Ref<TrackPath> one = left->GetTrackPath(), other = left->GetTrackPath();
    EXPECT_TRUE((one == turn && other == ahead) || (one == ahead && other == turn));
}
}
