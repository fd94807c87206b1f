/*
 * Builds on boards where ghosts show what belongs on each tile, and checks what is taken, what is
 * refused and what stays visible of a ghost. A dropped piece replaces the look of its ghost, while
 * the ground is a matter of its own: the ghost's stays visible until the right terrain is dropped
 * or painted, and only then does the piece show its own. Refused pieces are destroyed after a
 * while, so tests let steps pass and then look whether their Ref has become empty.
 */
#include "core/extensions/EnumExtensions.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/track/TrackPieceComponent.h"
#include "tests/support/BoardTest.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
// The first blueprint of the countryside, on a board of 8 × 5.
class BlueprintPiecesTest : public BoardTest
{
protected:
    // Tests that need the third blueprint open it over this one.
    BlueprintPiecesTest() { OpenLayout("COUNTRYSIDE_Blueprint1"); }
    // Asks neither for the ghost nor for its track, so it is only for tiles whose ghost is a piece
    // of track, such as 2, 1 and 3, 1 here.
    Ref<TrackPieceComponent> GhostTrackAt(int column, int row)
    {
        return TileAt(column, row)->GhostObject()->GetGridComponent<TrackPieceComponent>();
    }
};

TEST_F(BlueprintPiecesTest, ATileTakesWhatItsGhostShows)
{
    ASSERT_TRUE(Layout()->IsBlueprint());
    const Ref<GridObject> track = Drop("StraightHorizontal", 2, 1);
    EXPECT_EQ(TileAt(2, 1)->SnappedObject(), track);
    // Only the look of the ghost's track is switched off. The ghost itself stays on the tile,
    // since its ground is still needed.
    EXPECT_FALSE(GhostTrackAt(2, 1)->GetTrackPiece()->Owner()->IsActive());
    // It stands on the ground of the ghost until that is painted.
    EXPECT_FALSE(track->GetTerrainComponent()->Owner()->IsActive());
    EXPECT_TRUE(TileAt(2, 1)->GhostObject()->GetTerrainComponent()->Owner()->IsActive());

    // The ghost here wants another piece. The tile stays empty, the dropped one is gone within 60
    // steps, and the ghost goes on showing its track.
    const Ref<GridObject> wrong = Drop("StraightVertical", 3, 1);
    Run(60);
    EXPECT_FALSE(wrong);
    EXPECT_EQ(IdAt(3, 1), "None");
    EXPECT_TRUE(GhostTrackAt(3, 1)->GetTrackPiece()->Owner()->IsActive());
    // Nothing that is gone is counted.
    EXPECT_EQ(Layout()->SnapGridObjects(), (std::vector<Ref<GridObject>>{track}));

    // Ground that the ghost doesn't ask for is refused, that which it asks for comes to lie below the track.
    const Ref<GridObject> lava = Drop("Lava", 2, 1);
    Run(60);
    EXPECT_FALSE(lava);
    EXPECT_TRUE(track);
    // Terrain doesn't take the place of the track as the snapped object. It switches on the
    // track's own ground, which then reports the new type.
    Drop("ShortGreenGrass", 2, 1);
    EXPECT_EQ(TileAt(2, 1)->SnappedObject(), track);
    EXPECT_TRUE(track->GetTerrainComponent()->Owner()->IsActive());
    EXPECT_EQ(GroundAt(2, 1), eTerrainType::SHORT_GREEN_GRASS);

    // What has found its place stays there.
    Drag(Above(2, 1), Above(5, 4));
    EXPECT_EQ(TileAt(2, 1)->SnappedObject(), track);
}

TEST_F(BlueprintPiecesTest, AFingerRightBesideAnEngineTakesThatSinceTheTrackStays)
{
    Drop("StraightHorizontal", 2, 1);
    const Ref<GridObject> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 1))->GetGridObject();
    Run(5);
    // The finger lies 0.15 beside the middle of the tile, where it would meet the track as well.
    // The engine is asked directly whether it takes the touch.
    m_Finger.m_Position = OnScreen(Above(2, 1) - Vector3{0, 0, 0.15f});
    EXPECT_TRUE(engine->OnTouchBegan(m_Finger));
    // Ends the touch that was begun, so that the engine isn't left held.
    engine->OnTouchEnded(m_Finger);
}

