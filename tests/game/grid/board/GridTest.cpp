/*
 * Checks how a board numbers its tiles, how a world position leads back to a tile, which template
 * a tile gets, and when a board takes touches. Tests that need a whole board call MakeGrid, which
 * keeps the handler in m_Handler and returns the grid; those for regions, borders and lines build
 * just the small objects they ask. Tile numbers start at 1 and run along x first, then z, so the
 * tile at whole coordinates x and z has the number z * width + x + 1.
 */
#include "game/grid/board/Grid.h"

#include "game/grid/board/GridHandler.h"
#include "game/grid/board/GridMeshChanger.h"
#include "tests/support/TouchTest.h"

namespace game
{
class GridTest : public TouchTest
{
protected:
    // The size must be set before GenerateGrid, which makes the tiles from it. Setup follows once
    // the grid is there, and it also makes the handler take touches, as the test with
    // DeactivateGridHandler shows.
    Ref<Grid> MakeGrid(GridSize size)
    {
        m_Handler = Instantiate(Load<GridHandler>("Grid/Board"));
        const Ref<Grid> grid = m_Handler->GetGrid();
        grid->SetGridSizeParameters(size);
        grid->GenerateGrid(false);
        m_Handler->Setup();
        return grid;
    }
    Ref<GridHandler> m_Handler;
};

TEST_F(GridTest, TilesAreNumberedRowByRow)
{
    const Ref<Grid> grid = MakeGrid({20, 12});
    ASSERT_EQ(grid->TileList().size(), 240u);
    // With a width of 20, 44 - 1 = 2 * 20 + 3, so this tile lies at x 3, z 2.
    const Ref<Tile> tile = grid->GetTileFromIndex(44);
    EXPECT_EQ(tile->TileIndex(), 44);
    EXPECT_EQ(tile->Owner()->Position(), (Vector3{3, 0, 2}));
    // Numbers run from 1 to 240, so these are the nearest wrong ones on either side. Each gives an
    // empty Ref and one logged line.
    for (const int wrong : {0, 241})
        EXPECT_FALSE(grid->GetTileFromIndex(wrong));
    EXPECT_EQ(TakeLogged(), (std::vector<std::string>{"Looking for wrong index: 0", "Looking for wrong index: 241"}));
    EXPECT_EQ(grid->GridMiddlePoint(), (Vector3{9.5f, 0, 6}));

    const auto around = [&](int index)
    {
        std::vector<int> tiles;
        for (const Ref<Tile>& near : grid->GetProximityTiles(index, 1))
            tiles.push_back(near->TileIndex());
        return tiles;
    };
    // Tile 40 ends its row (x 19, z 1), so 41, which begins the next row, must not count as near.
    // The result holds the tile itself and goes from the highest row down.
    EXPECT_EQ(around(40), (std::vector{59, 60, 39, 40, 19, 20})) << "never over the edge into another row";
    EXPECT_EQ(around(1), (std::vector{21, 22, 1, 2}));
}

TEST_F(GridTest, APlaceBelongsToItsTile)
{
    MakeGrid({20, 12});
    // A tile reaches half a unit to each side of its centre, and a place halfway between two tiles
    // goes to the lower number: x 3.5 is still 44, x 3.51 is 45. At z 2.6 the next row begins, 44
    // + 20 = 64. Outside the board the answer is -1.
    const std::tuple<Vector3, int> CASES[] = {
        {{3.4f, 0, 2.4f}, 44},
        {{3.5f, 0, 2.5f}, 44},
        {{3.51f, 0, 2.5f}, 45},
        {{3.4f, 0, 2.6f}, 64},
        // The edges of the board are part of it, at any height.
        {{-0.5f, 9, -0.5f}, 1},
        {{-0.5f, 0, 1}, 21},
        {{19.5f, 0, 11.5f}, 240},
        {{19.6f, 0, 3}, -1},
        {{3, 0, -0.6f}, -1},
    };
    for (const auto& [place, index] : CASES)
        EXPECT_EQ(m_Handler->GetTileIndexFromWorldPosition(place), index) << place.x << " " << place.z;
}

TEST_F(GridTest, ATurnedBoardKnowsItsTiles)
{
    const Ref<Grid> grid = MakeGrid({9, 6});
    grid->Owner()->SetPosition({100, 5, 0});
    grid->Owner()->SetAngles({0, 90, 0});
    // An offset of 0.3 on both axes stays below half a tile after a quarter turn too, so each
    // place must lead back to its own tile.
    for (const Ref<Tile>& tile : grid->TileList())
        EXPECT_EQ(m_Handler->PositionToIndex(tile->Owner()->Position() + Vector3{0.3f, 0, -0.3f}), tile->TileIndex());
}

TEST_F(GridTest, BesideATurnedBoardThereIsNoTile)
{
    MakeGrid({9, 6});
    m_Handler->Owner()->SetAngles({0, 45, 0});
    // Places are written in the board's own space, where the edge is easy to see: with 9 tiles it
    // lies at x 8.5. So 8.4 is still on the tile at x 8, and 3 * 9 + 8 + 1 = 36.
    const auto indexAt = [&](Vector3 place) { return m_Handler->GetTileIndexFromWorldPosition(m_Handler->Owner()->ToWorld(place)); };
    EXPECT_EQ(indexAt({8.4f, 0, 3}), 36);
    EXPECT_EQ(indexAt({8.6f, 0, 3}), -1);
    EXPECT_EQ(indexAt({4, 0, -0.6f}), -1);
}

TEST_F(GridTest, OnlyTheUpperSideOfTheBoardIsHeightSensitive)
{
    MakeGrid({9, 6});
    EXPECT_TRUE(m_Handler->IsPointWithinGridBound({3, 0.05f, 3}, false));
    EXPECT_FALSE(m_Handler->IsPointWithinGridBound({3, 0.5f, 3}, false));
    EXPECT_TRUE(m_Handler->IsPointWithinGridBound({3, 0.5f, 3}, true));
}

TEST_F(GridTest, FingersTouchTheBoardWhereItIsPaintedSo)
{
    GridRegion region;
    region.m_RegionID = "Meadow";
    region.m_RegionColor = {255, 0, 0};
    region.m_RegionColorEditable = {0, 255, 0};
    const GridRegions regions{{}, {region}};
    // A region can be found by its editable colour, and an unknown colour gives null. IsEditable
    // says yes to the editable colour but no to the plain one.
    EXPECT_EQ(regions.GetRegionForColor({0, 255, 0})->m_RegionID, "Meadow");
    EXPECT_FALSE(regions.GetRegionForColor({0, 0, 1}));
    EXPECT_TRUE(regions.m_GridRegions[0].IsEditable({0, 255, 0}));
    EXPECT_FALSE(regions.m_GridRegions[0].IsEditable({255, 0, 0}));
}

TEST_F(GridTest, FingersPassThroughABoardThatIsNotActive)
{
    MakeGrid({9, 6});
    m_Handler->DeactivateGridHandler();
    EXPECT_FALSE(m_Handler->OnTouchBegan({}));
    m_Handler->Setup();
    EXPECT_TRUE(m_Handler->OnTouchBegan({}));
}

TEST_F(GridTest, BordersLookOutwards)
{
    GridTileConfiguration tiles;
    const Ref<Tile> inner = Make<Tile>("Inner"), side = Make<Tile>("Side"), corner = Make<Tile>("Corner"), own = Make<Tile>("Own");
    tiles.m_ReferenceTile = inner;
    tiles.m_BorderTile = side;
    tiles.m_CornerTile = corner;
    tiles.m_Borders = {eGridDirection::NORTH, eGridDirection::SOUTH};
    GridRegion region;
    region.m_RegionTile.m_DefaultTile = own;

    using enum eGridDirection;
    // WEST is not in m_Borders, so it gets the inner tile. An edge case takes a quarter turn off
    // the angle of its side: SOUTH goes from 0 to -90, NORTH from 180 to 90. A region's own tile
    // replaces even the corner tile, but the turn of the side stays.
    const struct
    {
        eGridDirection m_Direction;
        bool m_IsCorner, m_IsEdgeCase, m_IsInRegion;
        Ref<Tile> m_Tile;
        float m_Angle;
    } CASES[] = {{INLAND, false, false, false, inner, 0}, {WEST, false, false, false, inner, 0},   {NORTH, false, false, false, side, 180},
                 {SOUTH, true, false, false, corner, 0},  {SOUTH, true, true, false, corner, -90}, {NORTH, true, true, false, corner, 90},
                 {INLAND, false, false, true, own, 0},    {NORTH, true, false, true, own, 180}};
    for (const auto& one : CASES)
    {
        const TileInfo info =
            tiles.GetTileTemplateForDirection(one.m_Direction, one.m_IsCorner, one.m_IsEdgeCase, one.m_IsInRegion ? &region : nullptr);
        EXPECT_EQ(info.m_Template, one.m_Tile) << NameOf(one.m_Direction);
        EXPECT_EQ(info.m_Rotation.y, one.m_Angle) << NameOf(one.m_Direction);
    }
}

TEST_F(GridTest, TheLinesComeAndGo)
{
    const Ref<MeshRenderer> surface = Make<MeshRenderer>("Surface");
    const Held<Mesh> mesh = Mesh::Make({{.m_Uv = {0, 0}, .m_Uv2 = {0.5f, 0}}});
    surface->SetSharedMesh(mesh);
    const Ref<GridMeshChanger> changer = Make<GridMeshChanger>("Changer");
    changer->Initialized(surface);
    const auto shown = [&] { return surface->SharedMesh()->Vertices()[0].m_Uv.x; };
    // Repeated values check that asking twice for the same state doesn't flip it.
    for (const bool hasLines : {false, false, true, true, false})
    {
        changer->SetShowWhiteLines(hasLines);
        EXPECT_EQ(shown(), hasLines ? 0 : 0.5f);
    }
    EXPECT_EQ(mesh->Vertices()[0].m_Uv.x, 0) << "other boards keep theirs";
}
}
