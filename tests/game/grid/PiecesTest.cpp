/*
 * Plays a child's hands on a building board and checks where pieces, grounds, toys and trains end
 * up. Tests build a scene with Drop or Lay and let it settle with Run. Then they either send
 * scripted fingers through Touch and Drag, or steer one piece themselves with m_Finger,
 * OnTouchBegan, CarryTo and LetGo. The outcome is read from the tiles, from the layout's lists of
 * snapped and free objects, and from Refs, which turn false once their object is destroyed.
 * Fingers live in screen coordinates, so places go through OnScreen, and must do so again once the
 * camera or the piece has moved.
 */
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObjectTouchHandler.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/stunts/rides/RampComponent.h"
#include "game/track/TrackHandlerButton.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "tests/support/BoardTest.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
// Two kinds of pieces behave differently here. Tracks, stunts and grounds snap to tiles and show
// up in SnapGridObjects; toys stand freely at any place on top of them and are counted in
// FreeGridObjects.
class PiecesTest : public BoardTest
{
protected:
    // By a finger on this place.
    std::string Taken(Vector3 place)
    {
        // The list has to be read while the finger is down, since letting go empties it. Two
        // pieces under one finger count as "nothing", just like none, so a test that expects an id
        // also demands that it is the sole one.
        Touch("down 1 " + Text(OnScreen(place)));
        const auto touched = Layout()->TouchedGridObject();
        Touch("up 1\nwait 1");
        return touched.size() == 1 ? touched.front()->ObjectID() : "nothing";
    }
};

TEST_F(PiecesTest, APieceTakesItsTileAndKeepsTheGroundThatWasThere)
{
    Drop("LongDarkGrass", 2, 2);
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2);
    EXPECT_EQ(IdAt(2, 2), "StraightHorizontal");
    EXPECT_EQ(GroundAt(2, 2), eTerrainType::LONG_DARK_GRASS);
    EXPECT_EQ(track->Owner()->Position(), Above(2, 2));

    // The new track replaces the old one, which is destroyed, while the ground below passes on to
    // the newcomer. That leaves one snapped object and not two.
    Drop("StraightVertical", 2, 2);
    EXPECT_EQ(IdAt(2, 2), "StraightVertical");
    EXPECT_EQ(GroundAt(2, 2), eTerrainType::LONG_DARK_GRASS);
    EXPECT_FALSE(track);
    EXPECT_EQ(Layout()->SnapGridObjects().size(), 1u);

    // Ground that is dropped on a piece goes below it.
    Drop("Water", 2, 2);
    EXPECT_EQ(IdAt(2, 2), "StraightVertical");
    EXPECT_EQ(GroundAt(2, 2), eTerrainType::WATER);
}

// Whoever lays a stunt into a railway doesn't cut it.
TEST_F(PiecesTest, AStuntOnStraightTrackLeadsOnAsTheTrackDid)
{
    // Runs over whatever lies in the folder, so a new stunt is checked without being named here.
    for (const Ref<GridObject>& original : LoadAll<GridObject>("Prefabs/GridObjects/Stunts/"))
    {
        const std::string id = original->Owner()->Name();
        // The check swaps a single tile in the middle of three, which a piece of several tiles
        // doesn't fit. Ramps are left out as well.
        if (Cast<MultiGridObject>(original) || original->Get<RampComponent>())
            continue;
        const auto check = [&](const char* track, int column, int row, bool isUpright)
        {
            // The bool counts as 0 or 1 and picks the axis. For (2, 4) lying flat this lays
            // columns 1, 3 and 2 of row 4; for (6, 2) upright it lays rows 1, 3 and 2 of column 6.
            // The middle comes last, between neighbours that are already there.
            for (const int i : {-1, 1, 0})
                Drop(track, column + i * !isUpright, row + i * isUpright);
            const Ref<GridObject> stunt = Drop(id, column, row);
            EXPECT_EQ(TileAt(column, row)->SnappedObject(), stunt) << id;
            // With track at both ends, the stunt must have turned so that neither end needs a
            // bumper.
            EXPECT_TRUE(stunt->GetGridComponent<TrackPieceComponent>()->Bumpers().empty()) << id << " on " << track;
        };
        check("StraightHorizontal", 2, 4, false);
        // Those have a sister for it.
        if (!id.ends_with("Horizontal"))
            check("StraightVertical", 6, 2, true);
    }
}

// As when the child has been in the menu in between.
TEST_F(PiecesTest, ARuleOfBuildingStillHoldsAfterALookAtAnotherLayout)
{
    const Ref<Board> layout = Layout();
    // The handler gets the placement by reference and refuses it through m_IsAllowed. It is
    // registered on the layout itself, so it has to outlive the change of the current board below.
    layout->m_OnPlacement.Add(layout, [](sPlacement& placement) { placement.m_IsAllowed = placement.m_Piece->ObjectID() != "Water"; });
    Board::SetCurrent(nullptr);
    Board::SetCurrent(layout);
    Drop("Water", 2, 2);
    Drop("LongDarkGrass", 3, 2);
    EXPECT_EQ(IdAt(2, 2), "None");
    // Shows that the rule was asked and refused the water, and not that nothing can be placed any
    // more after the switch.
    EXPECT_EQ(IdAt(3, 2), "LongDarkGrass");
}

TEST_F(PiecesTest, AFingerCarriesAPieceToAnotherTile)
{
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2);
    Run(20);
    Drag(Above(2, 2), Above(4, 3));
    EXPECT_EQ(IdAt(2, 2), "None");
    // Compares the object and not just its id: the track has moved and was not replaced by a new
    // one of its kind.
    EXPECT_EQ(TileAt(4, 3)->SnappedObject(), track);
    EXPECT_TRUE(Layout()->TouchedGridObject().empty());
    EXPECT_FALSE(track->IsOnHighlightLayer());
    for (const Ref<MeshRenderer>& look : track->Owner()->GetAllBelow<MeshRenderer>())
        EXPECT_NE(look->Owner()->Layer(), LayerNumber("HighLighted")) << "it no longer covers what stands before it";
}

TEST_F(PiecesTest, NothingOfAPieceHidesUnderItsGroundWhileItIsCarried)
{
    // Judges a part by the layer of the first mesh below it. A part that stays on its usual layer
    // while the rest is lifted would be covered by the ground.
    const auto isHeldUp = [](const Ref<GridObject>& piece, const char* part)
    { return piece->Owner()->Child(part)->GetBelow<MeshRenderer>(true)->Owner()->Layer() == LayerNumber("HighLighted"); };
    for (const auto& [id, part] : {std::pair("PrehistoricRhinoVertical", "Bits/Head"), {"SpookyCastleRampRight", "Gate/Pivot/Door"}})
    {
        // A piece from the tray is in the hand from the start, so it must be highlighted before it
        // has been carried anywhere.
        const Ref<GridObject> piece = TakeOutOfTray(id);
        Run(20);
        EXPECT_TRUE(isHeldUp(piece, part)) << id;
        EXPECT_TRUE(isHeldUp(piece, "Look")) << id;
        CarryTo(piece, Above(4, 2));
        LetGo(piece);
        Run(20);
        EXPECT_FALSE(isHeldUp(piece, part)) << id;
    }
}

TEST_F(PiecesTest, SnowFallsOffAPieceAsLongAsItIsCarried)
{
    Drop("WhiteSnow", 2, 2);
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2);
    Run(20);
    // The crumbs belong to the ground and not to the track, so they have to be looked up through
    // the terrain component.
    const Ref<ParticleSystem> crumbs = track->GetTerrainComponent()->Owner()->Child("Crumbs")->Get<ParticleSystem>();
    EXPECT_FALSE(crumbs->IsPlaying());
    // Also when it is put back.
    const Vector2 finger = OnScreen(Above(2, 2));
    // The first way is so short that the track returns to its tile. That is why the second round
    // can press at the same place and find it again.
    for (const Vector2 end : {finger + Vector2{32, 0}, OnScreen(Above(4, 3))})
    {
        Touch("down 1 " + Text(finger) + "\nmove 1 " + Text(end));
        Run(2);
        EXPECT_TRUE(crumbs->IsPlaying());
        Touch("up 1");
        Run(2);
        EXPECT_FALSE(crumbs->IsPlaying());
    }
}