// With the shape of a tablet's screen, or of a long phone's.
class GhostAimTest : public BlueprintPiecesTest, public testing::WithParamInterface<float>
{
protected:
    // The base has opened its layout by now, still in the old shape, so the test opens one again
    // after this.
    GhostAimTest() { Screen::SetShape(GetParam()); }
    ~GhostAimTest() override { Screen::SetShape(1280.0f / 720); }
};

// Seen from aside, a high one stands before other tiles, and those in the last row before none.
TEST_P(GhostAimTest, WhatAFingerLetsGoOnItsGhostGoesThere)
{
    // A share of the height of each ghost's look, at which the finger lets go: for a foot at 0 and
    // a top at 2, the share 0.5 aims 1 above the ground.
    for (const float height : {0.0f, 0.5f, 0.9f})
    {
        OpenLayout("COUNTRYSIDE_Blueprint3");
        // A ghost that covers several tiles is met once on each of them. The set keeps it from
        // being built more than once.
        std::set<Ref<GridObject>> ghosts;
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject())
            {
                // The ground comes first and tile by tile, each with the terrain that the ghost
                // wants just there. Ghosts that are nothing but terrain are done with this and
                // don't enter the set.
                Drop(EnumToAssetName(NameOf(ghost->GetTerrainOn(*tile)->TerrainType())), tile->Owner()->Position());
                if (ghost->GridObjectType() != eGridObjectType::TERRAIN)
                    ghosts.insert(ghost);
            }
        // Free toys belong to no tile, so the loop over the tiles can't find them.
        for (const Ref<GridObject>& toy : Layout()->FreeGridObjects())
            ghosts.insert(toy);
        for (const Ref<GridObject>& ghost : ghosts)
        {
            // Id and place are read before the drop, because the ghost may be gone after it.
            const std::string id = ghost->ObjectID();
            const Vector3 place = ghost->Owner()->Position();
            const float top = ghost->Owner()->Child("Look")->GetBelow<MeshRenderer>()->WorldBounds().m_Max.y;
            const Ref<GridObject> piece = Drop(id, place + Vector3{0, (top - place.y) * height, 0});
            // Two good ends are possible. A ghost that doesn't snap to the grid and still exists
            // must have become real itself; in any other case the new piece must stand exactly
            // where the ghost stood.
            if (ghost && !ghost->IsSnappingToGrid())
                EXPECT_FALSE(ghost->IsInGhostState()) << id << " at " << height;
            else
                EXPECT_TRUE(piece && piece->Owner()->Position() == place) << id << " at " << height;
        }
    }
}

// About 1.33 and 2.17 times as wide as high.
INSTANTIATE_TEST_SUITE_P(Screens, GhostAimTest, testing::Values(4.0f / 3, 19.5f / 9));

TEST_F(BlueprintPiecesTest, WhatWasBegunGoesOn)
{
    Drop("StraightHorizontal", 2, 1);
    // Saved before the same blueprint is opened again. The unpainted ground must come back as
    // unfinished as it was, not only the track.
    Layout()->SaveGrid(false, true);
    OpenLayout("COUNTRYSIDE_Blueprint1");
    EXPECT_EQ(IdAt(2, 1), "StraightHorizontal");
    EXPECT_FALSE(TileAt(2, 1)->SnappedObject()->GetTerrainComponent()->Owner()->IsActive());
    // Of the ghost only the ground is left, which is still to be painted.
    EXPECT_TRUE(TileAt(2, 1)->GhostObject()->GetTerrainComponent()->Owner()->IsActive());
    EXPECT_FALSE(GhostTrackAt(2, 1)->GetAutoLoader()->Owner()->IsActive());
}

