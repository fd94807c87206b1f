#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
enum class eTerrainType;
class TerrainMeshHandler;
class Tile;
class WeatherComponent;

// The ground of one tile. Whatever takes the tile carries it from then on, so the child's meadows and lakes stay what they are
// under track and mountains.
class TerrainComponent : public GridObjectComponent
{
    ENGINE_CLASS(TerrainComponent, GridObjectComponent)

public:
    eTerrainType TerrainType() const { return m_TerrainType; }
    // Its object is switched off while the ground is hidden.
    Ref<SceneObject> TerrainVisualAnchor() const { return m_TerrainVisualAnchor; }
    // Where toys stand.
    Ref<SceneObject> ObjectAnchor() const { return m_ObjectAnchor; }
    Ref<Collider> GetCollider() const { return m_Collider; }
    // Shows or hides the ground; nothing without an anchor.
    void ShowVisual(bool isShown);

    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void SetInDraggingMode(bool isDragged, bool isSpawnedFromTray) override;
    void SetParentGridObject(Ref<BoardPiece> gridObject) override;

    void TurnOnWeatherParticles();
    // What stands on it may look different on each ground.
    virtual void UpdateTerrainMesh();
    // A new ground is carried over the board, and shows itself in place of what is there.
    virtual void OnNewTerrainDragged(Vector3 nextPosition);
    virtual void OnNewTerrainGridObjectTouchEnd();
    // Shows a ground that is carried over it in its own place, until it is reset. Nothing is lost by it. False when it can't.
    virtual bool PreviewTerrain(Ref<TerrainComponent> newTerrain, int tileIndex);
    virtual void ResetTerrains() { ShowVisual(true); }
    virtual bool IsPreviewedOn(int) const { return true; }
    void EnableTerrainCastShadow() { SetCastsShadow(true); }
    void DisableTerrainCastShadow() { SetCastsShadow(false); }

protected:
    Ref<Material> GhostMaterial(bool isHighlighted) const override;
    Ref<Material> RedMaterial() const override;

    Ref<SceneObject> m_ObjectAnchor;
    Ref<SceneObject> m_TerrainVisualAnchor;

private:
    // The effect that is carried along with a new ground lies on the way from the camera to the finger.
    static constexpr float DRAG_OUT_EFFECT_OFFSET_RATIO = 0.9f;
    static constexpr float DRAG_OUT_EFFECT_CLAMP_MIN = 0.67f;
    static constexpr float DRAG_OUT_EFFECT_CLAMP_MAX = 1;
    static constexpr float DRAG_OUT_EFFECT_ADJUSTED_FACTOR = 1.5f;

    void SetCastsShadow(bool casts);
    void MoveHome();
    void EndPreview();
    void StartPreview(Ref<BoardPiece> snapped, const Tile& tile);
    void PlaceDragOutEffect(Vector3 finger);
    Routine RestartDragOutEffect();

    eTerrainType m_TerrainType{1};
    Ref<Collider> m_Collider;
    Ref<WeatherComponent> m_WeatherComponent;
    Ref<TerrainMeshHandler> m_TerrainMeshHandler;
    Ref<ParticleSystem> m_ParticleSystemOnDrag;
    Ref<SceneObject> m_DragOutOfTrayEffect;
    // Whose ground this one stands in for at the moment.
    Ref<BoardPiece> m_WeatherPreviewGridObject;
};
}