TEST_F(PiecesTest, APieceUnderARestingFingerIsSeenAndStaysThereWhileTheCameraMoves)
{
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2);
    Run(20);
    const Ref<SceneObject> camera = Layout()->GetBuilderCamera()->GetCamera()->Owner();
    Touch("down 1 " + Text(OnScreen(Above(2, 2))));
    ASSERT_TRUE(track->IsOnHighlightLayer());
    // The highlight layer helps only if the builder camera draws it; otherwise a touched piece
    // would vanish.
    for (const Ref<MeshRenderer>& look : track->Owner()->GetAllBelow<MeshRenderer>())
        EXPECT_TRUE(Layout()->GetBuilderCamera()->GetCamera()->Shows(look->Owner()->Layer())) << look->Owner()->Name();

    const Vector2 finger = OnScreen(Above(4, 3));
    Touch("move 1 " + Text(finger));
    for (int i = 0; i < 5; ++i)
    {
        // The finger sends no further moves. The piece must be placed anew from the finger's last
        // screen position as the camera moves, or it would slide away with the board.
        camera->SetPosition(camera->Position() + Vector3{0.2f, 0.1f, 0});
        Run(2);
        // DRAG_OFFSET is how far a held piece is set off from the finger's place on the board, so
        // it comes off before the two are compared on the screen.
        EXPECT_LT(Vector2::Distance(OnScreen(track->Owner()->Position() - PieceInHand::DRAG_OFFSET), finger), 2);
    }
    Touch("up 1");
}

// It is seen before the tile behind it, and would lie there.
TEST_F(PiecesTest, ATapThatSlipsOnAHighPieceLeavesItWhereItStands)
{
    Drop("StraightHorizontal", 2, 3);
    const Ref<GridObject> loop = Drop("StandardLoopHorizontal", 2, 2);
    Run(20);
    // Screen y grows upwards. This point lies on the loop but, seen past it, above the tile in the
    // row behind.
    const Vector2 top = OnScreen(Above(2, 2)) + Vector2{0, 140};
    Touch("down 1 " + Text(top) + "\nwait 0.1\nmove 1 " + Text(top + Vector2{0, 10}) + "\nwait 0.1");
    EXPECT_FALSE(Layout()->TouchedGridObject().empty());
    Touch("up 1\nwait 0.1");
    EXPECT_EQ(TileAt(2, 2)->SnappedObject(), loop);
    EXPECT_EQ(IdAt(2, 3), "StraightHorizontal");

    // Also when the board is still on its way after the last piece.
    Touch("down 1 " + Text(top) + "\nwait 0.1\nmove 1 " + Text(top + Vector2{0, 10}) + "\nwait 0.1");
    const Ref<SceneObject> camera = Layout()->GetBuilderCamera()->GetCamera()->Owner();
    // Tiles are one unit wide, so the board slides by two tiles below a finger that rests.
    // Measured on the board the finger has gone far, measured on the screen it has slipped by 10,
    // and the latter must decide.
    camera->SetPosition(camera->Position() + Vector3{2, 0, 0});
    Touch("wait 0.1\nup 1\nwait 0.1");
    EXPECT_EQ(TileAt(2, 2)->SnappedObject(), loop);
}

// Under the finger that wipes over its top it would hang beyond the board, and fall.
TEST_F(PiecesTest, AFingerThatWipesOverAHighPieceLeavesItWhereItStands)
{
    const Ref<GridObject> mountain = Drop("GrassMountain", 3, 2);
    Run(20);
    const Vector2 top = OnScreen(Above(3, 2)) + Vector2{0, 160};
    // Upwards, sideways and down to the left, each by about 50 in 0.2 seconds. One mountain goes
    // through all three, so it must be back on its tile after each.
    for (const Vector2 way : {Vector2{0, 50}, {50, 0}, {-30, -30}})
    {
        Touch("drag " + Text(top) + " to " + Text(top + way) + " in 0.2\nwait 2");
        ASSERT_TRUE(mountain);
        EXPECT_EQ(TileAt(3, 2)->SnappedObject(), mountain);
    }
    // 160 in 0.8 seconds is 200 a second, slower than the first wipe with its 250. What counts
    // here is that the finger goes farther and takes its time.
    Touch("drag " + Text(top) + " to " + Text(top + Vector2{0, 160}) + " in 0.8\nwait 2");
    EXPECT_FALSE(mountain) << "it can still be thrown away";

    // Where it costs nothing, it is a quick hand that carries.
    Drop("StraightHorizontal", 3, 2);
    Run(20);
    // Taken 0.4 before the middle of its tile, near the border to row 1, so that a short way is
    // enough to carry it across. At 275 a second this is as quick as the wipes above, yet it
    // carries, as the track finds a tile to land on.
    const Vector2 edge = OnScreen(Above(3, 2) - Vector3{0, 0, 0.4f});
    Touch("drag " + Text(edge) + " to " + Text(edge - Vector2{0, 55}) + " in 0.2\nwait 1");
    EXPECT_EQ(IdAt(3, 1), "StraightHorizontal");
}

TEST_F(PiecesTest, AToyStaysWhenATapSlipsBesideItAndFallsWhenItsGroundIsCarriedOff)
{
    Drop("StraightHorizontal", 2, 2);
    const Ref<GridObject> toy = Drop("Cottage1", 2, 2);
    Run(20);
    // A tile reaches 0.5 to either side of its middle, so at 0.45 the finger is still on the
    // ground and beside the cottage.
    const Vector2 finger = OnScreen(Above(2, 2) + Vector3{0.45f, 0, 0});
    // The second tap finds out whether the first one left anything held or shifted.
    for (int tap = 0; tap < 2; ++tap)
    {
        Touch("down 1 " + Text(finger) + "\nwait 0.1\nmove 1 " + Text(finger + Vector2{8, 0}) + "\nwait 0.1");
        EXPECT_FALSE(Layout()->TouchedGridObject().empty());
        Touch("up 1\nwait 3");
    }
    // Nor does a quick finger take the ground from below it.
    Touch("drag " + Text(finger) + " to " + Text(finger + Vector2{40, 0}) + " in 0.2\nwait 3");
    ASSERT_TRUE(toy);
    EXPECT_EQ(Layout()->FreeGridObjects().size(), 1U);
    // The same grip, but slower and as far as another tile: now the track goes, and the cottage
    // stays behind with nothing below it.
    Touch("drag " + Text(finger) + " to " + Text(OnScreen(Above(4, 3))) + " in 0.5\nwait 3");
    EXPECT_EQ(IdAt(4, 3), "StraightHorizontal");
    EXPECT_FALSE(toy);
}

TEST_F(PiecesTest, ATapThatSlipsOnAToyLeavesItWhereItStands)
{
    Drop("ShortGreenGrass", 2, 2);
    const Ref<GridObject> tree = Drop("PalmTree", 2, 2);
    Run(20);
    const Vector3 place = tree->Owner()->Position();
    // Behind its top there is no board.
    const Vector2 top = OnScreen(place + Vector3{0, 0.7f, 0});
    Touch("down 1 " + Text(top) + "\nwait 0.1\nmove 1 " + Text(top + Vector2{0, 10}) + "\nwait 0.1\nup 1\nwait 3");
    ASSERT_TRUE(tree);
    // Exactly the old place and not just near it, or repeated taps would make a toy wander.
    EXPECT_EQ(tree->Owner()->Position(), place);
    EXPECT_EQ(Layout()->FreeGridObjects().size(), 1U);
    // Nor does it fall beside the grass when a finger wipes over it.
    Touch("drag " + Text(top) + " to " + Text(top + Vector2{0, 40}) + " in 0.2\nwait 3");
    ASSERT_TRUE(tree);
    EXPECT_EQ(tree->Owner()->Position(), place);
    Drag(top, top + Vector2{0, 60});
    Run(60);
    EXPECT_FALSE(tree) << "it can still be carried off";
}

// Small children's taps do. There is room behind the windmill, and it hopped there.
TEST_F(PiecesTest, AQuickTapThatSlipsByMoreIsATapToo)
{
    Drop("ShortGreenGrass", 4, 2);
    Drop("WindmillVertical", 2, 2);
    const Ref<GridObject> house = Drop("Cottage1", 4, 2);
    Run(20);
    int taps = 0;
    // Counts clicks, since a slip that leaves the piece in place but isn't reported as a tap would
    // be half a success.
    Layout()->m_OnGridObjectClicked.Add(Layout(), [&taps](Ref<GridObject>) { ++taps; });
    const Vector3 place = house->Owner()->Position();
    // One finger for each kind: the top of a snapped stunt and the middle of a free toy.
    const Vector2 finger = OnScreen(place + Vector3{0, 0.2f, 0}), top = OnScreen(Above(2, 2)) + Vector2{0, 100};
    for (const Vector2 at : {top, finger})
        Touch("drag " + Text(at) + " to " + Text(at + Vector2{0, 27}) + " in 0.3\nwait 2");
    EXPECT_EQ(taps, 2);
    EXPECT_EQ(IdAt(2, 2), "WindmillVertical");
    EXPECT_EQ(house->Owner()->Position(), place);
    // 27 was a tap and 35 is a carry, so the limit for a slow finger lies between the two.
    // Changing it must keep both ends.
    Touch("drag " + Text(finger) + " to " + Text(finger + Vector2{35, 0}) + " in 1\nwait 2");
    EXPECT_NE(house->Owner()->Position(), place) << "a little more carries it";
}

