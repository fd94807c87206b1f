#pragma once

#include "engine/base/Bounds.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
class MultiTerrainComponent;

// Something larger than one tile, such as a mountain. It stands on its main tile and covers others; the ground of each stays.
class MultiGridObject : public GridObject
{
    ENGINE_CLASS(MultiGridObject, GridObject)

public:
    // While it stands on the board, the main one included.
    const std::vector<Ref<Tile>>& AssociatedTiles() const { return m_AssociatedTiles; }
    // In the middle of each covered tile but the main one.
    const std::vector<Ref<SceneObject>>& TileAnchors() const { return m_TileAnchors; }
    GridObjectBounds GetGridObjectBounds() const override;
    // In the world: the anchors, then itself.
    std::vector<Vector3> GetAllGridPositions() const;
    bool IsMultiGridObjectOnGrid(const std::vector<Vector3>& allGridPositions) const;

    bool IsWithinGridBounds() const override;
    bool IsLarge() const override { return true; }
    bool IsPlaceFree() const override;
    void StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin) override;
    bool SnapToGrid(bool force, bool consideredAsPreplaced) override;
    bool BlueprintSnapToGrid(bool force, bool consideredAsPreplaced) override;
    void AttachToTile(Ref<Tile> targetTile, bool showTerrain, bool forced) override;
    void UpdateTerrain(Ref<TerrainComponent> newTerrain, bool disableAutoLoader) override;
    void AddHighlight() override;
    void OnRemovedFromGrid() override;

private:
    Ref<MultiTerrainComponent> Ground() const;
    void TakeGround(Tile& tile, Vector3 position);
    void Cover(Ref<Tile> tile);
    void ClearTiles(const std::vector<Ref<Tile>>& tiles);
    bool BecomeGhostOf(Tile& mainTile);
    bool CoverGhostOf(Tile& mainTile, bool force);

    std::vector<Ref<SceneObject>> m_TileAnchors;
    std::vector<Ref<Tile>> m_AssociatedTiles;
};
}