TEST_F(BlueprintPiecesTest, TheGroundBelowAMountainIsPaintedTileByTile)
{
    OpenLayout("COUNTRYSIDE_Blueprint3");
    constexpr int COLUMN = 5, ROW = 3;
    const Ref<GridObject> ghost = TileAt(COLUMN, ROW)->GhostObject();
    const auto wanted = Cast<MultiTerrainComponent>(ghost->GetTerrainComponent());
    // The cast comes out empty for a ghost with a single ground, and the rest of the test needs
    // one with several.
    ASSERT_TRUE(wanted);
    const auto mountain = Cast<MultiGridObject>(Drop("GrassMountain", COLUMN, ROW));
    ASSERT_TRUE(mountain);
    // One part of the ground for every tile below, so that the tiles can be painted and compared
    // one by one.
    ASSERT_EQ(mountain->AssociatedTiles().size(), wanted->Terrains().size());

    const Ref<GridPainter> painter = Instantiate(Load<GridPainter>("Prefabs/GridPainter/GridPainter"));
    painter->Initialize(Layout());
    // Each ground is brushed over all the tiles, also those that want the other one. These must
    // refuse it, as the types are compared with the ghost's at the end.
    for (const char* const ground : {"ShortGreenGrass", "LongDarkGrass"})
    {
        // Still true before the second ground, which shows that the first alone doesn't finish the
        // mountain.
        EXPECT_TRUE(std::ranges::any_of(wanted->Terrains(), [](const auto& part) { return part->TerrainVisualAnchor()->IsActive(); }));
        painter->StartPainting(ground, true);
        Run(2);
        for (const Ref<Tile>& tile : mountain->AssociatedTiles())
        {
            // The brush paints at an offset from the finger, so the finger is put back by as much.
            // Were the offset 0, 80, a tile at 600, 300 would need the finger at 600, 220.
            m_Finger.m_Position = OnScreen(tile->Owner()->Position()) - GridPainter::BrushOffset();
            painter->OnTouchBegan(m_Finger);
            painter->OnTouchEnded(m_Finger);
        }
    }
    for (const Ref<Tile>& tile : mountain->AssociatedTiles())
    {
        EXPECT_EQ(mountain->GetTerrainOn(*tile)->TerrainType(), ghost->GetTerrainOn(*tile)->TerrainType());
        EXPECT_TRUE(mountain->GetTerrainOn(*tile)->Owner()->IsActive());
        EXPECT_FALSE(ghost->GetTerrainOn(*tile)->TerrainVisualAnchor()->IsActive());
    }
    painter->StopPainting();
}

TEST_F(BlueprintPiecesTest, WhenTheHandHasGoneWhatTheChildPaintedIsStillPainted)
{
    OpenLayout("COUNTRYSIDE_Blueprint3");
    const Ref<GridObject> mountain = TileAt(5, 3)->GhostObject();
    std::vector<Ref<Tile>> tiles;
    for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
        if (tile->GhostObject() == mountain && mountain->GetTerrainOn(*tile)->TerrainType() == eTerrainType::SHORT_GREEN_GRASS)
            tiles.push_back(tile);
    // One tile for the child's stroke and another for the hand's.
    ASSERT_GT(tiles.size(), 1u);
    const auto isWanted = [&](int i) { return mountain->GetTerrainOn(*tiles[std::size_t(i)])->TerrainVisualAnchor()->IsActive(); };

    const Ref<GridPainter> painter = Instantiate(Load<GridPainter>("Prefabs/GridPainter/GridPainter"));
    painter->Initialize(Layout());
    painter->StartPainting("ShortGreenGrass", true);
    Run(2);
    m_Finger.m_Position = OnScreen(tiles[0]->Owner()->Position()) - GridPainter::BrushOffset();
    painter->OnTouchBegan(m_Finger);
    painter->OnTouchEnded(m_Finger);
    // Without the brush offset, unlike the child's touch above: the hint is given the place of the
    // tile itself.
    m_Finger.m_Position = OnScreen(tiles[1]->Owner()->Position());
    painter->OnHintTouchStarted(m_Finger);
    // While the hand shows how, its tile looks painted. When it has gone this is taken back, but
    // the tile that the child painted stays done.
    EXPECT_FALSE(isWanted(1));
    painter->OnHintTouchEnded(m_Finger);
    EXPECT_FALSE(isWanted(0));
    EXPECT_TRUE(isWanted(1));
    painter->StopPainting();
}
}