// Three-year-olds press for a second or two. A stunt hopped onto the track behind it, and an engine left its train.
TEST_F(PiecesTest, ASlowTapThatSlipsTakesNothingApart)
{
    LayStraight(2);
    Drop("StraightHorizontal", 3, 4);
    Drop("WindmillVertical", 3, 3);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(3, 2));
    // The second car is put 0.65 behind the engine, against the way it looks, and then coupled.
    // That makes a train of two.
    engine->AttachTrain(PutEngine("FERROW_CLASSIC", engine->Owner()->Position() - engine->Owner()->Forward() * 0.65f));
    Run(20);
    int taps = 0;
    Layout()->m_OnGridObjectClicked.Add(Layout(), [&taps](Ref<GridObject>) { ++taps; });
    const Vector2 top = OnScreen(Above(3, 3)) + Vector2{0, 100}, car = OnScreen(engine->Owner()->Position() + Vector3{0, 0.25f, 0});
    // A stunt, a train and bare track get the same slip of 27, this time over 1.5 seconds. Three
    // clicks are expected, so a long press alone must not turn a tap into a carry.
    for (const Vector2 at : {top, car, OnScreen(Above(6, 2))})
        Touch("drag " + Text(at) + " to " + Text(at + Vector2{0, 27}) + " in 1.5\nwait 2");
    EXPECT_EQ(taps, 3);
    EXPECT_EQ(IdAt(3, 3), "WindmillVertical");
    EXPECT_EQ(IdAt(3, 4), "StraightHorizontal");
    ASSERT_TRUE(engine);
    // An engine lifted off by itself would still exist, but with its car lost.
    EXPECT_EQ(engine->GetTrainLength(), 2);
}

// Taken at its far edge, it would come down on its neighbour.
TEST_F(PiecesTest, APieceThatIsHardlyMovedCostsNothingHoweverSlowThatIs)
{
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2), neighbour = Drop("StraightHorizontal", 2, 3);
    Run(20);
    // At 0.4 behind the middle the finger is 0.1 from the border to row 3, so a way of 50 leads
    // well into the neighbour's tile.
    const Vector2 edge = OnScreen(Above(2, 2) + Vector3{0, 0, 0.4f});
    Touch("drag " + Text(edge) + " to " + Text(edge + Vector2{0, 50}) + " in 1.5\nwait 1");
    EXPECT_EQ(TileAt(2, 2)->SnappedObject(), track);
    EXPECT_EQ(TileAt(2, 3)->SnappedObject(), neighbour);

    // Nor where a rule of building wants nothing.
    DestroyNow(neighbour->Owner());
    // The rule looks at where the piece is at the moment of asking and allows it up to half a tile
    // behind the middle of row 2. Row 3 is free now but forbidden, so the track has to go home and
    // not fall.
    Layout()->m_OnPlacement.Add(Layout(), [](sPlacement& placement)
                                { placement.m_IsAllowed = placement.m_Piece->Owner()->Position().z < Above(2, 2).z + 0.5f; });
    Touch("drag " + Text(edge) + " to " + Text(edge + Vector2{0, 50}) + " in 1.5\nwait 1");
    EXPECT_EQ(TileAt(2, 2)->SnappedObject(), track);

    // Lifted over the edge of the board, and brought back.
    const Ref<GridObject> mountain = Drop("GrassMountain", 6, 2);
    Run(20);
    const Vector2 foot = OnScreen(Above(6, 2));
    // Out by 70, then back to 45 before it is let go. The distance at the end decides, and not the
    // farthest one on the way.
    Touch("down 1 " + Text(foot) + "\nwait 0.2\nmove 1 " + Text(foot + Vector2{70, 0}) + "\nwait 0.2\nmove 1 " +
          Text(foot + Vector2{45, 0}) + "\nwait 0.2\nup 1\nwait 2");
    EXPECT_EQ(TileAt(6, 2)->SnappedObject(), mountain);
}

// Most toys on a child's own board stand on the only tile far and wide.
TEST_F(PiecesTest, ASlowTapThatSlipsDoesNotThrowAToyOffItsTile)
{
    Drop("ShortGreenGrass", 3, 2);
    const Ref<GridObject> house = Drop("Cottage1", 3, 2);
    Run(20);
    const Vector3 place = house->Owner()->Position();
    const Vector2 finger = OnScreen(place + Vector3{0, 0.2f, 0});
    // Each direction is tried, as there is no other ground around the single tile: wherever the
    // cottage is pushed off, it falls.
    for (const Vector2 slip : {Vector2{0, 27}, Vector2{0, -27}, Vector2{27, 0}, Vector2{-27, 0}})
    {
        Touch("drag " + Text(finger) + " to " + Text(finger + slip) + " in 1.5\nwait 3");
        ASSERT_TRUE(house) << Text(slip);
        // The finger was worked out once for this place. Putting the cottage back also keeps small
        // shifts from adding up over the four rounds.
        house->Owner()->SetPosition(place);
    }
    Touch("drag " + Text(finger) + " to " + Text(finger + Vector2{0, 100}) + " in 1.5\nwait 3");
    EXPECT_FALSE(house) << "it can still be carried off";
}

// Behind its top there is no board.
TEST_F(PiecesTest, AHighThingGoesAlongTheLastRowHeldAtItsTop)
{
    for (const int column : {2, 3})
        Drop("ShortGreenGrass", column, 4);
    Drop("StraightHorizontal", 5, 4);
    const Ref<GridObject> tree = Drop("PalmTree", 2, 4), windmill = Drop("WindmillVertical", 5, 4);
    Run(20);
    // The width of one tile on the screen, measured in the last row because tiles farther away
    // look smaller. Added to the grip at the top it asks for exactly one column to the right.
    const Vector2 tile = OnScreen(Above(3, 4)) - OnScreen(Above(2, 4));
    for (const Ref<GridObject>& thing : {tree, windmill})
    {
        const Vector2 top = OnScreen(thing->Owner()->Position() + Vector3{0, 0.7f, 0});
        Drag(top, top + tile);
        Run(60);
    }
    ASSERT_TRUE(tree);
    // Less than half a tile, so the tree stands on the grass of column 3 and not on the edge.
    EXPECT_LT(Vector3::Distance(tree->Owner()->Position(), Above(3, 4)), 0.4f);
    EXPECT_EQ(IdAt(6, 4), "WindmillVertical");
    // Also by little.
    const Vector3 place = tree->Owner()->Position();
    Vector2 top = OnScreen(place + Vector3{0, 0.7f, 0});
    // Sideways by little, at the top where no board lies behind the finger. The tree still has to
    // follow and come down on its grass.
    Touch("drag " + Text(top) + " to " + Text(top + Vector2{-35, 0}) + " in 1\nwait 2");
    ASSERT_TRUE(tree);
    EXPECT_LT(tree->Owner()->Position().x, place.x - 0.1f);
    // Whoever carries it farther throws it away.
    top = OnScreen(tree->Owner()->Position() + Vector3{0, 0.7f, 0});
    Drag(top, top + Vector2{0, 100});
    Run(60);
    EXPECT_FALSE(tree);
}

// Also where it leaves the board: a finger that trembles there would throw it to and fro.
TEST_F(PiecesTest, AHighThingHeldAtItsTopNeverLeaps)
{
    Drop("ShortGreenGrass", 2, 2);
    const Ref<GridObject> tree = Drop("PalmTree", 2, 2);
    Run(20);
    const Vector2 top = OnScreen(tree->Owner()->Position() + Vector3{0, 0.7f, 0});
    // Where the tree stands on the screen. The loop keeps the last value here, to compare one step
    // with the next.
    Vector2 place = OnScreen(tree->Owner()->Position());
    Touch("down 1 " + Text(top));
    for (float way = 0; way <= 200; way += 5)
    {
        // The finger climbs by 5 at a time, from the tile to far beyond the last row. The tree may
        // do up to 35 in one such step, which leaves room for perspective but not for a leap.
        Touch("move 1 " + Text(top + Vector2{0, way}) + "\nwait 0.05");
        const Vector2 last = std::exchange(place, OnScreen(tree->Owner()->Position()));
        EXPECT_LT(Vector2::Distance(last, place), 35) << way;
    }
    // Makes sure that the way has really crossed the edge of the board, which is the place where a
    // leap would show.
    EXPECT_FALSE(tree->IsWithinGridBounds());
}

