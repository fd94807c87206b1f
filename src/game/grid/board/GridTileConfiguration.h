#pragma once

#include "engine/render/Texture.h"
#include "game/grid/board/Tile.h"

// What a board is laid out with. All of it is set in templates.

namespace game
{
// On which side of the board a tile lies.
enum class eGridDirection
{
    NORTH,
    SOUTH,
    EAST,
    WEST,
    INLAND,
};

// In tiles.
struct GridSize
{
    int m_GridWidth = 20;
    int m_GridDepth = 12;

    int GridWidth() const { return m_GridWidth; }
    int GridDepth() const { return m_GridDepth; }
    // Those of wider screens have a column and a row less. A layout keeps its size on all screens.
    bool IsForTablet() const { return m_GridWidth > 8; }
    ENGINE_RECORD(m_GridWidth, m_GridDepth)
};

// The tiles of a region. Where it has none, the board's own serve.
struct ReferenceTile
{
    Ref<Tile> m_DefaultTile, m_CornerTile, m_BorderTile;
    ENGINE_RECORD(m_DefaultTile, m_CornerTile, m_BorderTile)
};

// An area of the board, painted in its colours in a small picture. Fingers can touch the board where it has one of the last two.
struct GridRegion
{
    std::string m_RegionID = "Default";
    Colour32 m_RegionColor, m_RegionColorEditable, m_RegionColorEditableInteractive;
    ReferenceTile m_RegionTile;

    bool IsEditable(Colour32 colour) const { return colour == m_RegionColorEditable || colour == m_RegionColorEditableInteractive; }
    ENGINE_RECORD(m_RegionID, m_RegionColor, m_RegionColorEditable, m_RegionColorEditableInteractive, m_RegionTile)
};

struct GridRegions
{
    // A pixel for each tile. Without a picture there are no regions.
    Ref<Texture> m_TileMap;
    std::vector<GridRegion> m_GridRegions;

    // The first that is painted in this colour.
    const GridRegion* GetRegionForColor(Colour32 colour) const;
    ENGINE_RECORD(m_TileMap, m_GridRegions)
};

// The template of one tile, and how it is turned.
struct TileInfo
{
    Ref<Tile> m_Template;
    Vector3 m_Rotation;
};

struct GridTileConfiguration
{
    // As large as every tile of the board.
    Ref<Tile> m_ReferenceTile;
    Ref<Tile> m_CornerTile, m_BorderTile;
    // The sides that have a border.
    std::vector<eGridDirection> m_Borders;

    // `isEdgeCase`: a corner that is turned a further quarter.
    TileInfo GetTileTemplateForDirection(eGridDirection direction, bool isCorner, bool isEdgeCase, const GridRegion* region) const;
    bool IsTileBorder(eGridDirection direction) const;
    ENGINE_RECORD(m_ReferenceTile, m_CornerTile, m_BorderTile, m_Borders)
};
}
