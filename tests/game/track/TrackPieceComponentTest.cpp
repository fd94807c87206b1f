/*
 * Checks how pieces on a board deal with their neighbours: ends that meet are linked, open ends
 * get bumpers, and both change when a piece is laid, lifted or deleted. It also checks which path
 * of a junction a car lands on and how a piece is highlighted. Links and bumpers are read right
 * after each change, with no frame run in between.
 */
#include "game/track/CustomTrackPath.h"
#include "tests/support/BoardTest.h"

namespace game
{
class TrackPieceComponentTest : public BoardTest
{
protected:
    TrackPieceComponentTest() { OpenEmpty({9, 6}); }
    static Ref<TrackPieceComponent> TrackOf(Ref<GridObject> piece) { return piece->GetGridComponent<TrackPieceComponent>(); }
    static int BumpersOf(Ref<GridObject> piece) { return int(TrackOf(piece)->Bumpers().size()); }
    // True as soon as one path of the first piece is linked to one of the other. Links have to go
    // both ways, so one without its counterpart fails the test here.
    static bool AreJoined(Ref<GridObject> one, Ref<GridObject> other)
    {
        for (const Ref<TrackPath>& path : one->Owner()->GetAllBelow<TrackPath>())
            for (const Ref<TrackPath>& next : other->Owner()->GetAllBelow<TrackPath>())
                if (path->IsConnectedTo(next->Id()))
                {
                    EXPECT_TRUE(next->IsConnectedTo(path->Id()));
                    return true;
                }
        return false;
    }
};

TEST_F(TrackPieceComponentTest, NeighboursJoinAndOpenEndsGetBumpers)
{
    const Ref<GridObject> first = Lay("StraightHorizontal", 3, 2);
    EXPECT_EQ(BumpersOf(first), 2);
    const Ref<GridObject> second = Lay("StraightHorizontal", 4, 2);
    EXPECT_TRUE(AreJoined(first, second));
    EXPECT_EQ(BumpersOf(first), 1);
    EXPECT_EQ(BumpersOf(second), 1);

    // One that lies across joins nobody.
    const Ref<GridObject> across = Lay("StraightVertical", 5, 2);
    // The vertical piece has its ends at the top and bottom, so the right end of its neighbour
    // stays open and keeps its bumper.
    EXPECT_FALSE(AreJoined(second, across));
    EXPECT_EQ(BumpersOf(second), 1);
    EXPECT_EQ(BumpersOf(across), 2);

    first->StartDeletionProcess(true, false);
    EXPECT_EQ(BumpersOf(second), 2);
    // At the edge of the board there is nothing to join.
    EXPECT_EQ(BumpersOf(Lay("StraightHorizontal", 8, 5)), 2);
}

TEST_F(TrackPieceComponentTest, APieceOverSeveralTilesClosesAllItsEnds)
{
    const Ref<GridObject> left = Lay("StraightHorizontal", 1, 1), right = Lay("StraightHorizontal", 5, 1);
    // The loop covers columns 2 to 4, so its ends meet the pieces on 1 and 5.
    const Ref<GridObject> loop = Lay("StandardLoopHorizontal", 3, 1);
    EXPECT_TRUE(AreJoined(left, loop));
    EXPECT_TRUE(AreJoined(right, loop));
    EXPECT_EQ(BumpersOf(loop), 0);
    // The first round lifts the loop and puts it back, so that the second starts joined again and
    // can delete it. Both ways must open the neighbours' ends.
    for (const bool isLifted : {true, false})
    {
        EXPECT_EQ(BumpersOf(left), 1);
        EXPECT_EQ(BumpersOf(right), 1);
        isLifted ? loop->OnRemovedFromGrid() : loop->StartDeletionProcess(true, false);
        EXPECT_EQ(BumpersOf(left), 2);
        EXPECT_EQ(BumpersOf(right), 2);
        if (isLifted)
            loop->LoadToGrid(true, true);
    }
}

TEST_F(TrackPieceComponentTest, AFlyingCarLandsOnThePathThatGoesItsWay)
{
    const Ref<TrackPieceComponent> junction = TrackOf(Lay("BottomTShapeHorizontal", 4, 2));
    // Gives the name of the chosen path, or "none". Without a starting place the method gets an
    // empty reference and only the heading is left to decide.
    const auto lands = [&](Vector3 heading, std::optional<Vector3> from = {}, float distance = 0.9f)
    {
        const Ref<SceneObject> car = m_World->Create("Car"), place = from ? m_World->Create("Place") : Ref<SceneObject>();
        car->SetForward(heading);
        if (place)
            place->SetPosition(*from);
        const Ref<TrackPath> path = junction->GetBestOrientedPath(car, place, distance);
        return path ? path->Owner()->Name() : "none";
    };
    EXPECT_EQ(lands({1, 0, 0}), "StraightHorizontal");
    EXPECT_EQ(lands({-1, 0, 0}), "StraightHorizontal");
    // Nothing leads on upwards.
    EXPECT_EQ(lands({0, 0, 1}), "BottomLeftTurn");
    EXPECT_EQ(lands({1, 0, 0}, Vector3{2.7f, 0.1f, 2}), "StraightHorizontal");
    // The left end of the junction is at x 3.5. From 2.7 that is 0.8 away and within the 0.9
    // allowed; from 2.5 it is 1.0 and too far.
    EXPECT_EQ(lands({1, 0, 0}, Vector3{2.5f, 0.1f, 2}), "none");
}

TEST_F(TrackPieceComponentTest, APieceThatIsPointedOutTurnsGreyAndBack)
{
    const Ref<GridObject> piece = Lay("StraightHorizontal", 3, 2);
    Run(5);
    const Ref<Renderer> rails = piece->Owner()->Child("Look")->GetBelow<Renderer>();
    const Ref<Material> original = rails->SharedMaterial();
    TrackOf(piece)->HighlightTrack(0.5f);
    EXPECT_TRUE(RunUntil([&] { return rails->SharedMaterial()->GetColour() == Colour(0.5f, 0.5f, 0.5f); }));
    // Waiting for grey first matters, as this would otherwise hold before anything had changed.
    // The piece must get back the very material it had, not a copy in the old colour.
    EXPECT_TRUE(RunUntil([&] { return rails->SharedMaterial() == original; }));
}
}