TEST_F(PiecesTest, AnEngineThatDroveOnUntilItWasLiftedHangsOnTheFinger)
{
    LayStraight(4);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 4));
    Go();
    Run(10);
    const Vector2 finger = OnScreen(engine->Owner()->Position() + Vector3{0, 0.25f, 0});
    Touch("down 1 " + Text(finger) + "\nwait 2");
    // The engine has driven on below the resting finger and is now more than 100 to its right.
    // Without this gap the test would show nothing.
    ASSERT_GT(OnScreen(engine->Owner()->Position()).x, finger.x + 100);
    for (const Vector2 way : {Vector2{0, -70}, Vector2{0, 100}})
    {
        Touch("move 1 " + Text(finger + way) + "\nwait 0.1");
        // Measured from the finger, and not from where the engine was first touched: keeping the
        // old grip would leave it at least 100 away.
        EXPECT_LT(Vector2::Distance(OnScreen(engine->Owner()->Position()), finger + way), 60);
    }
}

TEST_F(PiecesTest, SoDoesALargeStuntInEachRowWhereItFits)
{
    const Ref<GridObject> mountain = Drop("GrassMountain", 2, 2);
    Run(20);
    // Held 160 above its tile, and moved by the distance between two tiles on the ground. The
    // mountain must move by the tile and not land where the finger points.
    const Vector2 top = OnScreen(Above(2, 2)) + Vector2{0, 160};
    Drag(top, top + OnScreen(Above(3, 2)) - OnScreen(Above(2, 2)));
    Run(60);
    EXPECT_EQ(TileAt(3, 2)->SnappedObject(), mountain);
}

TEST_F(PiecesTest, AHighThingLandsInTheLastRowWhereTheCameraHasFollowedIt)
{
    Layout()->SetIsCameraAutoZooming(true);
    for (const int column : {2, 4})
        Drop("ShortGreenGrass", column, 4);
    const Ref<GridObject> tree = Drop("PalmTree", 2, 4);
    Run(40);
    const Vector3 place = tree->Owner()->Position();
    // Remembers the grip as the way from the tree's foot to the finger, and where the goal was
    // seen before the camera moved.
    const Vector2 top = OnScreen(place + Vector3{0, 0.7f, 0}), hold = top - OnScreen(place), before = OnScreen(Above(4, 4));
    Touch("down 1 " + Text(top) + "\nwait 0.2\nmove 1 " + Text({1265, top.y}) + "\nwait 1");
    // The board has slid to the left below the finger, so the camera has followed. If it stood
    // still, the rest would prove no more than a plain drag.
    ASSERT_LT(OnScreen(Above(4, 4)).x, before.x - 100);
    // The goal is projected again with the camera as it is now. The old screen place would lead to
    // another tile.
    Touch("move 1 " + Text(OnScreen(Above(4, 4)) + hold) + "\nwait 0.2\nup 1\nwait 3");
    ASSERT_TRUE(tree);
    EXPECT_LT(Vector3::Distance(tree->Owner()->Position(), Above(4, 4)), 0.4f);
}

TEST_F(PiecesTest, ATapThatSlipsOnATrainOrItsTrackLeavesItOnTheRails)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(3, 2));
    Run(20);
    // Once on the engine itself and once on the near edge of the track below it. Lifting the track
    // would derail the train just as well.
    for (const Vector3 place : {Vector3{0, 0.6f, 0}, Vector3{0, 0, -0.4f}})
    {
        const Vector2 finger = OnScreen(engine->Owner()->Position() + place);
        Touch("down 1 " + Text(finger) + "\nwait 0.1\nmove 1 " + Text(finger + Vector2{0, 10}) + "\nwait 0.1");
        EXPECT_FALSE(Layout()->TouchedGridObject().empty());
        Touch("up 1\nwait 3");
        ASSERT_TRUE(engine);
        // Beside being alive the engine has to count as on the track, and not lie there as a
        // wreck.
        EXPECT_EQ(Trains()->TrainsOnTrack().size(), 1U);
        EXPECT_FALSE(engine->IsWreck());
    }
    // Nor does it leave them, or the car that it pulls, when a finger wipes over it or the track.
    engine->AttachTrain(PutEngine("FERROW_CLASSIC", engine->Owner()->Position() - engine->Owner()->Forward() * 0.65f));
    for (const Vector3 place : {Vector3{0, 0.25f, 0}, Vector3{0, 0, -0.4f}})
        for (const std::string seconds : {"0.2", "0.4"})
        {
            // Worked out anew each time from where the engine is now. A way of 40 in 0.2 and in
            // 0.4 seconds makes 200 and 100 a second, a quick wipe and a slower one.
            const Vector2 finger = OnScreen(engine->Owner()->Position() + place);
            Touch("drag " + Text(finger) + " to " + Text(finger + Vector2{0, 40}) + " in " + seconds + "\nwait 3");
            ASSERT_TRUE(engine) << seconds;
            EXPECT_EQ(engine->GetTrainLength(), 2) << seconds;
        }
}

TEST_F(PiecesTest, AWipeOverTheTrackThatATrainIsLeavingKeepsItOnTheRails)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(3, 2));
    Go();
    // Time goes in small steps here, so that the engine is caught shortly after it has passed 0.3
    // beyond the middle. It then stands partly on the next tile while the wipe goes over the one
    // it is leaving.
    ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().x > Above(3, 2).x + 0.3f; }, 200, 0.02f));
    const Vector2 finger = OnScreen(Above(3, 2) + Vector3{0, 0, -0.4f});
    Touch("drag " + Text(finger) + " to " + Text(finger + Vector2{0, 40}) + " in 0.2\nwait 3", 0.02f);
    EXPECT_EQ(Trains()->TrainsOnTrack().size(), 1U);
}

// Its zones stayed off until it was carried somewhere.
TEST_F(PiecesTest, AStuntWorksAlsoWhileAndAfterAFingerSlipsOnIt)
{
    Lay("StandardRampRight", 3, 2), Lay("StandardRampLeft", 5, 2);
    LayStraight(2);
    Run(20);
    const Vector2 finger = OnScreen(Above(3, 2) + Vector3{0, 0, -0.3f});
    Touch("down 1 " + Text(finger) + "\nwait 0.1\nmove 1 " + Text(finger + Vector2{0, 10}) + "\nwait 0.1");
    // The first round has the finger still down, and the command at its end lifts it. So the
    // second round checks the same ramp after the slip.
    for (const bool isHeld : {true, false})
    {
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
        Go();
        EXPECT_TRUE(RunUntil([&] { return engine->CurrentActionType() == eActionType::JUMP; }, 200, FRAME)) << isHeld;
        // Gone at once, so that the next engine finds a free track and can't meet the first.
        DestroyNow(engine->GetGridObject()->Owner());
        Touch("up 1\nwait 1");
    }
}

TEST_F(PiecesTest, AFingerTakesWhatItSeesOnAStuntAndNotTheStunt)
{
    Drop("BalloonBridge", 2, 2), Drop("GrassHillTunnelVertical", 5, 2);
    for (const int column : {2, 5})
    {
        const Ref<GridObject> toy = Drop("RoundTree", column, 2);
        Run(20);
        EXPECT_EQ(Taken(Above(column, 2) + Vector3{0, column == 2 ? 0.5f : 0.3f, -0.2f}), "RoundTree") << column;
        // The tree makes room for the engine, which is put on the same stunt and has to win over
        // it in the same way.
        toy->StartDeletionProcess(true, false);
        PutEngine("CHUFFO_CLASSIC", Above(column, 2));
        Run(20);
        // Read after Run, because the finger must aim at where the engine has come to stand.
        const Vector3 engine = Trains()->TrainsOnGrid().back()->Owner()->Position();
        EXPECT_EQ(Taken(engine + Vector3{0, 0.3f, -0.2f}), "BaseTrain") << column;
    }
    EXPECT_EQ(Taken(Above(5, 2) + Vector3{0, 1, 0}), "GrassHillTunnelVertical") << "which hides the engine";

    // The track that a train lacks is shown also where toys stand.
    Drop("BeachWater", 7, 0), Drop("SailboatShip", 7, 0);
    // Builds the hint of a missing track by hand. It is made a ghost before it goes onto the grid,
    // over a tile that already has water and a ship, and the finger has to reach through it to the
    // ship.
    const Ref<GridObject> ghost = BuilderItemLoader::LoadGridObject("StraightHorizontal", "Prefabs/GridObjects/Tracks/");
    ghost->SetBoard(Layout());
    ghost->ForceInit();
    ghost->SetToGhostState();
    ghost->Owner()->SetPosition(Above(7, 0));
    ghost->LoadToGrid(true, true);
    Run(20);
    EXPECT_EQ(Taken(Above(7, 0)), "SailboatShip");

    for (const int row : {1, 2, 3})
        Drop("WhiteSnow", 4, row);
    // Three snowy tiles lie in a line, with a high loop at the front and the tree at the back, so
    // the finger looks past the loop and through the falling snow.
    Drop("StandardLoopVertical", 4, 1), Drop("RoundTree", 4, 3);
    Run(20);
    EXPECT_EQ(Taken(Above(4, 3) + Vector3{0, 0.6f, -0.2f}), "RoundTree") << "the sky, from which snow falls, hides nothing";

    Drop("StraightVertical", 0, 2), Drop("StraightHorizontal", 0, 1);
    Run(20);
    // 0.35 before the middle is 0.15 behind the border to the other track, less than a fingertip's
    // width may reach. The piece that is exactly under the finger goes first.
    EXPECT_EQ(Taken(Above(0, 2) - Vector3{0, 0, 0.35f}), "StraightVertical") << "where it begins, right behind the other";

    Drop("IceBridgeVertical", 7, 3), Drop("PostOfficeVertical", 7, 2);
    Run(20);
    EXPECT_EQ(Taken(Above(7, 3)), "IceBridgeVertical") << "in the middle of it, right behind the other stunt";
    EXPECT_EQ(Taken(Above(7, 2)), "PostOfficeVertical");
}

