#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "game/grid/board/Grid.h"

namespace game
{
class GridObject;
class TrackPieceComponent;

// Answers what lies where on a board, and takes the fingers that touch it. The board may be turned, as in the child's own room:
// all positions are those of the world.
class GridHandler : public Component, public ITouchable
{
    ENGINE_CLASS(GridHandler, Component)

public:
    static constexpr const char* GRID_LAYER_ID = "GridHandler";
    // What dragged pieces are moved on.
    static constexpr const char* DRAG_PLANE_LAYER_ID = "DragPlane";

    // To be called whenever the board has new tiles.
    void Setup();

    Ref<Grid> GetGrid() const { return m_Grid; }
    const std::vector<Ref<Tile>>& GridTiles() const;
    // Turns touches into places on the board.
    Ref<Camera> BuildCamera() const { return m_BuildCamera; }
    void SetBuildCamera(Ref<Camera> camera) { m_BuildCamera = camera; }

    // At the edges of the board, too.
    bool IsPointWithinGridBound(Vector3 position, bool ignoreYDimension) const;
    // The number of the tile in whose column and row a place is, wherever it is.
    int PositionToIndex(Vector3 position) const;
    // -1, or none, beside the board.
    int GetTileIndexFromWorldPosition(Vector3 position) const;
    Ref<Tile> GetTileFromWorldPosition(Vector3 position) const;
    // The piece that takes up the tile, not what stands on it.
    template <class Piece = GridObject>
    Ref<Piece> GetGridObjectAtWorldPosition(Vector3 position) const
    {
        return Cast<Piece>(FindPiece(position));
    }
    // The track of that piece. The board itself doesn't know what track is; whoever asks does.
    template <class Track = TrackPieceComponent, class Piece = GridObject>
    Ref<Track> GetTrackPieceComponentAtWorldPosition(Vector3 position) const
    {
        const Ref<Piece> object = GetGridObjectAtWorldPosition<Piece>(position);
        return object ? object->template GetGridComponent<Track>() : nullptr;
    }
    // None where the finger misses the board.
    std::optional<int> GetTileIndexFromTouchPosition(const TouchEvent& event) const;

    // While it isn't active, fingers pass through the board.
    void ActivateGridHandler() { m_IsHandlerActive = true; }
    void DeactivateGridHandler() { m_IsHandlerActive = false; }
    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent&) override {}
    void OnTouchEnded(const TouchEvent&) override {}

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    Ref<BoardPiece> FindPiece(Vector3 position) const;
    // Takes up the whole board, and the fingers on it.
    void MakeCollider();
    std::array<int, 2> FindColumnAndRow(Vector3 position) const;
    int FindTileIndex(Vector3 position) const;

    Ref<Grid> m_Grid;
    bool m_ActivateOnAwake = true;
    bool m_CanBeTouched = true;
    bool m_IsHandlerActive = true;
    float m_GridColliderHeight = 0.1f;
    Ref<Camera> m_BuildCamera;

    Ref<BoxCollider> m_BoxCollider;
    TouchableComponent m_TouchComponent{this, true};
};
}
