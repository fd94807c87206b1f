#pragma once

#include "engine/tween/Tween.h"
#include "game/grid/terrains/TerrainComponent.h"

#include <functional>

namespace game
{
// The ground under something larger than one tile: one terrain for each tile that it covers.
class MultiTerrainComponent : public TerrainComponent
{
    ENGINE_CLASS(MultiTerrainComponent, TerrainComponent)

public:
    // In the order in which layout files have them.
    const std::vector<Ref<TerrainComponent>>& Terrains() const { return m_TerrainComponents; }
    Ref<TerrainComponent> GetTerrainFromWorldPosition(Vector3 position, bool removeFromList);
    Ref<TerrainComponent> GetTerrainFromTileIndex(int tileIndex) const;

    // In place of the one that lies where the new one is. The flag changes nothing.
    void UpdateTerrains(Ref<TerrainComponent> newTerrain, bool updateOriginalTerrainComponent = false);
    // In place of one of the list, at its place. For layouts that are loaded.
    void UpdateTerrain(Ref<TerrainComponent> newTerrain, int terrainIndex);

    // In place of the one on that tile.
    bool PreviewTerrain(Ref<TerrainComponent> newTerrain, int tileIndex) override;
    void ResetTerrains() override;
    bool IsPreviewedOn(int tileIndex) const override { return m_PreviewedTileIndex == tileIndex; }

    virtual std::vector<Tween> HideGhost(float delay, std::function<void()> callback);
    virtual std::vector<Tween> ShowGhost(float delay, std::function<void()> callback);

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;
    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void SetParentGridObject(Ref<BoardPiece> gridObject) override;
    void AddHighlight(Colour color, bool updateColor) override;
    void RemoveHighlight() override;
    void SetHighLightLayerStatus(bool setToHighLightLayer) override;
    void ScalePunchGhostVisuals() override;
    void SetToRedMaterial() override;
    void SetToBaseMaterial() override;
    void UpdateGhostVisuals() override;

protected:
    void OnStart() override;
    void OnCreate() override;

private:
    void TellTerrains(const std::function<void(TerrainComponent&)>& tell) const;
    int FindAt(Vector3 position, float margin) const;

    std::vector<Ref<TerrainComponent>> m_TerrainComponents;
    int m_CurrentTerrainLoadedCount = 0;
    // While a ground is carried over it: what stands in, and what it hides.
    Ref<SceneObject> m_PreviewVisual;
    Ref<TerrainComponent> m_PreviewedTerrain;
    // -1 without a preview.
    int m_PreviewedTileIndex = -1;
};
}
