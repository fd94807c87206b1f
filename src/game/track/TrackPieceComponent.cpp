/*
 * Joins a piece of track to its neighbours when it is put down, and answers where its ends are
 * open and where something can land on it. Each end has a grid connector, whose position tells
 * which tile to look at, and a track anchor, whose position decides whether two ends meet. Joined
 * paths store each other's ids, and m_Bumpers holds one bumper for each end that was closed. The
 * search for a ring starts only after the ends have been stitched, as it needs the new links.
 */
#include "game/track/TrackPieceComponent.h"

#include "core/time/StoppableRoutine.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/pieces/effects/PopUp.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/LoopPayoffProb.h"
#include "game/track/PathFinding.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPieceConfigurationHandler.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackPieceComponent, m_TrackPiece, m_Anchors)

namespace
{
// An end that a larger piece closes lies this close to the other one.
constexpr float CLOSED_END_DISTANCE = 0.05f;
// Something that flies in lands on an end that looks against its direction, or along it: so much at least.
constexpr float LANDING_DOT_PRODUCT = 0.85f;

float DistanceBetween(Ref<TrackAnchor> one, Ref<TrackAnchor> other)
{
    return Vector3::Distance(one->AnchorPosition()->Position(), other->AnchorPosition()->Position());
}
}

Ref<TrackPieceComponent> TrackPieceComponent::On(Ref<Tile> tile)
{
    const Ref<GridObject> piece = tile ? tile->SnappedObject() : nullptr;
    return piece ? piece->GetGridComponent<TrackPieceComponent>() : nullptr;
}

// An end of a neighbour lies exactly here. One object can be left out of account.
bool TrackPieceComponent::IsConnected(const ConnectingAnchors& end, Ref<GridObject> excepted)
{
    const Ref<Board> board = Board::Current();
    const Vector3 beyond = end.m_GridConnector->Position();
    // An end that points off the grid counts as unconnected, and so does every end while there is
    // no current board.
    if (!board || !board->GetGridHandler()->IsPointWithinGridBound(beyond, false))
        return false;
    const Ref<GridObject> neighbour = board->GetGridHandler()->GetGridObjectAtWorldPosition(beyond);
    if (!neighbour || neighbour == excepted)
        return false;
    const auto track = neighbour->GetGridComponent<TrackPieceComponent>();
    // The ends are compared with ==, not within ANCHOR_SNAP_DISTANCE as in StitchTrackPieces. No
    // links between paths are looked at, so this also works for a piece that has not been
    // stitched.
    return track && std::ranges::any_of(track->ConnectingAnchorList(),
                                        [&](const ConnectingAnchors& other) { return other.Position() == end.Position(); });
}

// Paths that already have a component keep it. Through this link DetachTrackPiece gets from a
// neighbour's path to the piece that must close its ends.
void TrackPieceComponent::OnCreate()
{
    Super::OnCreate();
    for (const Ref<CustomTrackPath>& path : Owner()->GetAllBelow<CustomTrackPath>(true))
        if (!path->GetTrackPieceComponent())
            path->SetTrackPieceComponent(this);
}

// Only the map is emptied here. The bumper objects were attached to the owner in AddBumper and are
// not destroyed one by one.
void TrackPieceComponent::OnDestroy()
{
    m_Bumpers.clear();
    Super::OnDestroy();
}

Ref<SceneObject> TrackPieceComponent::Rails() const { return m_TrackPiece ? m_TrackPiece->Owner() : nullptr; }

// A ghost has no knobs to press.
void TrackPieceComponent::SetGhostMode(bool ghostMode)
{
    Super::SetGhostMode(ghostMode);
    if (const Ref<TrackPieceConfigurationHandler> knobs = Get<TrackPieceConfigurationHandler>())
        knobs->SetVisible(!ghostMode);
}

void TrackPieceComponent::ScalePunchGhostVisuals() { PopUp(m_AutoLoadedVisuals); }

// Joining

void TrackPieceComponent::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    m_IsOnBoard = true;
    for (const ConnectingAnchors& end : m_Anchors)
        TryTrackStitching(*gridHandler, end);
    // Comes after the loop over the ends, since a ring that this piece closes exists only once its
    // last end is stitched.
    Start(FindLoop());
}

// There are three outcomes. An end that looks off the grid, or at a tile without track, gets a
// bumper. One that looks at a neighbour with track is handed on to StitchTrackPieces. One that
// looks at a place within the grid where there is no tile is left as it is.
void TrackPieceComponent::TryTrackStitching(GridHandler& gridHandler, const ConnectingAnchors& end)
{
    const Vector3 beyond = end.m_GridConnector->Position();
    if (gridHandler.IsPointWithinGridBound(beyond, false))
    {
        if (!gridHandler.GetTileFromWorldPosition(beyond))
            return;
        if (const Ref<TrackPieceComponent> neighbour = gridHandler.GetTrackPieceComponentAtWorldPosition(beyond))
            return StitchTrackPieces(end, *neighbour);
    }
    AddBumper(end.m_TrackAnchor);
}