TEST_F(PiecesTest, AFingerTakesTheTrackBehindHighThingsWhereItIsSeen)
{
    // The same turn stands three times in row 3, behind leaves, a wreck and a loop. That way just
    // the thing in front makes the difference.
    for (const int column : {1, 3, 6})
        Drop("BottomLeftTurn", column, 3);
    Drop("PileOfDeadLeavesVertical", 1, 2), Drop("StandardLoopHorizontal", 6, 2);
    Drop("Water", 3, 2), Drop("ShipWreckBack", 3, 2);
    Run(20);
    EXPECT_EQ(Taken(Above(1, 3)), "BottomLeftTurn");
    EXPECT_EQ(Taken(Above(1, 2)), "PileOfDeadLeavesVertical");
    EXPECT_EQ(Taken(Above(3, 3) + Vector3{0, 0, 0.1f}), "BottomLeftTurn");
    // Down from 0.1 behind the middle to 0.25 before it, the answer changes from the turn to the
    // wreck: the two share this tile on the screen.
    EXPECT_EQ(Taken(Above(3, 3) - Vector3{0, 0, 0.25f}), "ShipWreckBack") << "which a part of the finger is on";
    EXPECT_EQ(Taken(Above(6, 3)), "StandardLoopHorizontal") << "through which the track is seen";
}

TEST_F(PiecesTest, AFingerOnAHouseTakesItAndNotTheTreeBeforeIt)
{
    for (const int row : {2, 3})
        Drop("ShortGreenGrass", 3, row);
    const Ref<GridObject> tree = Drop("RoundTree", Above(3, 2)), house = Drop("Cottage1", Above(3, 2) + Vector3{0.3f, 0, 0.5f});
    Run(20);
    // In front of the cottage stands the tree, 0.3 to its left. This point of the wall is 0.2 to
    // the left and 0.6 up, so it passes close beside the tree.
    const Vector3 wall = house->Owner()->Position() + Vector3{-0.2f, 0.6f, 0};
    // SeenAt gives infinity where the piece isn't seen. The tree is therefore near the finger but
    // not under it, and if it were taken, that would come from the finger's width alone.
    ASSERT_EQ(tree->SeenAt(OnScreen(wall)), INFINITY);
    EXPECT_EQ(Taken(wall), "Cottage1");
    EXPECT_EQ(Taken(tree->Owner()->Position() + Vector3{0, 0.4f, 0}), "RoundTree");
}

TEST_F(PiecesTest, AFingerTakesWhatItSeesBesideATreeOrAnEngine)
{
    for (const int column : {3, 6})
        Drop("StraightHorizontal", column, 2);
    Drop("ShortGreenGrass", 3, 1), Drop("ShortGreenGrass", 6, 3);
    const Vector3 behind = Above(6, 3) - Vector3{0, 0, 0.3f};
    // 0.9 before the middle of row 2 is 0.1 behind the middle of row 1, so the first tree stands
    // on its own grass in front of the track. The second one stands behind the engine, close to
    // the border of its tile.
    Lay("RoundTree", Above(3, 2) - Vector3{0, 0, 0.9f}), Lay("RoundTree", behind);
    PutEngine("CHUFFO_CLASSIC", Above(6, 2));
    Run(20);
    EXPECT_EQ(Taken(Above(3, 2)), "StraightHorizontal");
    EXPECT_EQ(Taken(behind + Vector3{0, 0.2f, 0}), "RoundTree");
}

TEST_F(PiecesTest, AKnobAnswersBesideAnEngine)
{
    const Ref<GridObject> junction = Drop("RightTShapeVertical", 3, 2);
    Drop("StraightVertical", 3, 1);
    PutEngine("CHUFFO_CLASSIC", Above(3, 2) - Vector3{0, 0, 0.5f}, {0, 0, 1});
    Run(10);
    // Using at instead of an index makes a junction without a knob end the test with an exception.
    const Ref<TrackHandlerButton> knob = junction->Owner()->GetAllBelow<TrackHandlerButton>().at(0);
    int taps = 0;
    knob->m_OnButtonTaped = [&taps](Ref<TrackHandlerButton>) { ++taps; };
    const std::string place = Text(OnScreen(knob->Owner()->Position() + Vector3{0, 0.1f, 0}));
    Touch("tap " + place);
    EXPECT_EQ(taps, 1);
    // The knob is pressed while another finger is already down, and that must not count. The
    // number of taps stays at 1.
    Touch("down 1 " + Text(OnScreen(Above(3, 1))) + "\ndown 2 " + place + "\nup 1\nup 2");
    EXPECT_EQ(taps, 1) << "which may have begun a pinch";
}

TEST_F(PiecesTest, OneHandCarriesOnePiece)
{
    const Ref<GridObject> first = Drop("StraightHorizontal", 2, 2), second = Drop("StraightHorizontal", 4, 2);
    Run(20);
    // Both fingers are down before either moves, so the second piece has every chance to be lifted
    // as well.
    Touch("down 1 " + Text(OnScreen(Above(2, 2))) + "\ndown 2 " + Text(OnScreen(Above(4, 2))));
    Touch("move 1 " + Text(OnScreen(Above(2, 4))) + "\nmove 2 " + Text(OnScreen(Above(4, 4))));
    EXPECT_TRUE(first->IsDragged());
    EXPECT_FALSE(second->IsDragged());
    Touch("up 2\nup 1");
    Run(20);
    // The second track is where it was, although its finger went to row 4 and was lifted before
    // the other.
    EXPECT_EQ(IdAt(4, 2), "StraightHorizontal");
}

// As when a palm lies there.
TEST_F(PiecesTest, ASecondFingerOnAPieceTearsNothingOut)
{
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2);
    Run(20);
    const Vector2 finger = OnScreen(Above(2, 2));
    // The fingers lie 15 apart and the first one moves by 1. Whoever mixed them up would see a
    // leap of about 15 and take it for a drag.
    Touch("down 1 " + Text(finger) + "\nwait 0.1\ndown 2 " + Text(finger + Vector2{15, 0}) + "\nwait 0.1\nmove 1 " +
          Text(finger + Vector2{1, 0}));
    EXPECT_FALSE(track->IsDragged());
    Touch("move 1 " + Text(OnScreen(Above(4, 2))));
    EXPECT_TRUE(track->IsDragged()) << "it can still be carried away";
    Touch("up 2\nup 1");
}

TEST_F(PiecesTest, AStuntThatIsPutBackStandsAsItStood)
{
    Drop("StraightHorizontal", 5, 2);
    const Ref<GridObject> stand = Drop("IceCreamStandVertical", 2, 2);
    Run(20);
    ASSERT_EQ(stand->Owner()->Angles().y, 0);
    m_Finger.m_Position = OnScreen(Above(2, 2));
    stand->OnTouchBegan(m_Finger);
    CarryTo(stand, Above(5, 2));
    // Over the horizontal track the stand turns by a quarter to fit. This preview has to be undone
    // when it goes home.
    EXPECT_EQ(stand->Owner()->Angles().y, 90) << "it would fit there, too";
    // Not exactly below the finger that has lifted it, which would only have slipped.
    CarryTo(stand, Above(2, 2) + Vector3{0.45f, 0, 0});
    LetGo(stand);
    EXPECT_EQ(TileAt(2, 2)->SnappedObject(), stand);
    // There is no track around its old tile to tell it how to turn, so the angle it had before it
    // was lifted must have been kept.
    EXPECT_EQ(stand->Owner()->Angles().y, 0);
}

