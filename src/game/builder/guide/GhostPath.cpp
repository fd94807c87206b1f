/*
 * Lays a chain of track pieces, tile by tile, from track that a train can reach towards a target.
 * Lay clears the old chain, chooses a path of the train and a target, and has FindStart pick the
 * end to leave by. CalculatePath then asks FindWantedPiece what the next tile needs, takes what
 * stands there or has AddGhost lay a ghost, and gets the next end from FindNextEnd. m_Pieces and
 * m_ChosenAnchors grow together along the way: the last anchor is where the next piece must join.
 */
#include "game/builder/guide/GhostPath.h"

#include "game/catalogue/GenericFunctions.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObject.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPieceCatalogue.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/BasicTrain.h"

#include <algorithm>

namespace game
{
namespace
{
constexpr const char* TEMPLATE_TRACKS_PATH = "Prefabs/GridObjects/Tracks/";

bool IsSimilar(float a, float b) { return GenericFunctions::AreFloatSimilar(a, b); }
bool IsSamePlace(Vector3 a, Vector3 b) { return GenericFunctions::AreVectorSimilar(a, b, true); }
bool IsNearer(Vector3 a, Vector3 b, Vector3 target) { return (a - target).SquaredLength() < (b - target).SquaredLength(); }

Vector3 PlaceOf(const TrackPath& path) { return path.Owner()->Position(); }
Vector3 PlaceOf(const TrackAnchor& anchor) { return anchor.AnchorPosition()->Position(); }

// The piece that leads towards the target from an end that looks at this place: a straight as long as that brings it nearer, else
// a turn. Empty when there is none.
std::string FindWantedPiece(Vector3 from, const TrackAnchor& end, Vector3 place, Vector3 target)
{
    const Vector3 heading = end.AnchorPosition()->Forward();
    // The same rules serve both directions: along is the axis of the heading, aside the one across
    // it.
    const bool isHorizontal = std::abs(heading.x) > std::abs(heading.z);
    const float Vector3::* const along = isHorizontal ? &Vector3::x : &Vector3::z;
    const float Vector3::* const aside = isHorizontal ? &Vector3::z : &Vector3::x;
    // From x = 0 heading to +x, with place at 1 and the target at 3, the distance falls from 3 to
    // 2: a straight. With the target at x = 1 but another z there is nothing left to gain along x,
    // so it takes a turn.
    const bool comesNearer = !IsSimilar(target.*along, place.*along) && !IsSimilar(from.*along, target.*along) &&
                             std::abs(place.*along - target.*along) < std::abs(from.*along - target.*along);
    if (IsSamePlace(place, target) || comesNearer)
        return isHorizontal ? "StraightHorizontal" : "StraightVertical";
    // Neither ahead nor to a side: the target lies straight behind, and no single piece leads
    // there.
    if (place.*aside == target.*aside)
        return {};

    // It comes in through the edge behind it, and leaves towards the target.
    const bool isTargetAbove = place.*aside < target.*aside, comesFromAbove = heading.*along < 0;
    // Heading to +x it comes in from the left; with the target at a greater z it leaves by the
    // top, which gives TopLeftTurn.
    const bool top = isHorizontal ? isTargetAbove : comesFromAbove, right = isHorizontal ? comesFromAbove : isTargetAbove;
    return std::string(top ? "Top" : "Bottom") + (right ? "Right" : "Left") + "Turn";
}
}

bool GhostPath::IsAt(Vector3 place) const
{
    return std::ranges::any_of(m_Pieces,
                               [place](const Ref<GridObject>& piece) { return piece && IsSamePlace(piece->Owner()->Position(), place); });
}

void GhostPath::Remove(bool immediately)
{
    // The list may hold real pieces too; only those in ghost state are deleted, the others stay on
    // the board.
    for (const Ref<GridObject>& piece : std::exchange(m_Pieces, {}))
        if (piece && piece->IsInGhostState())
            piece->StartDeletionProcess(immediately, false);
    m_ChosenAnchors.clear();
}

void GhostPath::GiveWayTo(Ref<GridObject> piece)
{
    // The real piece takes the ghost's entry, so the chain keeps its length and IsAt still finds
    // the tile.
    for (Ref<GridObject>& ghost : m_Pieces)
        if (ghost && ghost->IsInGhostState() && m_GridHandler->GetGridObjectAtWorldPosition(ghost->Owner()->Position()) == piece)
            std::exchange(ghost, piece)->StartDeletionProcess(true, false);
}

// Where it begins

std::vector<Ref<TrackPath>> GhostPath::OnlyAcceptable(std::vector<Ref<TrackPath>> paths)
{
    std::erase_if(paths,
                  [](const Ref<TrackPath>& path)
                  {
                      const auto track = Cast<CustomTrackPath>(path);
                      const auto piece = track ? track->GetTrackPieceComponent() : nullptr;
                      return piece && piece->GetGridObject() && TrackPieceCatalogue::IsAlwaysInacceptable(piece->GetGridObject());
                  });
    return paths;
}

std::vector<Ref<TrackPath>> GhostPath::PathsAt(Vector3 place) const
{
    std::vector<Ref<TrackPath>> paths;
    if (const Ref<TrackPieceComponent> piece = m_GridHandler->GetTrackPieceComponentAtWorldPosition(place))
        for (const std::string& id : piece->GetTrackPiece()->PathIDs())
            paths.push_back(TrackController::Instance()->GetTrackPath(id));
    return OnlyAcceptable(paths);
}

void GhostPath::Lay(Ref<Board> board, Ref<BasicTrain> train, Vector3 start, Vector3 end)
{
    Remove(true);
    m_Board = board;
    m_GridHandler = board->GetGridHandler();
    if (IsSamePlace(start, end))
        return;
    const std::vector<Ref<TrackPath>> trainPaths = OnlyAcceptable(train->GetAllTrackPathsReachableFromCurrentTrackPath());
    const std::vector<Ref<TrackPath>> endPaths = PathsAt(end);
    for (const Ref<TrackPath>& path : endPaths)
        if (std::ranges::find(trainPaths, path) != trainPaths.end())
            return;

    // From the piece that lies nearest to the end, or to any track that leads there.
    std::vector<Vector3> targets{end};
    // Paths at the end prove that a track piece stands there, so the lookup below can be used
    // without a check. Any acceptable track that it reaches will do as a target, since that is
    // connected with the end.
    if (!endPaths.empty())
    {
        targets.clear();
        for (const Ref<TrackPath>& path :
             OnlyAcceptable(m_GridHandler->GetTrackPieceComponentAtWorldPosition(end)->GetAllReachableTrackPaths()))
            targets.push_back(PlaceOf(*path));
    }
    Ref<TrackPath> nearest;
    Vector3 target;
    for (const Ref<TrackPath>& path : trainPaths)
        for (const Vector3 place : targets)
            if (!nearest || IsNearer(PlaceOf(*path), PlaceOf(*nearest), place))
            {
                nearest = path;
                target = place;
            }
    if (!nearest)
        return;
    std::optional<sStart> first = FindStart(nearest, target, start);
    // On failure the search falls back to the track under the train, and the tile at the start is
    // then allowed too.
    if (!first)
        first = FindStart(train->CurrentTrackPath(), target, {});
    if (first)
        CalculatePath(*first, target);
}

// The end of the path's piece that looks most towards the target. One tile can be left out: the train comes from there.
std::optional<GhostPath::sStart> GhostPath::FindStart(Ref<TrackPath> path, Vector3 target, std::optional<Vector3> notTowards) const
{
    const Ref<TrackPieceComponent> piece = path ? m_GridHandler->GetTrackPieceComponentAtWorldPosition(PlaceOf(*path)) : nullptr;
    std::optional<sStart> best;
    if (piece)
        for (const ConnectingAnchors& end : piece->ConnectingAnchorList())
        {
            const Vector3 beyond = end.m_GridConnector->Position();
            // The path itself must run through the end; a piece with several ways may have ends
            // that this path doesn't lead to.
            if (m_GridHandler->IsPointWithinGridBound(beyond, true) && end.m_TrackAnchor->ContainsTrackPath(path) &&
                !(notTowards && IsSamePlace(beyond, *notTowards)) && (!best || IsNearer(beyond, best->m_Connector, target)))
                best = sStart{piece, end.m_TrackAnchor, beyond};
        }
    return best;
}

// Tile by tile

void GhostPath::CalculatePath(sStart start, Vector3 target)
{
    // Stops at the target, at a dead end or after MAX_SHOWN_PATH_COUNT pieces and keeps what has
    // been laid so far; only a tile that can't be used takes the whole chain away.
    while (true)
    {
        m_ChosenAnchors.push_back(start.m_Anchor);
        // The connector gives the tile, the target the height, so a difference in level doesn't
        // upset the comparison with the target.
        const Vector3 place{start.m_Connector.x, target.y, start.m_Connector.z};
        const std::string wanted = FindWantedPiece(start.m_Piece->Owner()->Position(), *start.m_Anchor, place, target);
        if (wanted.empty())
            return;
        const Ref<GridObject> standing = m_GridHandler->GetGridObjectAtWorldPosition(place);
        if (standing && (TrackPieceCatalogue::DoesProvide(standing->ObjectID(), wanted) || IsAcceptable(standing, target)))
            m_Pieces.push_back(standing);
        else if (!AddGhost(standing, wanted, place))
            return Remove(true);
        if (IsSamePlace(place, target))
            return;

        const auto piece = m_Pieces.back()->GetGridComponent<TrackPieceComponent>();
        const std::optional<sStart> next = piece ? FindNextEnd(piece, target) : std::nullopt;
        if (!next)
            return;
        // Tested after the search for the next end: a chain that arrives with its twelfth piece is
        // complete and logs nothing.
        if (m_Pieces.size() >= MAX_SHOWN_PATH_COUNT)
            return LogError("MAX Ghost path Count Reached");
        start = *next;
    }
}

// One of its ways leads on from here, and towards the target.
bool GhostPath::IsAcceptable(Ref<GridObject> object, Vector3 target) const
{
    const auto piece = object->GetGridComponent<TrackPieceComponent>();
    if (!piece || TrackPieceCatalogue::IsAlwaysInacceptable(object))
        return false;
    // The last chosen end belongs to the tile before; an end of this piece at the same point is
    // the one that the train comes in by.
    const Vector3 entry = PlaceOf(*m_ChosenAnchors.back());
    for (const Ref<TrackAnchor>& anchor : piece->GetTrackPiece()->AnchorPoints())
        for (const Ref<TrackPath>& path : anchor->Paths())
            if (GenericFunctions::AreVectorSimilar(PlaceOf(*anchor), entry))
            {
                const Ref<SceneObject> exit = (anchor == path->StartAnchor() ? path->EndAnchor() : path->StartAnchor())->AnchorPosition();
                // Height is left out. With the exit at x = 2 looking to +x and the target at x =
                // 5, the product is 3 and the piece is taken; looking to -x it is -3.
                const Vector3 way{target.x - exit->Position().x, 0, target.z - exit->Position().z};
                if (Vector3::Dot(exit->Forward(), way) > 0)
                    return true;
            }
    return false;
}

bool GhostPath::AddGhost(Ref<GridObject> standing, std::string_view wantedPiece, Vector3 place)
{
    // Mere ground is no obstacle.
    const bool isTrack = standing && standing->GetGridComponent<TrackPieceComponent>();
    // Only plain track may get a ghost on top; this refusal makes CalculatePath drop the whole
    // chain.
    if (isTrack && !TrackPieceCatalogue::IsPlainTrack(standing->ObjectID()))
        return false;
    if (isTrack)
        wantedPiece = TrackPieceCatalogue::FindComplement(standing->ObjectID(), wantedPiece);
    const Ref<GridObject> ghost = BuilderItemLoader::LoadGridObject(std::string(wantedPiece), TEMPLATE_TRACKS_PATH);
    if (!ghost)
        return false;
    ghost->SetBoard(m_Board);
    ghost->ForceInit();
    ghost->SetToGhostState();
    // CalculatePath reads this place in its next round as the point from which the path comes.
    ghost->Owner()->SetPosition(place);
    ghost->LoadToGrid(true, true);
    m_Pieces.push_back(ghost);
    return true;
}

// None when the path has arrived at the target's own track, or all ends are behind it.
std::optional<GhostPath::sStart> GhostPath::FindNextEnd(Ref<TrackPieceComponent> piece, Vector3 target) const
{
    const auto isSameEnd = [](const ConnectingAnchors& end, Vector3 place)
    { return GenericFunctions::AreVectorSimilar(end.Position(), place); };
    std::optional<sStart> nearest;
    for (const ConnectingAnchors& end : piece->ConnectingAnchorList())
    {
        const Vector3 beyond = end.m_GridConnector->Position();
        // The end that the path came in by lies at the last chosen one, so it is passed over here
        // and the path can't turn back.
        if (!m_GridHandler->IsPointWithinGridBound(beyond, true) ||
            std::ranges::any_of(m_ChosenAnchors, [&](const Ref<TrackAnchor>& chosen) { return isSameEnd(end, PlaceOf(*chosen)); }))
            continue;
        // Track on the target tile already meets this end: the gap is closed, and no piece is
        // needed there. If that track has no end here, the target tile is handled like the others.
        if (const auto last = IsSamePlace(beyond, target) ? m_GridHandler->GetTrackPieceComponentAtWorldPosition(target) : nullptr;
            last && std::ranges::any_of(last->ConnectingAnchorList(),
                                        [&](const ConnectingAnchors& other) { return isSameEnd(other, end.Position()); }))
            return {};
        if (!nearest || IsNearer(beyond, nearest->m_Connector, target))
            nearest = sStart{piece, end.m_TrackAnchor, beyond};
    }
    return nearest;
}
}
