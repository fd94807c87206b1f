/*
 * Finds the places where a touched piece of track could join an open end on the board, and marks
 * them. OnGridObjectTouched filters the touches, CheckForConnectingTrackPieces replaces the old
 * highlights, and FindPlaces does the search. It turns nothing: an end of the piece must already
 * look the right way. The highlights are kept in m_TileHighlights until EndDragGhostStateHint
 * destroys them.
 */
#include "game/builder/guide/TrackHelper.h"

#include "game/builder/ToolProvider.h"
#include "game/builder/guide/TileHighlight.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/track/TrackPieceComponent.h"

#include <algorithm>

// The tiles that light up while the child carries a piece of track.

namespace game
{
namespace
{
// From the middle of a tile to its edge.
constexpr float HALF_TILE = 0.5f;

// The tiles that a piece takes up with its first one at this place.
std::vector<Vector3> FootprintAt(Vector3 place, const GridObject& object)
{
    // A small piece has just this one; the others lie at their offsets from it.
    std::vector<Vector3> tiles{place};
    if (const auto* const large = Cast<MultiGridObject>(&const_cast<GridObject&>(object)))
        for (const Ref<SceneObject>& tile : large->TileAnchors())
            tiles.push_back(place + tile->LocalPosition());
    return tiles;
}
}

void TrackHelper::OnGridObjectTouched(Ref<GridObject> piece)
{
    const bool isTrack = piece->GridObjectType() == eGridObjectType::TRACK || piece->GridObjectType() == eGridObjectType::STUNT;
    const Ref<TrackPieceComponent> track = piece->GetGridComponent<TrackPieceComponent>();
    const Ref<Board> board = Board::Current();
    // Blueprint boards, hand hints and pieces already oriented to track get no highlights.
    if (isTrack && track && !piece->IsOrientedToTrack() && !piece->IsHandHint() && board && !board->IsBlueprint())
        CheckForConnectingTrackPieces(track);
}

void TrackHelper::CheckForConnectingTrackPieces(Ref<TrackPieceComponent> touched)
{
    // Before any return, so no marks from an earlier touch are left even when there is no board.
    EndDragGhostStateHint();
    const Ref<Board> board = Board::Current();
    if (!board)
        return;
    for (const Vector3 place : FindPlaces(*touched))
    {
        const Ref<TileHighlight> highlight = Instantiate(Load<TileHighlight>(TILE_HIGHLIGHT_PATH), Owner());
        highlight->InitiliazeHighlight(touched->GetGridObject(),
                                       board->GetGridHandler()->GetTileFromWorldPosition(place)->Owner()->Position());
        m_TileHighlights.push_back(highlight);
    }
}

void TrackHelper::EndDragGhostStateHint()
{
    // The member is emptied first; a highlight that is gone already is passed over.
    for (const Ref<TileHighlight>& highlight : std::exchange(m_TileHighlights, {}))
        if (highlight)
            Destroy(highlight->Owner());
}

// Where one of its ends would meet an open one, and there is room for all of it. Each tile counts once.
std::vector<Vector3> TrackHelper::FindPlaces(TrackPieceComponent& touched) const
{
    const Ref<Board> board = Board::Current();
    const GridHandler& grid = *board->GetGridHandler();
    const Ref<GridObject> object = touched.GetGridObject();
    std::vector<Vector3> places, taken;
    const auto isFree = [&](Vector3 place)
    {
        const Ref<Tile> tile = grid.IsPointWithinGridBound(place, true) ? grid.GetTileFromWorldPosition(place) : nullptr;
        // The piece's own tile counts as free, since it would move away from there. taken is read
        // by reference, so each place found narrows the search for the next.
        return tile && (!tile->SnappedObject() || tile->SnappedObject() == object) && !m_GhostPath.IsAt(place) &&
               std::ranges::find(taken, place) == taken.end();
    };

    for (const Ref<GridObject>& other : board->SnapGridObjects())
    {
        const auto track = other && other != object ? other->GetGridComponent<TrackPieceComponent>() : nullptr;
        if (!track)
            continue;
        for (const ConnectingAnchors& open : track->GetAllUnconnectedAnchors(object))
        {
            const ConnectingAnchors* const end =
                TrackConnection::GetConnectingAnchorForDirection(open.Direction(), touched.ConnectingAnchorList());
            const Vector3 beyond = open.m_GridConnector->Position();
            if (!end || !isFree(beyond))
                continue;
            // The tile of the piece that has this end comes to lie there.
            const Vector3 tileOfEnd = end->Position() - end->m_TrackAnchor->AnchorPosition()->Forward() * HALF_TILE;
            const Vector3 origin = object->Owner()->Position();
            // Moves the piece so that the tile with the joining end lands on beyond: origin at x =
            // 5, that end's tile at 7 and beyond at 10 give 10 + 5 - 7 = 8, and the end's tile, 2
            // further on, is at 10.
            const Vector3 place{beyond.x + origin.x - tileOfEnd.x, beyond.y, beyond.z + origin.z - tileOfEnd.z};
            const std::vector<Vector3> footprint = FootprintAt(place, *object);
            if (!std::ranges::all_of(footprint, isFree))
                continue;
            places.push_back(place);
            // All tiles are reserved, not just the first, so no two marked places overlap.
            taken.insert(taken.end(), footprint.begin(), footprint.end());
        }
    }
    return places;
}
}