TEST_F(PiecesTest, AStuntFitsIntoAGapWhateverItWasCarriedOver)
{
    Lay("StraightHorizontal", 1, 3);
    Lay("StraightHorizontal", 3, 3);
    Lay("StraightVertical", 6, 1);
    Lay("StraightVertical", 6, 3);
    // Leaves two gaps to fill: (2, 3) in a horizontal row, which needs 90 degrees, and (6, 2) in a
    // vertical one, which needs 0.
    const auto dropVia = [&](int overColumn, int column)
    {
        const Ref<GridObject> tunnel = TakeOutOfTray("GrassHillTunnelVertical");
        // Column 6 stands for the vertical line and any other for the horizontal one. So
        // dropVia(6, 2) passes over (6, 1) and ends on (2, 3), and dropVia(1, 6) passes over (1,
        // 3) and ends on (6, 2). Each time the last turn is the wrong one for the gap.
        CarryTo(tunnel, Above(overColumn, overColumn == 6 ? 1 : 3));
        CarryTo(tunnel, Above(column, column == 6 ? 2 : 3));
        LetGo(tunnel);
        return tunnel->Owner()->Angles().y;
    };
    EXPECT_EQ(dropVia(6, 2), 90);
    EXPECT_EQ(dropVia(1, 6), 0);

    // The finger rests, and the camera moves on.
    Lay("StraightHorizontal", 2, 0);
    Lay("StraightHorizontal", 4, 0);
    const Ref<GridObject> tunnel = TakeOutOfTray("GrassHillTunnelVertical");
    CarryTo(tunnel, Above(3, 1));
    const Ref<SceneObject> camera = Layout()->GetBuilderCamera()->GetCamera()->Owner();
    // One unit towards the front brings (3, 0) below the finger that was over (3, 1). The piece
    // gets a single step to notice the new tile and turn for its gap.
    camera->SetPosition(camera->Position() - Vector3{0, 0, 1});
    Run(1);
    LetGo(tunnel);
    ASSERT_EQ(TileAt(3, 0)->SnappedObject(), tunnel);
    EXPECT_EQ(tunnel->Owner()->Angles().y, 90);
}

TEST_F(PiecesTest, AStuntThatStoodThereBeforeTheTrackFitsWhenItIsLiftedAndPutBack)
{
    const Ref<GridObject> tunnel = Drop("GrassHillTunnelVertical", 2, 2);
    Lay("StraightHorizontal", 1, 2);
    Lay("StraightHorizontal", 3, 2);
    Run(20);
    const auto putBackBeside = [&](Vector3 miss)
    {
        // Back to the angle from before the track came, or the second call would find the tunnel
        // already turned and prove nothing.
        tunnel->Owner()->SetAngles({});
        m_Finger.m_Position = OnScreen(Above(2, 2));
        tunnel->OnTouchBegan(m_Finger);
        // Away to row 4 first, so that this is a real carry and not a slip that leaves everything
        // as it was.
        CarryTo(tunnel, Above(2, 4));
        CarryTo(tunnel, Above(2, 2) + miss);
        LetGo(tunnel);
        EXPECT_EQ(TileAt(2, 2)->SnappedObject(), tunnel);
        return tunnel->Owner()->Angles().y;
    };
    EXPECT_EQ(putBackBeside({}), 90);
    // 0.45 beside the middle is still the same tile, so the tunnel must fit as well as when it is
    // put down exactly.
    EXPECT_EQ(putBackBeside({0.45f, 0, 0}), 90);
}

// Held at its top it hangs behind the gap until it is let go.
TEST_F(PiecesTest, AHighStuntFitsIntoAGapInTheLastRowToo)
{
    Lay("StraightHorizontal", 3, 4);
    Lay("StraightHorizontal", 5, 4);
    const Ref<GridObject> windmill = Drop("WindmillVertical", 0, 2);
    Run(20);
    ASSERT_EQ(windmill->Owner()->Angles().y, 0);
    const Vector2 top = OnScreen(Above(0, 2) + Vector3{0, 0.7f, 0});
    // Adds the way between the two tiles as seen on the ground to the grip at the top. The finger
    // itself then points beyond the board, while the windmill's foot is at the gap.
    const Vector2 end = top + OnScreen(Above(4, 4)) - OnScreen(Above(0, 2));
    Touch("down 1 " + Text(top) + "\nwait 0.2\nmove 1 " + Text(end) + "\nwait 0.2\nup 1\nwait 2");
    ASSERT_EQ(TileAt(4, 4)->SnappedObject(), windmill);
    EXPECT_EQ(windmill->Owner()->Angles().y, 90);
}

TEST_F(PiecesTest, PlanksBelowAStuntThatHasTurnedLieAsThoseBesideIt)
{
    Lay("Boardwalk", 3, 2);
    Lay("StraightHorizontal", 3, 2);
    Drop("IceCreamStandVertical", 3, 2);
    Layout()->SaveGrid(false, true);
    // Reading the saved layout creates new pieces, so the stand has to be fetched from its tile
    // again.
    OpenLayout("42");
    const Ref<GridObject> stand = TileAt(3, 2)->SnappedObject();
    EXPECT_EQ(GroundAt(3, 2), eTerrainType::BOARDWALK);
    EXPECT_NEAR(stand->Owner()->Forward().x, 1, 0.01f);
    // The stand looks along x, its planks still along z. A ground that simply turned along with
    // its stunt would not match the planks next to it.
    EXPECT_NEAR(stand->GetTerrainComponent()->Owner()->Forward().z, 1, 0.01f);
}

TEST_F(PiecesTest, AToyThatWasPushedFallsWithWhatItStandsOnThen)
{
    Drop("ShortGreenGrass", 2, 2);
    Drop("ShortGreenGrass", 3, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 2, 2);
    const Ref<PhysicsComponent> physics = tree->GetGridComponent<PhysicsComponent>();
    physics->DisableKinematics();
    // One unit is one tile, so the tree is now on the second grass, as if a train had pushed it.
    // With kinematics off, it is the physics that moves it meanwhile.
    tree->Owner()->SetPosition(tree->Owner()->Position() + Vector3{1, 0, 0});
    Run(2);
    physics->EnableKinematics();
    // The first grass goes, and the tree must not care. It falls only when the second one goes, so
    // what it stands on has to be found out again after a push.
    TileAt(2, 2)->SetSnappedObject(nullptr);
    Run(40);
    ASSERT_TRUE(tree);
    TileAt(3, 2)->SetSnappedObject(nullptr);
    Run(40);
    EXPECT_FALSE(tree);
}

TEST_F(PiecesTest, AToyThatATrainHasPressedIntoTheGroundStandsOnItAgain)
{
    Drop("ShortGreenGrass", 2, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 2, 2);
    const Vector3 place = tree->Owner()->Position();
    tree->GetGridComponent<PhysicsComponent>()->DisableKinematics();
    // Puts it 0.6 below where it stood, so there is no ground under it any more. It has to be
    // lifted back and not be taken for a toy that falls.
    tree->Owner()->SetPosition(place - Vector3{0, 0.6f, 0});
    Run(20);
    ASSERT_TRUE(tree);
    EXPECT_LT(Vector3::Distance(tree->Owner()->Position(), place), 0.05f);
}

TEST_F(PiecesTest, WhatCantStayFallsOff)
{
    // A toy needs something to stand on.
    const Ref<GridObject> lost = Drop("Cottage1", 1, 1);
    // Beside the board nothing stays.
    const Ref<GridObject> beside = Drop("StraightVertical", Above(0, 0) - Vector3{2, 0, 0});
    Run(10);
    ASSERT_TRUE(beside);
    // After 10 steps it is on its way down and still exists; it is gone after 30 more. Deleting it
    // at once would fail here.
    EXPECT_LT(beside->Owner()->Position().y, -1) << "the child sees it fall";
    Run(30);
    EXPECT_FALSE(lost);
    EXPECT_FALSE(beside);

    // So does a toy that a train has pushed off its ground.
    Drop("ShortGreenGrass", 5, 2);
    const Ref<GridObject> pushed = Drop("RoundTree", 5, 2);
    pushed->GetGridComponent<PhysicsComponent>()->DisableKinematics();
    pushed->Owner()->SetPosition(Above(6, 2));
    Run(10);
    ASSERT_TRUE(pushed);
    EXPECT_LT(pushed->Owner()->Position().y, -1.5f);

    Drop("StraightVertical", 1, 1);
    const Ref<GridObject> tree = Drop("RoundTree", Above(1, 1) + Vector3{0.1f, 0, 0.1f});
    Run(40);
    ASSERT_TRUE(tree);
    // A toy keeps its place 0.1 beside the middle, where a track would have snapped to the tile.
    EXPECT_NEAR(tree->Owner()->Position().x, Above(1, 1).x + 0.1f, 0.05f);
    EXPECT_EQ(Layout()->FreeGridObjects().size(), 1u);

    // It falls with what it stands on.
    Drag(Above(1, 1) - Vector3{0, 0, 0.45f}, Above(1, 1) - Vector3{3, 0, 0});
    Run(40);
    EXPECT_EQ(IdAt(1, 1), "None");
    EXPECT_FALSE(tree);
    EXPECT_TRUE(Layout()->FreeGridObjects().empty());
}