void TrackPieceComponent::StitchTrackPieces(const ConnectingAnchors& end, TrackPieceComponent& neighbour)
{
    // A neighbour on the right tile is not enough, as its track may end at another side. With a
    // snap distance of 0.1, ends 0.08 apart are joined; if the nearest is 0.15 away, this end gets
    // a bumper.
    bool isJoined = false;
    for (const Ref<TrackAnchor>& anchor : neighbour.m_TrackPiece->AnchorPoints())
        if (DistanceBetween(anchor, end.m_TrackAnchor) <= ANCHOR_SNAP_DISTANCE)
        {
            StitchTrackPaths(end.m_TrackAnchor, neighbour, anchor);
            isJoined = true;
        }
    if (!isJoined)
        AddBumper(end.m_TrackAnchor);
}

// Where two junctions meet, every path of one leads to every path of the other.
void TrackPieceComponent::StitchTrackPaths(Ref<TrackAnchor> end, TrackPieceComponent& neighbour, Ref<TrackAnchor> neighbourEnd)
{
    // Links are stored on both sides, so that cars can cross the joint either way. Two paths here
    // and three there make six pairs, with up to twelve ids added. A bumper goes only when an id
    // was really added on its side.
    for (const Ref<TrackPath>& path : end->Paths())
        for (const Ref<TrackPath>& other : neighbourEnd->Paths())
        {
            if (path->AddConnectingPath(other->Id()))
                RemoveBumper(end);
            if (other->AddConnectingPath(path->Id()))
                neighbour.RemoveBumper(neighbourEnd);
        }
}

// One bumper for each anchor at most. CloseEndsTowards relies on this when it comes by the same
// end again.
void TrackPieceComponent::AddBumper(Ref<TrackAnchor> anchor)
{
    if (m_Bumpers.contains(anchor))
        return;
    // Made at the end that it closes, and kept by the piece.
    const Ref<SceneObject> bumper = Instantiate(Load<SceneObject>(BUMPER_TEMPLATE_PATH), anchor->Owner());
    bumper->AttachKeepingWorld(Owner());
    m_Bumpers[anchor] = bumper;
}

void TrackPieceComponent::RemoveBumper(Ref<TrackAnchor> anchor)
{
    const auto found = m_Bumpers.find(anchor);
    if (found == m_Bumpers.end())
        return;
    // Must come before the erase, which makes the iterator invalid.
    Destroy(found->second);
    m_Bumpers.erase(found);
}

// Takes bumpers away from the neighbours' ends that lie against this piece. It adds none, leaves
// this piece's own alone and doesn't touch the links between paths.
void TrackPieceComponent::RefreshConnectingBumpers()
{
    const Ref<Board> board = m_AssociatedGridObject ? GetGridObject()->GetBoard() : nullptr;
    const Ref<GridHandler> gridHandler = board ? board->GetGridHandler() : nullptr;
    if (!gridHandler)
        return;
    for (const ConnectingAnchors& end : m_Anchors)
    {
        const Ref<TrackPieceComponent> neighbour = gridHandler->GetTrackPieceComponentAtWorldPosition(end.m_GridConnector->Position());
        if (!neighbour)
            continue;
        for (const ConnectingAnchors& other : neighbour->m_Anchors)
            if (DistanceBetween(other.m_TrackAnchor, end.m_TrackAnchor) <= CLOSED_END_DISTANCE)
                neighbour->RemoveBumper(other.m_TrackAnchor);
    }
}

// Measures from the connectors, which lie beyond the ends, so the question is whether an end looks
// at this middle. A distance of exactly 0.1 still counts.
bool TrackPieceComponent::LeadTo(Vector3 middle) const
{
    return std::ranges::any_of(m_Anchors, [&](const ConnectingAnchors& end)
                               { return Vector3::Distance(end.m_GridConnector->Position(), middle) <= ANCHOR_SNAP_DISTANCE; });
}

// A ring of track is worth a cheer, but only where the child plays.
Routine TrackPieceComponent::FindLoop()
{
    co_yield WaitIfPaused(true);
    if (!IsInGameScene())
        co_return;
    // Asked only after the wait, so that the board is the one the piece has when the search really
    // starts.
    const Ref<Board> board = m_AssociatedGridObject ? GetGridObject()->GetBoard() : nullptr;
    if (!board || !board->IsVisualLoaded())
        co_return;

    const std::vector<std::string> loop = PathFinding::FindLoop(m_TrackPiece);
    const Ref<LoopPayoffProb> payoff = board->Part<LoopPayoffProb>();
    if (loop.empty() || !payoff)
        co_return;
    payoff->StartPayoff(loop);
    *Global::VOData::FIRST_LOOP_FOUND = true;
}

