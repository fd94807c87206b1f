#pragma once

#include "engine/Engine.h"

namespace game
{
class BasicTrain;
class Board;
class GridHandler;
class GridObject;
class TrackAnchor;
class TrackPath;
class TrackPieceComponent;
struct ConnectingAnchors;

// A chain of see-through pieces from the track of a train to a place that it can't reach yet. It uses what stands there where that
// leads on. Over plain track that lacks a way lies a ghost that has it. Where a stunt is in the way there is no path, for trains would
// run through it unseen.
class GhostPath
{
public:
    static constexpr std::size_t MAX_SHOWN_PATH_COUNT = 12;

    // Nothing when the train gets there already, or there is no way.
    void Lay(Ref<Board> board, Ref<BasicTrain> train, Vector3 start, Vector3 end);
    void Remove(bool immediately);
    // The child has put a piece down. The ghost under it has done its work.
    void GiveWayTo(Ref<GridObject> piece);
    bool IsLaid() const { return !m_Pieces.empty(); }
    bool IsAt(Vector3 place) const;

private:
    struct sStart
    {
        Ref<TrackPieceComponent> m_Piece;
        Ref<TrackAnchor> m_Anchor;
        Vector3 m_Connector;
    };

    // Where it begins
    std::vector<Ref<TrackPath>> PathsAt(Vector3 place) const;
    static std::vector<Ref<TrackPath>> OnlyAcceptable(std::vector<Ref<TrackPath>> paths);
    std::optional<sStart> FindStart(Ref<TrackPath> path, Vector3 target, std::optional<Vector3> notTowards) const;

    // Tile by tile
    void CalculatePath(sStart start, Vector3 target);
    bool IsAcceptable(Ref<GridObject> object, Vector3 target) const;
    bool AddGhost(Ref<GridObject> standing, std::string_view wantedPiece, Vector3 place);
    std::optional<sStart> FindNextEnd(Ref<TrackPieceComponent> piece, Vector3 target) const;

    Ref<Board> m_Board;
    Ref<GridHandler> m_GridHandler;
    // Tile by tile: a ghost, or a real piece that the path runs along.
    std::vector<Ref<GridObject>> m_Pieces;
    // The ends through which the path has left each tile.
    std::vector<Ref<TrackAnchor>> m_ChosenAnchors;
};
}
