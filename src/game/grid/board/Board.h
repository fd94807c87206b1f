#pragma once

#include "core/notifications/SubjectObserver.h"
#include "engine/base/Colour.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Grid;
class GridHandler;
class GridMeshChanger;
class GridObject;
class RailsComponent;
class Tile;

// How a finger holds a piece.
enum class eHold
{
    TOUCHED,
    CARRIED,
    // Carried, and about to be thrown away.
    OVER_BIN,
};

// A piece that is to stay where it is carried, or where it has been let go. Whoever minds clears the flag, such as a step of the tutorial.
struct sPlacement
{
    Ref<GridObject> m_Piece;
    // Still in the hand: nothing may happen yet.
    bool m_IsCarried = false;
    bool m_IsAllowed = true;
};

// The board of one layout: its tiles, the pieces on it, and those that the child holds. Trains, gears, trays and screens know it; it
// knows none of them. They hear from it what happens to the pieces, and find each other through it. PieceBoard does what takes a piece to
// know, and BuilderMode is the whole layout.
class Board : public SubjectObserver
{
    ENGINE_CLASS(Board, SubjectObserver)

public:
    // The one that the child plays on, or looks at.
    static Ref<Board> Current();
    static void SetCurrent(Ref<Board> board);

    // What works on this board, such as its trains: `board->Part<TrainController>()`. None where the layout has none.
    template <class T>
    Ref<T> Part() const
    {
        return Cast<T>(FindPart(T::StaticClass()));
    }
    // Of a board that may be none.
    template <class T>
    static Ref<T> PartOf(Ref<Board> board)
    {
        return board ? board->Part<T>() : nullptr;
    }

    // Whether a piece may stay. Rules, and those who hear of rails, stay as long as the board does.
    Event<sPlacement&> m_OnPlacement;
    // Cars fall from them.
    Event<Ref<RailsComponent>> m_OnRailsRemoved;

    // All other news ends when the child leaves the layout: whoever wants it the next time listens again.

    // Of a piece: it stands on the board, is touched, moves in a hand, was let go, has left the board.
    Event<Ref<GridObject>> m_OnGridObjectAttached, m_OnGridObjectTouched, m_OnGridObjectDragged, m_OnGridObjectReleased,
        m_OnGridObjectRemoved;
    // A tap, also on a ghost.
    Event<Ref<GridObject>> m_OnGridObjectClicked;
    // A piece has left the tray, or was let go: the places that wait for it light up, or go out.
    Event<Ref<GridObject>, bool> m_OnGoalsHighlighted;
    // A piece was put down in a blueprint, whether it belongs there or not.
    Event<> m_OnBlueprintTried;
    // Whenever the pieces of each pack have been counted.
    Event<> m_OnStoreDataUpdated;

    // The name of its file, and where it is from.
    const std::string& ID() const { return m_ID; }
    virtual bool IsBlueprint() const { return false; }
    // Something that belongs there is missing.
    virtual bool IsUnfinishedBlueprint() const { return false; }
    // Every piece can be seen.
    virtual bool IsVisualLoaded() const { return true; }
    virtual bool IsEngineOnTrack() const { return false; }
    // Building, not driving.
    bool IsBuildModeActive() const { return m_IsBuildModeActive; }
    // Whether there is something to write.
    virtual bool HasBuilderModeChanged() const { return m_HasBuilderModeChanged; }
    virtual void SetHasBuilderModeChanged(bool hasChanged) { m_HasBuilderModeChanged = hasChanged; }

    // Tiles
    Ref<Grid> GetGrid() const { return m_Grid; }
    Ref<GridHandler> GetGridHandler() const { return m_GridHandler; }
    Ref<GridMeshChanger> GetGridMeshChanger() const { return m_GridMeshChanger; }
    // From 1 on.
    Ref<Tile> GetTileByIndex(int index) const;
    std::vector<Ref<Tile>> GetEmptyTiles() const;
    // In percent.
    int CalculateTerrainCoverage() const;

    // Pieces. Those that lie on tiles hang below the first container, those that stand free below the second.
    Ref<SceneObject> SnapPiecesContainer() const { return m_SnapPiecesContainer; }
    Ref<SceneObject> FreeStylePiecesContainer() const { return m_FreeStylePiecesContainer; }
    std::vector<Ref<GridObject>>& SnapGridObjects() { return m_SnapGridObjects; }
    std::vector<Ref<GridObject>>& FreeGridObjects() { return m_FreeGridObjects; }
    // Of the pieces on tiles, or of those that stand free.
    template <class T, class Piece = GridObject>
    std::vector<Ref<T>> GetAllGridObjectComponentsOfType(bool isSnapped) const
    {
        std::vector<Ref<T>> all;
        for (const Ref<Piece>& piece : isSnapped ? m_SnapGridObjects : m_FreeGridObjects)
            if (piece)
                if (const Ref<T> component = piece->template GetGridComponent<T>())
                    all.push_back(component);
        return all;
    }
    // Whether there are at least so many of this type.
    virtual bool CheckGridObjectCount(eGridObjectType type, int objectNumber) const = 0;

