#pragma once

#include "engine/base/Colour.h"
#include "game/grid/board/BoardPiece.h"
#include "game/grid/pieces/GhostGrowth.h"
#include "game/grid/pieces/PieceInHand.h"

namespace engine
{
class ParticleSystem;
}

namespace game
{
class BlueprintPlace;
class GridHandler;
class GridObjectComponent;
class GridObjectHighlight;
class GridObjectTouchHandler;
class Tile;
class TreasureAnchorComponent;
struct TreasureAnchor;

// Whatever stands on the board: engines and wagons, track, stunts, toys, and the ground itself. It is made from the template
// that is named like the item, follows a finger, takes its place on a tile, and falls off where it can't stay. What it looks like
// and does is up to its components; the ground under it is one more of them, and goes from piece to piece.
//
// As a ghost it is see-through, and shows where something belongs.
class GridObject : public BoardPiece, public ITouchable
{
    ENGINE_CLASS(GridObject, BoardPiece)

public:
    // News for the layout loader: all that can be seen of it is there. With the object itself.
    static constexpr const char* GRID_OBJECT_VISUALS_LOADED = "GRID_OBJECT_VISUALS_LOADED";

    // Where things that stand on it rest.
    Ref<SceneObject> ObjectAnchor() const { return m_ObjectAnchor; }
    bool GearSpawnable() const { return m_GearSpawnable; }

    Ref<Tile> AssociatedTile() const { return m_AssociatedTile; }
    void SetAssociatedTile(Ref<Tile> tile) { m_AssociatedTile = tile; }
    bool IsWithinGridBounds() const override;
    bool MayStay(bool isCarried) override;

    // Components

    const std::vector<Ref<GridObjectComponent>>& GridObjectComponents() const { return m_GridObjectComponents; }
    Ref<TerrainComponent> GetTerrainComponent() const override { return m_TerrainComponent; }
    bool HasWholeGround() const override;
    void SetTerrainComponent(Ref<TerrainComponent> terrain) { m_TerrainComponent = terrain; }
    // Of something large, the part that lies on the tile.
    Ref<TerrainComponent> GetTerrainOn(const Tile& tile) const;
    Ref<TreasureAnchorComponent> GetTreasureAnchorComponent() const { return m_TreasureAnchorComponent; }
    Ref<GridObjectComponent> GetGridComponent(const Class& type) const override;
    template <class T>
    Ref<T> GetGridComponent() const
    {
        return Cast<T>(GetGridComponent(T::StaticClass()));
    }
    template <class T>
    std::vector<Ref<T>> GetGridComponents() const
    {
        std::vector<Ref<T>> found;
        for (const Ref<GridObjectComponent>& component : GetGridComponents(T::StaticClass()))
            found.push_back(Cast<T>(component));
        return found;
    }

    // Its life

    // Once; otherwise it happens before its first frame.
    virtual void Initialize();
    void ForceInit() { Initialize(); }
    // An initialized copy, among the pieces of the same set.
    Ref<GridObject> GetClone();
    // Puts it among the pieces, or the toys, of the current set.
    virtual void CheckCurrentParent();
    virtual Ref<SceneObject> GetObjectContainer() const { return Owner(); }
    // While the whole board grows or shrinks.
    void UpdateVerticalScale(float scaleRatio);
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

    // Fingers

    virtual void ActivateTouchCollider(bool isActive);
    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;
    // A release without a drag.
    virtual void OnGridObjectClicked();
    // `isTerrainSwapper`: it was taken out of the tray of grounds.
    virtual void SetInDraggingMode(bool isDragged, bool isSpawnedFromTray, bool isTerrainSwapper);
    bool IsDragged() const { return m_IsDragged; }
    void SetIsDragged(bool isDragged) { m_IsDragged = isDragged; }
    // What the finger does that carries it.
    const PieceInHand& Hand() const { return m_Hand; }
    // Something else has begun: whoever carries it has to let go. What has just come out of the tray is gone.
    void Interrupt();
    // Back under the finger, after the camera has moved.
    virtual void UpdateCameraDragging();
    // Small things grow under a finger on phones, so that it doesn't hide them.
    virtual void ScaleUpOnTouch();
    void ResetScale();

    // One that stands on the track follows it.
    bool IsOrientedToTrack() const { return m_OrientToTrack; }
    // The tray's hand shows it around.
    bool IsHandHint() const { return m_IsAHint; }

    // Its place on the board

    // `force`: not the child's doing, such as a layout that is loaded. `consideredAsPreplaced`: not counted as a new piece.
    virtual void LoadToGrid(bool force, bool consideredAsPreplaced);
    // On the tile below it. False when it can't stay there; it is on its way out then.
    virtual bool SnapToGrid(bool force, bool consideredAsPreplaced);
    virtual bool BlueprintSnapToGrid(bool force, bool consideredAsPreplaced);
    virtual void AttachToTile(Ref<Tile> targetTile, bool showTerrain, bool forced);
    // Lifted off its tile.
    virtual void OnRemovedFromGrid();
    virtual void HandleComponentsPlacing();
    virtual void HandleComponentsRemoval();
    virtual void SendTelemetryEventItemUsed(bool consideredAsPreplaced);
    // Once it doesn't turn any more.
    virtual Vector3 RestingAngles() const { return Owner()->Angles(); }
    // To where it belongs, from wherever it has been carried. False when it is new.
    virtual bool GoHome();
    // No other piece would have to go for it.
    virtual bool IsPlaceFree() const;
    // Gives its ground to another object, in place of the other's. It is deleted then.
    virtual void DoTerrainSwap(Ref<GridObject> target);
    // Takes a copy of another ground.
    virtual void UpdateTerrain(Ref<TerrainComponent> newTerrain, bool disableAutoLoader);

