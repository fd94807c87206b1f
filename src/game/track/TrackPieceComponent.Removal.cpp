/*
 * Takes a piece out of the network of paths when it leaves the grid. OnGridObjectRemoved tells the
 * board first, then has DetachTrackPiece cut the links in both directions, and at last clears the
 * piece's own bumpers. Neighbours are found through the ids that the paths hold, not by looking
 * around on the grid. One that loses a link closes its ends towards the tiles that this piece
 * covers.
 */
#include "game/track/TrackPieceComponent.h"

#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackController.h"

#include <algorithm>

// What happens when a piece of track is taken away.

namespace game
{
void TrackPieceComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    const Ref<Board> own = m_AssociatedGridObject ? GetGridObject()->GetBoard() : nullptr;
    const Ref<Board> board = own ? own : Board::Current();
    // The whole world goes.
    if (!board)
        return;
    // The flag is cleared in the same step, so a second removal raises nothing. The links are
    // still whole here; handlers that follow the paths must run before DetachTrackPiece.
    if (std::exchange(m_IsOnBoard, false))
        board->m_OnRailsRemoved.Raise(this);
    Super::OnGridObjectRemoved(gridHandler);
    DetachTrackPiece();
    if (m_TrackPiece)
        for (const Ref<TrackAnchor>& anchor : m_TrackPiece->AnchorPoints())
            RemoveBumper(anchor);
}

// The neighbours forget its paths. Their ends that looked at it are open again.
void TrackPieceComponent::DetachTrackPiece()
{
    const Ref<Board> board = m_AssociatedGridObject ? GetGridObject()->GetBoard() : nullptr;
    const Ref<GridHandler> gridHandler = board ? board->GetGridHandler() : nullptr;
    const Ref<TrackController> controller = TrackController::Instance();
    if (!gridHandler || !controller)
        return;
    const std::vector<int> tiles = CoveredTiles(*gridHandler);

    for (const Ref<TrackAnchor>& anchor : m_TrackPiece->AnchorPoints())
        for (const Ref<TrackPath>& path : anchor->Paths())
            for (const std::string& id : std::vector(path->ConnectingPaths()))
            {
                // The ids come from a copy, because RemoveConnectingPath below changes the list
                // itself.
                const Ref<TrackPath> other = controller->GetTrackPath(id);
                if (!other)
                    continue;
                const auto neighbour = Cast<CustomTrackPath>(other);
                if (other->RemoveConnectingPath(path->Id()) && neighbour && neighbour->GetTrackPieceComponent())
                    neighbour->GetTrackPieceComponent()->CloseEndsTowards(*gridHandler, tiles);
                path->RemoveConnectingPath(id);
            }
}

// May run several times for one joint, once for each pair of paths. AddBumper passes over an end
// that has its bumper already.
void TrackPieceComponent::CloseEndsTowards(const GridHandler& gridHandler, const std::vector<int>& tiles)
{
    for (const ConnectingAnchors& end : m_Anchors)
        if (std::ranges::find(tiles, gridHandler.GetTileIndexFromWorldPosition(end.m_GridConnector->Position())) != tiles.end())
            AddBumper(end.m_TrackAnchor);
}

std::vector<int> TrackPieceComponent::CoveredTiles(const GridHandler& gridHandler) const
{
    // A tile can be listed twice, which does no harm: the list is only searched.
    std::vector<int> tiles{gridHandler.GetTileIndexFromWorldPosition(Owner()->Position())};
    if (const auto large = Cast<MultiGridObject>(m_AssociatedGridObject))
        for (const Ref<Tile>& tile : large->AssociatedTiles())
            tiles.push_back(tile->TileIndex());
    return tiles;
}
}