    // Pieces tell where they are.
    virtual void OnGridObjectAttachedToGrid(Ref<GridObject> gridObject) = 0;
    virtual void RemoveGridObjectFromList(Ref<GridObject> gridObject, bool updateCamera) = 0;
    void RemoveFreeGridObjectFromList(Ref<GridObject> gridObject);
    // It falls off the table, or shakes its head in a blueprint where it doesn't belong.
    virtual void OnGridObjectOutsideOfGrid(Ref<GridObject> gridObject) = 0;
    // Whether the toy has found its place in a blueprint: then the ghost there becomes real. The toy goes in any case.
    virtual bool CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles) = 0;
    // Where a piece of a blueprint has found its place.
    virtual void PlayPlacementParticles(const GridObject& piece) = 0;

    // Held pieces
    void Hold(Ref<GridObject> gridObject, eHold how);
    void LetGo(Ref<GridObject> gridObject);
    // None when no finger holds it.
    std::optional<eHold> HowHeld(Ref<GridObject> gridObject) const;
    std::vector<Ref<GridObject>> TouchedGridObject() const { return HeldAtLeast(eHold::TOUCHED); }
    std::vector<Ref<GridObject>> DraggedGridObjects() const { return HeldAtLeast(eHold::CARRIED); }
    int DraggedGridObjectsCount() const { return int(DraggedGridObjects().size()); }
    virtual void OnGridObjectTouched(Ref<GridObject> gridObject);
    virtual void OnGridObjectDragged(Ref<GridObject> gridObject);
    virtual void OnGridObjectDragEnded(Ref<GridObject> gridObject);
    // The finger is gone, and all that follows from it is done.
    void OnGridObjectReleased(Ref<GridObject> gridObject);
    // The camera moves so that all pieces are in sight.
    bool IsCameraAutoZooming() const { return m_IsCameraAutoZooming; }
    void SetIsCameraAutoZooming(bool isZooming) { m_IsCameraAutoZooming = isZooming; }
    // Moves the camera until all pieces are in sight. -1 for its usual speed.
    virtual void UpdateCameraZoom(float) {}
    // The camera sees the whole board, and then calls.
    virtual void ZoomOut(float, const std::function<void()>& onEnd) { onEnd(); }
    // What it looks at.
    virtual Vector3 LookAtPosition() const { return {}; }
    // 0 at its nearest, 1 where it sees the whole board.
    virtual float Current01ZoomRatio() const { return 1; }
    // The colour in which a dragged piece glows.
    Colour GetHighlightColor(bool inGridBounds) const { return inGridBounds ? m_WithinBounds : m_OutsideBounds; }

    // Packs. Counts the pieces of each anew.
    virtual void UpdateStorePackDatas() = 0;
    int CountOfPack(std::string_view packName) const;
    // The pack with most pieces; of several the one that was there first. Empty for a layout without any.
    std::string MajorityItemPack() const;

protected:
    virtual Ref<Component> FindPart(const Class&) const { return {}; }
    // After something has come or gone.
    virtual void OnPiecesChanged() { UpdateStorePackDatas(); }
    // When the child leaves.
    void ForgetListeners();
    // Another one is played on from now on, or this one.
    virtual void OnCurrentChanged(bool) {}

    std::string m_ID = "DefaultBuilder";
    Ref<Grid> m_Grid;
    Ref<GridHandler> m_GridHandler;
    Ref<GridMeshChanger> m_GridMeshChanger;
    Ref<SceneObject> m_SnapPiecesContainer, m_FreeStylePiecesContainer;
    Colour m_WithinBounds{0, 1, 0, 1}, m_OutsideBounds{1, 0, 0, 1};

    std::vector<Ref<GridObject>> m_SnapGridObjects, m_FreeGridObjects;
    // How many pieces of one pack lie on the board.
    struct StorePackData
    {
        std::string m_PackName;
        int m_ItemsOnGrid = 0;
    };
    // In the order in which each pack's first piece was placed.
    std::vector<StorePackData> m_StorePackDatas;
    bool m_IsBuildModeActive = false;
    bool m_IsCameraAutoZooming = true;
    bool m_HasBuilderModeChanged = false;

private:
    struct sHeld
    {
        Ref<GridObject> m_Piece;
        eHold m_How;
    };
    std::vector<Ref<GridObject>> HeldAtLeast(eHold how) const;
    // The one that was touched first comes first.
    std::vector<sHeld> m_Held;
};
}
