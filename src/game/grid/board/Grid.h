#pragma once

#include "game/grid/board/GridTileConfiguration.h"

namespace game
{
// The board: rows of square tiles on the ground. Each new layout has its own size.
class Grid : public Component
{
    ENGINE_CLASS(Grid, Component)

public:
    static constexpr const char* TILE_CONTAINER_ID = "TileContainer";

    // To be called before the first use, and after each change of the tiles.
    void Initialize();
    // New tiles in place of the old ones.
    void GenerateGrid(bool unloadUnusedAssets);
    void ClearGrid(bool unloadUnusedAssets);

    // In the order of their numbers.
    const std::vector<Ref<Tile>>& TileList() const { return m_Tiles; }
    // From 1 on. None, and an error, for any other number.
    Ref<Tile> GetTileFromIndex(int index) const;
    // For rules that look around a tile: those at most so many columns and rows away, from the furthest row to the nearest.
    std::vector<Ref<Tile>> GetProximityTiles(int index, int radius) const;

    const GridSize& GridSizeParameters() const { return m_Size; }
    void SetGridSizeParameters(GridSize size) { m_Size = size; }
    // Of all tiles together, and of one.
    float GridWidth() const { return m_GridWidth; }
    float GridDepth() const { return m_GridDepth; }
    Vector3 ReferenceTileSize() const { return m_ReferenceTileSize; }
    // What cameras look at: half a tile behind the middle.
    Vector3 GridMiddlePoint() const;
    // The surface with its lines.
    Ref<Renderer> GridVisual() const { return m_GridTexture; }

private:
    void ReadRegionColours();
    Ref<Tile> MakeTile(int column, int row, bool isAlternate);

    std::string m_GridID;
    GridSize m_Size;
    GridTileConfiguration m_TileConfiguration;
    Ref<SceneObject> m_TileContainer;
    GridRegions m_GridRegionsData;
    Ref<Renderer> m_GridTexture;

    std::vector<Ref<Tile>> m_Tiles;
    Vector3 m_ReferenceTileSize;
    float m_GridWidth = 0, m_GridDepth = 0;
    bool m_IsInit = false;
    std::vector<Colour32> m_RegionColors;
};
}
