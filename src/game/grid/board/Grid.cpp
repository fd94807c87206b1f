/*
 * Builds a rectangle of tiles from a size, tile templates and an optional colour map, and finds
 * tiles by number. GenerateGrid makes them row by row, and the lookups compute positions in
 * m_Tiles from that order. Initialize instead gathers the tiles already below the container, and
 * it alone works out the total width and depth.
 */
#include "game/grid/board/Grid.h"

namespace game
{
ENGINE_FIELDS(Grid, m_GridID, m_Size, m_TileConfiguration, m_TileContainer, m_GridRegionsData, m_GridTexture)

void Grid::Initialize()
{
    m_TileContainer = Owner()->Child(TILE_CONTAINER_ID);
    if (!m_TileContainer)
        m_TileContainer = World::Current().Create(TILE_CONTAINER_ID, Owner());
    // Lookups go by position in this list, so the container has to yield the tiles in the order of
    // their numbers.
    m_Tiles = m_TileContainer->GetAllBelow<Tile>();
    // Without a reference tile the size stays as it was, and the totals below use that.
    if (const Ref<Tile> tile = m_TileConfiguration.m_ReferenceTile)
        m_ReferenceTileSize = tile->TileRenderer()->WorldBounds().Size();
    m_GridWidth = m_ReferenceTileSize.x * float(m_Size.GridWidth());
    m_GridDepth = m_ReferenceTileSize.z * float(m_Size.GridDepth());
    // What is done to the surface of one layout doesn't show on others.
    if (!std::exchange(m_IsInit, true) && m_GridTexture)
        m_GridTexture->OwnMaterial();
}

void Grid::GenerateGrid(bool unloadUnusedAssets)
{
    // Comes first because the map may change m_Size, which the loops below run over.
    ReadRegionColours();
    // The old tiles go even when there is no reference tile, which leaves an empty grid.
    ClearGrid(unloadUnusedAssets);
    if (!m_TileConfiguration.m_ReferenceTile)
        return LogError("Grid Error : you need a reference Tile with a TileRenderer to generate the grid");
    m_ReferenceTileSize = m_TileConfiguration.m_ReferenceTile->TileRenderer()->WorldBounds().Size();
    for (int row = 0; row < m_Size.GridDepth(); ++row)
        for (int column = 0; column < m_Size.GridWidth(); ++column)
            m_Tiles.push_back(MakeTile(column, row, m_Tiles.size() % 2 == 1));
}

void Grid::ReadRegionColours()
{
    // Without a map the list stays empty, and MakeTile then gives no tile a region.
    m_RegionColors.clear();
    const Ref<Texture> map = m_GridRegionsData.m_TileMap;
    if (!map)
        return;
    if (map->Width() * map->Height() != m_Size.GridWidth() * m_Size.GridDepth())
    {
        LogError("TileMap size incompatible with Grid size, resizing grid Accordingly");
        // MakeTile reads one colour per tile, so the map decides: an 8 by 8 grid with a 10 by 6
        // map becomes 10 by 6.
        m_Size = {map->Width(), map->Height()};
    }
    m_RegionColors = map->Pixels();
}

Ref<Tile> Grid::MakeTile(int column, int row, bool isAlternate)
{
    const int lastColumn = m_Size.GridWidth() - 1, lastRow = m_Size.GridDepth() - 1;
    // Rows are tested before columns, so a corner counts as SOUTH or NORTH, never as WEST or EAST.
    const eGridDirection direction = row == 0               ? eGridDirection::SOUTH
                                     : row == lastRow       ? eGridDirection::NORTH
                                     : column == 0          ? eGridDirection::WEST
                                     : column == lastColumn ? eGridDirection::EAST
                                                            : eGridDirection::INLAND;
    const bool isCorner = (row == 0 || row == lastRow) && (column == 0 || column == lastColumn);
    // Two opposite corners: in a grid of 5 by 4, column 0 of row 3 and column 4 of row 0.
    const bool isEdgeCase = (column == 0 && row == lastRow) || (column == lastColumn && row == 0);
    // Counts from 0, while tile numbers count from 1: in a grid 5 wide, column 2 of row 1 is place
    // 7 and tile 8.
    const int place = column + row * m_Size.GridWidth();
    const GridRegion* const region = m_RegionColors.empty() ? nullptr : m_GridRegionsData.GetRegionForColor(m_RegionColors[place]);

    const TileInfo info = m_TileConfiguration.GetTileTemplateForDirection(direction, isCorner, isEdgeCase, region);
    const Ref<Tile> tile = Instantiate(info.m_Template, m_TileContainer);
    tile->Owner()->SetLocalAngles(info.m_Rotation);
    tile->Owner()->SetLocalPosition({m_ReferenceTileSize.x * float(column), 0, m_ReferenceTileSize.z * float(row)});
    tile->SetTileIndex(place + 1);
    tile->UpdateTileVisual(isAlternate);
    if (region)
        tile->SetTileRegion(region->m_RegionID);
    // A tile without a region is never editable, so without a colour map none is.
    tile->SetIsEditable(region && region->IsEditable(m_RegionColors[place]));
    return tile;
}

Vector3 Grid::GridMiddlePoint() const
{
    const float width = float(m_Size.GridWidth()), depth = float(m_Size.GridDepth());
    const Vector3 place = Owner()->Position(), tile = m_ReferenceTileSize;
    return {std::abs(tile.x * (width + 1) / 2 + place.x - width), std::abs(place.y), std::abs(tile.z * depth / 2 + place.z - depth)};
}

void Grid::ClearGrid(bool unloadUnusedAssets)
{
    // At once: whoever gathers the tiles next must not find old ones.
    for (const Ref<Tile>& tile : std::exchange(m_Tiles, {}))
        if (tile)
            DestroyNow(tile->Owner());
    if (unloadUnusedAssets)
        ReleaseUnused();
}

Ref<Tile> Grid::GetTileFromIndex(int index) const
{
    if (index >= 1 && index <= int(m_Tiles.size()))
        return m_Tiles[index - 1];
    LogError("Looking for wrong index: " + std::to_string(index));
    return {};
}

std::vector<Ref<Tile>> Grid::GetProximityTiles(int index, int radius) const
{
    // Undoes the numbering of MakeTile: tile 8 in a grid 5 wide is 7 % 5 = column 2 and 7 / 5 =
    // row 1. The index must be that of an existing tile.
    const int column = (index - 1) % m_Size.m_GridWidth, row = (index - 1) / m_Size.m_GridWidth;
    std::vector<Ref<Tile>> tiles;
    // The limits cut the square off at the edges, and the tile itself is included. In a grid of 5
    // by 4, radius 1 around tile 8 gives nine tiles, but around tile 1 only 6, 7, 1 and 2, in that
    // order.
    for (int z = std::min(row + radius, m_Size.m_GridDepth - 1); z >= std::max(row - radius, 0); --z)
        for (int x = std::max(column - radius, 0); x <= std::min(column + radius, m_Size.m_GridWidth - 1); ++x)
            tiles.push_back(m_Tiles[std::size_t(x + z * m_Size.m_GridWidth)]);
    return tiles;
}
}
