#pragma once

#include "core/notifications/SubjectObserver.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class Board;
class GridObjectComponent;
class TerrainComponent;

// What tiles, grounds and the parts of a piece know of it: what it is, where it lies and how it looks. What it does is in GridObject,
// which knows them all.
class BoardPiece : public SubjectObserver
{
    ENGINE_CLASS(BoardPiece, SubjectObserver)

public:
    struct GridObjectBounds
    {
        Vector3 m_MinBounds, m_MaxBounds;
    };

    // The name of its template, such as "StraightHorizontal".
    const std::string& ObjectID() const { return m_ObjectID; }
    eGridObjectType GridObjectType() const { return m_GridObjectType; }
    bool IsCar() const { return m_GridObjectType == eGridObjectType::TRAIN || m_GridObjectType == eGridObjectType::WAGON; }
    // Takes a tile of its own. Toys don't: they rest on what is there.
    bool IsSnappingToGrid() const { return m_SnapToGrid; }
    // The board that it belongs to.
    Ref<Board> GetBoard() const { return m_Board; }
    void SetBoard(Ref<Board> board) { m_Board = board; }
    // Not yet let go for the first time.
    bool IsDraggedOutOfTray() const { return m_IsDraggedOutOfTray; }

    // The first of a class; none without. Asked for the terrain, it answers with the ground under the object.
    virtual Ref<GridObjectComponent> GetGridComponent(const Class& type) const = 0;
    // The ground under it.
    virtual Ref<TerrainComponent> GetTerrainComponent() const = 0;
    // Under all of it.
    virtual bool HasWholeGround() const = 0;
    // The room that it takes, in its own space.
    virtual GridObjectBounds GetGridObjectBounds() const { return {{-0.5f, 0, -0.5f}, {0.5f, 0, 0.5f}}; }
    virtual bool IsWithinGridBounds() const = 0;
    // Whether nobody minds where it is. `isCarried`: it is still in the hand, and nothing may happen.
    virtual bool MayStay(bool isCarried) = 0;
    // At once, or falling off the board.
    virtual void StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin) = 0;

    bool IsInGhostState() const { return m_InGhostState; }
    // Its piece has been placed. The ground may still be missing.
    virtual void HideBelow(const BoardPiece& piece) = 0;
    bool IsInRedMaterial() const { return m_IsInRedMaterial; }
    virtual void SetToRedMaterial() = 0;
    virtual void SetToBaseMaterial() = 0;
    // Drawn over everything else.
    bool IsOnHighlightLayer() const { return m_IsOnHighlightLayer; }
    virtual void SetHighLightLayerStatus(bool setToHighLightLayer) = 0;

protected:
    std::string m_ObjectID;
    eGridObjectType m_GridObjectType = eGridObjectType::TERRAIN;
    bool m_SnapToGrid = true;
    Ref<Board> m_Board;
    bool m_IsDraggedOutOfTray = false;
    bool m_InGhostState = false, m_IsInRedMaterial = false, m_IsOnHighlightLayer = false;
};
}