    // Ghosts and looks

    // How far away it is seen under a finger. Infinitely where nothing of it is seen.
    float SeenAt(Vector2 finger) const;
    virtual void SetToGhostState();
    virtual void RemoveGhostState();
    virtual void SetGhostHighlight(bool highlighted);
    void HideBelow(const BoardPiece& piece) override;
    // Parts of it shrink away, or grow in, after a delay. Each of them calls back.
    virtual void HideGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToHide);
    virtual void ShowGhost(float delay, std::function<void()> callback, const std::vector<eGridObjectType>& typesOfObjectToShow);
    void SetToRedMaterial() override;
    void SetToBaseMaterial() override;
    virtual void TryObjectHighlight();
    virtual void AddHighlight();
    virtual void SetHighlightColor(Colour color, bool updateColor);
    void RemoveHighlight();
    void SetHighLightLayerStatus(bool setToHighLightLayer) override;
    // The one that the tray's hand shows around.
    void SetAsHandHint(bool isHandHint) { m_IsAHint = isHandHint; }
    void EnableTerrainCastShadow();
    void DisableTerrainCastShadow();

    // Its end

    void StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin) override;
    // One toy too many: hidden in a puff, and gone a little later.
    void StartOverLimitDeletionProcess(Ref<ParticleSystem> overLimitParticleSystem);
    virtual void DestroyGridObject();

    // The treasure hunt

    bool CanContainsTreasure() const;
    void OnTreasureAnchored(const TreasureAnchor& treasureAnchor);
    void OnTreasureUnanchored();
    void OnTreasureFound();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    // Its own; else the one that the child builds on.
    Ref<Board> BoardOrCurrent() const;
    // Of its own board; none without.
    Ref<GridHandler> GetGridHandler() const;
    // Takes up several tiles.
    virtual bool IsLarge() const { return false; }
    // An engine that has crashed can't be picked up.
    virtual bool CanBeCarried() const { return true; }
    // A finger holds it, and hasn't moved it yet.
    virtual void OnHeld() {}
    // The child has put it down: its sound, and its name for an engine.
    virtual void CelebrateLanding();
    // All that can be seen of it is there.
    virtual void OnAllObjectsLoaded();
    // Where something comes to rest on what stands on the tile.
    Vector3 GetObjectDropPosition(Ref<Tile> targetTile, Vector3 defaultPosition) const;
    using Tell = std::function<void(GridObjectComponent&)>;
    void TellComponents(const Tell& tell) const;
    // The terrain last.
    void TellComponentsAndTerrain(const Tell& tell) const;
    // Its own from now on. The old one is up to the caller.
    void TakeTerrain(Ref<TerrainComponent> terrain);

    // Free-standing: where it rests. Snapping: the middle of the tile.
    void MoveToTile(Tile& tile);
    // It can't stay here.
    bool Refuse();
    void OrientToTrack();
    // Tells the set and the components, when it is no ghost.
    void AnnouncePlacement();

    Ref<SceneObject> m_GridAnchor, m_ObjectAnchor;
    bool m_AssociateToTile = true;
    bool m_GearSpawnable = true;
    // Turns with the track under it.
    bool m_OrientToTrack = false;
    Ref<GridObjectTouchHandler> m_TouchHandler;
    std::vector<Ref<GridObjectComponent>> m_GridObjectComponents;
    Ref<TerrainComponent> m_TerrainComponent;
    Ref<TreasureAnchorComponent> m_TreasureAnchorComponent;

    Ref<GridObjectHighlight> m_ObjectHighlight;
    Ref<Tile> m_AssociatedTile;
    bool m_IsDragged = false;
    Vector3 m_InitialLocalScale{1, 1, 1};
    bool m_IsAHint = false;
    Timer m_OverLimitDeletionTimer{2};
    // Decided for the present touch.
    bool m_WasItemScaledUpOnTouch = false;
    int m_VisualCount = 0;
    int m_LoadedVisualCount = 0;
    // Its end has been asked for.
    bool m_Destroyed = false;
    bool m_IsInit = false;

private:
    std::vector<Ref<GridObjectComponent>> GetGridComponents(const Class& type) const;
    void ReplaceSnappedObject(Tile& tile);
    static void HideGhostGround(Tile& tile, const TerrainComponent& newTerrain);

    PieceInHand m_Hand{*this};
    GhostGrowth m_GhostGrowth{*this};
    friend PieceInHand;
    friend BlueprintPlace;
};
}