TEST_F(PiecesTest, AToyTurnsByAnEighthWhenItIsTapped)
{
    Drop("ShortGreenGrass", 3, 3);
    const Ref<GridObject> tree = Drop("RoundTree", 3, 3);
    Run(20);
    const float before = tree->Owner()->Angles().y;
    Tap(tree);
    Run(10);
    EXPECT_NEAR(tree->Owner()->Angles().y, before + 45, 0.01f);
    // Also when its layout is put away meanwhile.
    Tap(tree);
    Run(1);
    // Switched off one step into the turn. Whatever turns the tree is interrupted here, but the
    // tree must not stay at an odd angle.
    tree->Owner()->SetActive(false);
    Run(10);
    tree->Owner()->SetActive(true);
    Run(10);
    EXPECT_NEAR(tree->Owner()->Angles().y, before + 90, 0.01f);
    Tap(tree);
    Run(10);
    // A third tap adds exactly 45 again, so the interrupted turn has neither left a remainder nor
    // blocked the next one.
    EXPECT_NEAR(tree->Owner()->Angles().y, before + 135, 0.01f);
}

TEST_F(PiecesTest, APieceLetGoAfterBuildingHasEndedCanBePickedUpAgain)
{
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 2);
    const Ref<GridObjectTouchHandler> fingers = track->Owner()->GetBelow<GridObjectTouchHandler>();
    m_Finger.m_Position = OnScreen(Above(2, 2));
    EXPECT_TRUE(fingers->OnTouchBegan(m_Finger));
    Layout()->ActivateBuildMode(false);
    // The finger is lifted when building is already over. The end of a touch must be handled even
    // then, or the piece would stay in the list of touched ones and could not be taken again.
    fingers->OnTouchEnded(m_Finger);
    EXPECT_TRUE(Layout()->TouchedGridObject().empty());
    EXPECT_FALSE(fingers->OnTouchBegan(m_Finger));
    Layout()->ActivateBuildMode(true);
    EXPECT_TRUE(fingers->OnTouchBegan(m_Finger));
}

TEST_F(PiecesTest, SomethingLargeTakesAllItsTilesWithTheirGrounds)
{
    Drop("ShortGreenGrass", 2, 2);
    Drop("Water", 3, 2);
    const auto mountain = Cast<MultiGridObject>(Drop("GrassMountain", 3, 2));
    ASSERT_TRUE(mountain);
    // The anchors stand for the further tiles; the one that the mountain itself is on comes on
    // top.
    const std::size_t tiles = mountain->TileAnchors().size() + 1;
    ASSERT_GT(tiles, 1u);
    EXPECT_EQ(mountain->AssociatedTiles().size(), tiles);
    for (const Ref<Tile>& tile : mountain->AssociatedTiles())
        EXPECT_EQ(tile->SnappedObject(), Ref<GridObject>(mountain));
    // The mountain was dropped over grass and water, and each tile keeps the ground it had.
    EXPECT_EQ(GroundAt(3, 2), eTerrainType::WATER);
    EXPECT_EQ(Layout()->SnapGridObjects().size(), 1u);

    // A preview changes nothing, however often a ground is carried across.
    const auto ground = Cast<MultiTerrainComponent>(mountain->GetTerrainComponent());
    // A copy of the list, not a reference, so that a part swapped during the preview shows up as a
    // difference.
    const std::vector<Ref<TerrainComponent>> before = ground->Terrains();
    const Ref<GridObject> lava = TakeOutOfTray("Lava");
    // Column 3 is on the mountain and column 7 beside it. Going there twice shows whether leaving
    // restores what entering has hidden.
    for (const int column : {3, 7, 3, 7})
        CarryTo(lava, Above(column, 2));
    EXPECT_EQ(ground->Terrains(), before);
    for (const Ref<TerrainComponent>& part : ground->Terrains())
        EXPECT_TRUE(part->TerrainVisualAnchor()->IsActive());
    CarryTo(lava, Above(3, 2));
    LetGo(lava);
    EXPECT_EQ(GroundAt(3, 2), eTerrainType::LAVA);

    // What takes one of its tiles takes it off the board.
    Drop("StraightVertical", 3, 2);
    Run(2);
    EXPECT_FALSE(mountain);
    EXPECT_EQ(IdAt(3, 2), "StraightVertical");
    EXPECT_EQ(GroundAt(3, 2), eTerrainType::LAVA);
    EXPECT_EQ(Layout()->SnapGridObjects().size(), 1u);

    // In column 3 the mountain reaches one column to the left, so in column 0 it would need a tile
    // beyond the board. It is refused and falls.
    const Ref<GridObject> refused = Drop("GrassMountain", 0, 0);
    Run(40);
    EXPECT_FALSE(refused);
}

// A mountain that is carried away, or thrown away, leaves nothing behind.
TEST_F(PiecesTest, SomethingLargeGivesAllItsTilesBack)
{
    // Counts tiles and not pieces, so one mountain counts once for every tile it covers.
    const auto coveredTiles = [&]
    { return std::ranges::count_if(Layout()->GetGrid()->TileList(), [](const Ref<Tile>& tile) { return bool(tile->SnappedObject()); }); };
    Drop("GrassMountain", 3, 2);
    const auto covered = coveredTiles();
    ASSERT_GT(covered, 1);
    Run(20);
    m_Finger.m_Position = OnScreen(Above(3, 2));
    const Ref<GridObject> mountain = TileAt(3, 2)->SnappedObject();
    mountain->OnTouchBegan(m_Finger);
    CarryTo(mountain, Above(5, 2));
    // Lifting frees the whole area at once, and hovering over other tiles doesn't take them yet.
    EXPECT_EQ(coveredTiles(), 0) << "it is in the hand";
    LetGo(mountain);
    // The same number as before: no tile was forgotten at the new place, and none of the old ones
    // still points to the mountain.
    EXPECT_EQ(coveredTiles(), covered);
    mountain->StartDeletionProcess(true, false);
    Run(2);
    EXPECT_EQ(coveredTiles(), 0);
}

TEST_F(PiecesTest, SmallThingsGrowUnderAPhonesFingerAndSwayWithIt)
{
    Drop("ShortGreenGrass", 2, 2);
    Drop("ShortGreenGrass", 3, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 2, 2);
    Run(30);
    // Two objects are watched, as the piece itself grows while the look below it leans.
    const Ref<SceneObject> look = tree->Owner()->GetBelow<MeshRenderer>()->Owner();
    const float size = tree->Owner()->Scale().x;
    const Vector3 upright = look->Up();
    m_Finger.m_Position = OnScreen(tree->Owner()->Position());
    tree->OnTouchBegan(m_Finger);
    float lean = 0;
    for (const float step : {0.2f, 0.4f, 0.6f, 0.8f, 1.0f})
    {
        CarryTo(tree, Above(2, 2) + Vector3{step, 0, 0});
        // The lean comes and goes with the movement, so the largest one on the way is kept and not
        // the last.
        lean = std::max(lean, Vector3::Angle(look->Up(), upright));
    }
    EXPECT_GT(lean, 3);
    EXPECT_GT(tree->Owner()->Scale().x, size * 1.5f);
    LetGo(tree);
    Run(30);
    // The size has to come back exactly. A rest that remained after each lift would make the tree
    // grow over time.
    EXPECT_EQ(tree->Owner()->Scale().x, size);
    EXPECT_LT(Vector3::Angle(look->Up(), upright), 0.1f);

    const Ref<GridObject> loop = Drop("StandardLoopVertical", 5, 2);
    Run(30);
    m_Finger.m_Position = OnScreen(Above(5, 2));
    loop->OnTouchBegan(m_Finger);
    CarryTo(loop, Above(5, 3));
    EXPECT_EQ(loop->Owner()->Scale().x, 1) << "it is large enough";
    LetGo(loop);
}

TEST_F(PiecesTest, APieceInTheHandSwaysWithItsGround)
{
    const Ref<GridObject> mountain = Drop("GrassMountain", 3, 2);
    Run(30);
    m_Finger.m_Position = OnScreen(Above(3, 2));
    mountain->OnTouchBegan(m_Finger);
    for (const float step : {0.8f, 1.0f, 1.2f, 1.4f})
        CarryTo(mountain, Above(3, 2) + Vector3{step, 0, 0});
    const std::vector<Ref<AutoLoader>> parts = mountain->Owner()->GetAllBelow<AutoLoader>();
    // The first part serves as the measure for the others. It must lean by more than 3 degrees,
    // since parts that all stand upright would agree without any sway.
    const Vector3 up = parts[0]->Owner()->Up();
    EXPECT_GT(Vector3::Angle(up, {0, 1, 0}), 3);
    for (const Ref<AutoLoader>& part : parts)
    {
        EXPECT_LT(Vector3::Angle(part->Owner()->Up(), up), 0.1f);
        // The product is how far a part lies above or below a plane that leans with the mountain
        // and goes through its position. Parts that tilt each on their own spot would form steps.
        EXPECT_NEAR(Vector3::Dot(part->Owner()->Position() - mountain->Owner()->Position(), up), 0, 0.001f) << "all in one plane";
    }
    LetGo(mountain);
}

