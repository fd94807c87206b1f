#pragma once

#include "engine/tween/Tween.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/track/TrackConnection.h"
#include "game/track/TrackPiece.h"

#include <map>

namespace game
{
class Tile;
class TrackPath;

// The track of a piece on the board. Where it is put down it joins the ends of its neighbours, and every end that stays open gets
// a bumper. When it is taken away, the cars on it fall, and the neighbours get their bumpers back.
class TrackPieceComponent : public RailsComponent
{
    ENGINE_CLASS(TrackPieceComponent, RailsComponent)

public:
    static constexpr const char* BUMPER_TEMPLATE_PATH = "Prefabs/GridObjects/Terrain/Bumper";
    // Ends of neighbours that lie closer than this are joined.
    static constexpr float ANCHOR_SNAP_DISTANCE = 0.1f;

    // None where there is no track.
    static Ref<TrackPieceComponent> On(Ref<Tile> tile);

    Ref<TrackPiece> GetTrackPiece() const { return m_TrackPiece; }
    const std::vector<ConnectingAnchors>& ConnectingAnchorList() const { return m_Anchors; }
    // By the end that each stands at.
    const std::map<Ref<TrackAnchor>, Ref<SceneObject>>& Bumpers() const { return m_Bumpers; }

    // Between being put down and taken away.
    bool IsOnBoard() const { return m_IsOnBoard; }

    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void SetGhostMode(bool ghostMode) override;
    void ScalePunchGhostVisuals() override;
    Ref<SceneObject> Rails() const override;
    void RefreshConnectingBumpers() override;
    bool LeadTo(Vector3 middle) const override;

    // The path on which something lands that comes flying in the direction in which `reference` looks. None when this end of the piece
    // is further than so far from a place that is given.
    Ref<TrackPath> GetBestOrientedPath(Ref<SceneObject> reference, Ref<SceneObject> referencePosition = {}, float maxDistance = 0.9f) const;
    // Where cars get to from here. Some may be there twice.
    std::vector<Ref<TrackPath>> GetAllReachableTrackPaths() const;
    // The ends that are open. One object can be left out of account.
    std::vector<ConnectingAnchors> GetAllUnconnectedAnchors(Ref<GridObject> excepted = {}) const;

    // For a tool that points out a piece: tints it grey within so many seconds, or takes the tint back.
    void HighlightTrack(bool isStart, float duration);
    // One after the other.
    void HighlightTrack(float duration) { Start(HighlightAndBack(duration)); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    // Joining
    static bool IsConnected(const ConnectingAnchors& end, Ref<GridObject> excepted);
    void TryTrackStitching(GridHandler& gridHandler, const ConnectingAnchors& end);
    void StitchTrackPieces(const ConnectingAnchors& end, TrackPieceComponent& neighbour);
    void StitchTrackPaths(Ref<TrackAnchor> end, TrackPieceComponent& neighbour, Ref<TrackAnchor> neighbourEnd);
    void AddBumper(Ref<TrackAnchor> anchor);
    void RemoveBumper(Ref<TrackAnchor> anchor);
    Routine FindLoop();
    Routine HighlightAndBack(float duration);

    // Leaving
    void DetachTrackPiece();
    std::vector<int> CoveredTiles(const GridHandler& gridHandler) const;
    void CloseEndsTowards(const GridHandler& gridHandler, const std::vector<int>& tiles);

    Ref<TrackAnchor> FindFacingAnchor(Vector3 direction) const;

    Ref<TrackPiece> m_TrackPiece;
    std::vector<ConnectingAnchors> m_Anchors;

    std::map<Ref<TrackAnchor>, Ref<SceneObject>> m_Bumpers;
    Tween m_Highlight;
    // What is carried over a running train must not make it fall.
    bool m_IsOnBoard = false;
};
}