// Where something lands

Ref<TrackAnchor> TrackPieceComponent::FindFacingAnchor(Vector3 direction) const
{
    Ref<TrackAnchor> facing;
    float most = LANDING_DOT_PRODUCT;
    // The best match wins, and the first of equals. The second condition lets in a dot product of
    // exactly 0.85, but only while nothing has been found. With 0.85, 0.9 and 0.9 in a row, the
    // second anchor is returned. Between unit vectors, 0.85 is an angle of about 32 degrees.
    for (const Ref<TrackAnchor>& anchor : m_TrackPiece->AnchorPoints())
        if (const float dot = Vector3::Dot(anchor->AnchorPosition()->Forward(), direction); dot > most || (!facing && dot == most))
        {
            most = dot;
            facing = anchor;
        }
    return facing;
}

Ref<TrackPath> TrackPieceComponent::GetBestOrientedPath(Ref<SceneObject> reference, Ref<SceneObject> referencePosition,
                                                        float maxDistance) const
{
    const Vector3 direction = reference->Forward();
    // The end that something comes in by looks against it.
    const Ref<TrackAnchor> entry = FindFacingAnchor(-direction);
    // An end that looks along the direction is only second choice, for when none looks against it.
    const Ref<TrackAnchor> anchor = entry ? entry : FindFacingAnchor(direction);
    if (!anchor)
        return {};
    // In the menu a layout is larger than its tiles say.
    if (referencePosition && anchor->AnchorPosition()->ToLocal(referencePosition->Position()).Length() > maxDistance)
        return {};

    const auto leadsOn = [&](const Ref<TrackPath>& path, float leastDot)
    {
        return std::ranges::any_of(path->Anchors(), [&](const Ref<TrackAnchor>& other)
                                   { return other != anchor && Vector3::Dot(direction, other->AnchorPosition()->Forward()) >= leastDot; });
    };
    const std::vector<Ref<TrackPath>>& paths = anchor->Paths();
    // With a single path there is nothing to choose, so it is taken whatever way its other end
    // looks.
    if (paths.size() == 1)
        return paths.front();
    // Two rounds. The first wants a path whose other end looks along the flight, by at least 0.85.
    // The second takes the first path that has another end at all, so a sharp bend is still better
    // than nothing. Within a round the order of the paths decides.
    for (const float leastDot : {LANDING_DOT_PRODUCT, -INFINITY})
        for (const Ref<TrackPath>& path : paths)
            if (leadsOn(path, leastDot))
                return path;
    return {};
}

// Pointing it out

void TrackPieceComponent::HighlightTrack(bool isStart, float duration)
{
    static constexpr Colour GREY{0.5f, 0.5f, 0.5f};
    // A tween that still runs would go on writing its own tint against the new one.
    m_Highlight.Kill();
    m_Highlight = Animate(
        this, [isStart] { return isStart ? 0.0f : 1.0f; }, [this](float ratio) { AddHighlight(Lerp(WHITE, GREY, ratio), true); },
        isStart ? 1 : 0, duration);
}

Routine TrackPieceComponent::HighlightAndBack(float duration)
{
    co_yield WaitIfPaused(true);
    // Tints first, then takes the tint back, each within the full duration: 0.5 seconds make about
    // one second in all. RemoveHighlight comes last, as the second tween ends at white but leaves
    // the highlight on.
    for (const bool isStart : {true, false})
    {
        HighlightTrack(isStart, duration);
        co_yield m_Highlight.ToEnd();
    }
    RemoveHighlight();
}

// A path that an earlier one already reached is not followed again. The lists are appended whole,
// though, so two paths that don't reach each other but both lead to a third bring it in twice.
std::vector<Ref<TrackPath>> TrackPieceComponent::GetAllReachableTrackPaths() const
{
    std::vector<Ref<TrackPath>> reachable;
    for (const std::string& id : std::vector(m_TrackPiece->PathIDs()))
        if (const Ref<TrackPath> path = TrackController::Instance()->GetTrackPath(id);
            path && std::ranges::find(reachable, path) == reachable.end())
            std::ranges::copy(path->GetAllReachableTrackPaths(), std::back_inserter(reachable));
    return reachable;
}

std::vector<ConnectingAnchors> TrackPieceComponent::GetAllUnconnectedAnchors(Ref<GridObject> excepted) const
{
    std::vector<ConnectingAnchors> open;
    // An end towards the excepted object counts as open, as if that object were not there.
    for (const ConnectingAnchors& end : m_Anchors)
        if (!IsConnected(end, excepted))
            open.push_back(end);
    return open;
}
}