TEST_F(PiecesTest, AnEngineThatIsPutDownStaysInOnePiece)
{
    Drop("StraightHorizontal", 3, 2);
    const Ref<GridObject> engine = TakeOutOfTray("SAFFRA_SWEET");
    const Ref<SceneObject> chassis = engine->Owner()->Child("Sway/Whole/Builder/Bottom/Chassis");
    // Local, so that carrying the whole engine doesn't count and just a shift within it does.
    const Vector3 place = chassis->LocalPosition();
    CarryTo(engine, Above(3, 2));
    EXPECT_LT(Vector3::Distance(chassis->LocalPosition(), place), 0.001f);
    // The finger is lifted by a direct call and the check follows before any further step, so a
    // chassis that drops for a single frame is noticed.
    engine->OnTouchEnded(m_Finger);
    EXPECT_LT(Vector3::Distance(chassis->LocalPosition(), place), 0.001f) << "it falls through the body";
    Run(2);
}

TEST_F(PiecesTest, AMountainTakesAGroundOnEachOfItsTiles)
{
    const Ref<GridObject> mountain = Drop("GrassMountain", 3, 2);
    const Ref<TerrainComponent> water = Load<GridObject>("Prefabs/GridObjects/Terrain/Water")->GetTerrainComponent();
    // The ground is taken from the prefab and not from a piece on the board. One call has to put
    // it on six tiles, columns 2 to 4 in rows 2 and 3.
    mountain->UpdateTerrain(water, false);
    for (const int column : {2, 3, 4})
        for (const int row : {2, 3})
            EXPECT_EQ(GroundAt(column, row), eTerrainType::WATER) << column << "/" << row;
}

TEST_F(PiecesTest, AToyInTheHandIsSavedWhereItStood)
{
    Drop("ShortGreenGrass", 2, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 2, 2);
    Run(30);
    const Vector3 place = tree->Owner()->Position();
    m_Finger.m_Position = OnScreen(place);
    tree->OnTouchBegan(m_Finger);
    CarryTo(tree, Above(5, 3));
    // Saved while the tree is above (5, 3), where nothing could carry it. The file has to contain
    // the place it was lifted from.
    Layout()->SaveGrid(false, true);
    OpenLayout("42");
    ASSERT_EQ(Layout()->FreeGridObjects().size(), 1u);
    EXPECT_EQ(Layout()->FreeGridObjects().front()->Owner()->Position(), place);
}

TEST_F(PiecesTest, AToyThatIsSavedWhileItTurnsStandsAsItWouldAfterwards)
{
    Drop("ShortGreenGrass", 2, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 2, 2);
    Run(30);
    const float before = tree->Owner()->Angles().y;
    Tap(tree);
    // The turn of 45 degrees must still be under way, or saving now would be no different from
    // saving later.
    ASSERT_LT(tree->Owner()->Angles().y, before + 44) << "it still turns";
    Layout()->SaveGrid(false, true);
    // The app has ended before the next time.
    OpenLayout("42");
    ASSERT_EQ(Layout()->FreeGridObjects().size(), 1u);
    // The new tree has no turn to finish, so the final angle must have been saved and not the one
    // it had at that moment.
    EXPECT_NEAR(Layout()->FreeGridObjects().front()->Owner()->Angles().y, before + 45, 0.01f);
}

TEST_F(PiecesTest, AFingertipPaintsTheGround)
{
    const Ref<GridPainter> painter = Instantiate(Load<GridPainter>("Prefabs/GridPainter/GridPainter"));
    painter->Initialize(Layout());
    Drop("StraightHorizontal", 3, 2);
    painter->StartPainting("Water", true);
    Run(2);
    // What is painted lies above the fingertip, to the left.
    const Vector2 offset = GridPainter::BrushOffset();
    Drag(OnScreen(Above(1, 2)) - offset, OnScreen(Above(5, 2)) - offset);
    for (int column = 1; column <= 5; ++column)
        EXPECT_EQ(GroundAt(column, 2), eTerrainType::WATER) << column;
    EXPECT_EQ(IdAt(3, 2), "StraightHorizontal");
    // On an empty tile the water is itself the piece, while below the track it is just the ground.
    // With the track that makes five snapped objects for five columns.
    EXPECT_EQ(IdAt(1, 2), "Water");
    EXPECT_EQ(Layout()->SnapGridObjects().size(), 5u) << "nothing below the finger";
    EXPECT_FALSE(painter->IsPainting());

    // However quick it is.
    m_Finger.m_Position = OnScreen(Above(1, 4)) - offset;
    painter->OnTouchBegan(m_Finger);
    // One single move across five tiles. The tiles in between are never reported, so the painter
    // has to fill them in from m_Delta, which must match the change of position.
    m_Finger.m_Delta = OnScreen(Above(6, 4)) - OnScreen(Above(1, 4));
    m_Finger.m_Position += m_Finger.m_Delta;
    painter->OnTouchMoved(m_Finger);
    painter->OnTouchEnded(m_Finger);
    for (int column = 1; column <= 6; ++column)
        EXPECT_EQ(IdAt(column, 4), "Water") << column;

    // Along the left edge nothing of the board lies there.
    const auto besideIt = [&](int row) { return OnScreen(Above(0, row) - Vector3{0.3f, 0, 0}) - Vector2{0, offset.y}; };
    Drag(besideIt(3), besideIt(0));
    for (int row = 0; row <= 3; ++row)
        EXPECT_EQ(IdAt(0, row), "Water") << row;

    // What stands there goes on standing on the ground, high or low.
    painter->StopPainting();
    const Ref<GridObject> tree = Drop("RoundTree", 2, 4);
    const float onWater = tree->Owner()->Position().y;
    painter->StartPainting("WhiteSnow", true);
    Drag(OnScreen(Above(1, 4)) - offset, OnScreen(Above(3, 4)) - offset);
    Run(20);
    painter->StopPainting();
    // A second tree on the fresh snow shows the right height. The first one was there before and
    // must have been raised from the water to the same level.
    const Ref<GridObject> other = Drop("RoundTree", 2, 4);
    EXPECT_GT(other->Owner()->Position().y, onWater + 0.01f);
    EXPECT_NEAR(tree->Owner()->Position().y, other->Owner()->Position().y, 0.001f);

    // An unknown ground is reported once and leaves the painter off, so that fingers are not
    // swallowed by a brush without paint.
    painter->StartPainting("Nonsense", true);
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_FALSE(painter->IsPainterActive());
    painter->StopPainting();
}

TEST_F(PiecesTest, WhatWasBuiltIsThereAgain)
{
    Drop("ShortGreenGrass", 0, 0);
    Drop("GrassMountain", 4, 2);
    Drop("WhiteSnow", 7, 1);
    Drop("BottomRightTurn", 7, 1);
    Drop("StraightHorizontal", 1, 1);
    // The stunt turns to fit the track it is dropped on. Its direction is noted, as this turn has
    // to be saved, too.
    const Vector3 stuntLooks = Drop("EngineWashVertical", 1, 1)->Owner()->Forward();
    const Ref<GridObject> pine = Drop("PineTree", Above(0, 0) + Vector3{0.1f, 0, 0.2f});
    Run(20);
    // Turns the pine, so that its angle is something that loading can't get right by chance.
    Tap(pine);
    Run(20);
    const Vector3 tree = pine->Owner()->Position(), treeLooks = pine->Owner()->Forward();
    Layout()->SaveGrid(false, true);
    // Lists the id on every tile in the order of the grid, empty where nothing stands. The
    // mountain appears on each of its tiles, so a wrong area would show. Layout is asked at each
    // call, so the second one sees the reopened board.
    const auto show = []
    {
        std::vector<std::string> ids;
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            ids.push_back(tile->SnappedObject() ? tile->SnappedObject()->ObjectID() : "");
        return ids;
    };
    const std::vector<std::string> before = show();

    OpenLayout("42");
    EXPECT_EQ(show(), before);
    EXPECT_EQ(GroundAt(7, 1), eTerrainType::WHITE_SNOW);
    ASSERT_EQ(Layout()->FreeGridObjects().size(), 1u);
    EXPECT_EQ(Layout()->FreeGridObjects().front()->Owner()->Position(), tree);
    // Both directions have length 1, so 0.999 allows them to differ by less than 3 degrees.
    EXPECT_GT(Vector3::Dot(Layout()->FreeGridObjects().front()->Owner()->Forward(), treeLooks), 0.999f);
    EXPECT_LT(std::abs(treeLooks.x), 0.8f) << "it was turned";
    EXPECT_GT(Vector3::Dot(TileAt(1, 1)->SnappedObject()->Owner()->Forward(), stuntLooks), 0.999f);
    EXPECT_GT(std::abs(stuntLooks.x), 0.9f) << "along the track";
}
}
