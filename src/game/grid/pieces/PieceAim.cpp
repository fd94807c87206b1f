/*
 * Works out what a finger points at by sending a ray from the build camera through it. The ray
 * first gathers pieces by their colliders, which are rough, and SeenAt then tells how far away a
 * piece is really seen, with INFINITY for not at all. On this rest the choice between overlapping
 * pieces and the rescue of cars that would land behind something high. FitIntoGap needs no finger:
 * it turns a stunt by the rails of the neighbouring tiles.
 */
#include "game/grid/pieces/PieceAim.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/RailsComponent.h"

namespace game
{
namespace
{
Ray SightAt(const GridHandler& handler, Vector2 finger) { return handler.BuildCamera()->ScreenRay({finger.x, finger.y, 0}); }

// By the boxes around them, the nearest first.
std::vector<Ref<GridObject>> PiecesAlong(const Ray& sight)
{
    std::vector<Ref<GridObject>> pieces;
    for (const sRayHit& hit : Physics::RayCastAll(sight, INFINITY, LayerMask({Global::PhysicsData::GridObject})))
        if (const Ref<GridObject> piece = hit.m_Collider->Owner()->GetAbove<GridObject>())
            pieces.push_back(piece);
    return pieces;
}

bool HasRails(const Ref<GridObject>& piece) { return piece && piece->GetGridComponent<RailsComponent>(); }

// Under the edge of the finger.
bool IsBrushed(const GridObject& piece, Vector2 finger)
{
    constexpr float HALF = 12;
    // For a finger at (100, 50) these are (88, 50), (112, 50), (100, 38) and (100, 62).
    constexpr Vector2 EDGE[] = {{-HALF, 0}, {HALF, 0}, {0, -HALF}, {0, HALF}};
    return std::ranges::any_of(EDGE, [&](Vector2 side) { return piece.SeenAt(finger + side) < INFINITY; });
}

// The finger is on it, under its arch or between its legs, and not beside it.
bool IsSeenAbove(const GridObject& piece, Vector2 finger)
{
    constexpr float STEP = 15;
    // Goes up the screen from the finger itself, so a piece directly under it counts at once.
    for (; finger.y < Screen::HEIGHT; finger.y += STEP)
        if (piece.SeenAt(finger) < INFINITY)
            return true;
    return false;
}
}

bool PieceAim::IsToyOrCar(const GridObject& piece) { return piece.IsCar() || piece.GridObjectType() == eGridObjectType::TOY; }

// The boxes around pieces are met before what is seen there. A finger means what it sees, unless it meets a car before that, brushes a
// toy or is under the arch of a stunt through which the track is seen.
bool PieceAim::IsMeantForAnother(const GridObject& piece, Vector2 finger)
{
    // A piece that comes from the tray is already in the hand, and without a board there is
    // nothing to compare it with.
    if (piece.IsDraggedOutOfTray() || !piece.GetBoard())
        return false;
    std::vector<Ref<GridObject>> pieces = PiecesAlong(SightAt(*piece.GetBoard()->GetGridHandler(), finger));
    // What is built after a booklet can't be taken: who touches it right beside an engine means that.
    if (piece.GetBoard()->IsBlueprint() && !piece.AssociatedTile())
        std::erase_if(pieces, [](const Ref<GridObject>& other) { return bool(other->AssociatedTile()); });
    // If none is really seen, all distances are INFINITY and the first piece is chosen, which is
    // the one whose box is nearest. With an empty list isMeant is never called, so the end is not
    // dereferenced.
    const auto seen = std::ranges::min_element(pieces, {}, [&](const Ref<GridObject>& other) { return other->SeenAt(finger); });
    const auto isMeant = [&](const Ref<GridObject>& other)
    {
        const eGridObjectType type = (*seen)->GridObjectType();
        if (other == *seen || type == eGridObjectType::TERRAIN)
            return true;
        if (IsToyOrCar(*other))
            return !IsToyOrCar(**seen) && (other->IsCar() || IsBrushed(*other, finger));
        return type == eGridObjectType::TRACK && other->GridObjectType() == eGridObjectType::STUNT && IsSeenAbove(*other, finger);
    };
    // Taken in the order of the boxes. Say a car's box is met first and a track behind it is what
    // the finger sees: the car is meant. A toy in its place must also be brushed, or the search
    // goes on to the track.
    const auto meant = std::ranges::find_if(pieces, isMeant);
    return meant != pieces.end() && *meant != Ref(&piece);
}

Ref<GridObject> PieceAim::FindGhost(const GridObject& piece, Vector2 finger)
{
    // The piece must be on a board, which is not checked here.
    for (const Ref<GridObject>& other : PiecesAlong(SightAt(*piece.GetBoard()->GetGridHandler(), finger)) | std::views::reverse)
        if (other->IsInGhostState() && other->ObjectID() == piece.ObjectID())
            return other;
    return {};
}

void PieceAim::FitIntoGap(GridObject& stunt)
{
    const Ref<GridHandler> handler = stunt.GetBoard() ? stunt.GetBoard()->GetGridHandler() : nullptr;
    const Ref<Tile> gap = handler ? handler->GetTileFromWorldPosition(stunt.Owner()->Position()) : nullptr;
    // A stunt that isn't oriented to track, or whose place is taken, keeps its angles.
    if (!stunt.IsOrientedToTrack() || !gap || gap->IsInGhostState() || !stunt.IsPlaceFree())
        return;
    const Vector3 middle = gap->Owner()->Position();
    const auto isMetFrom = [&](Vector3 side)
    {
        const Ref<GridObject> neighbour = handler->GetGridObjectAtWorldPosition(middle + side);
        const Ref<RailsComponent> track = neighbour ? neighbour->GetGridComponent<RailsComponent>() : nullptr;
        return track && track->LeadTo(middle);
    };
    // Counts the neighbours whose rails lead here. Rails from the left and right give 2 across and
    // 0 along, so the stunt turns to 90 degrees; a single one from the front gives 0 and 1, so it
    // turns to 0. A tie, such as 0 and 0 or 1 and 1, restores the former angles, but only on the
    // tile it was lifted from.
    const int across = isMetFrom({-1, 0, 0}) + isMetFrom({1, 0, 0}), along = isMetFrom({0, 0, -1}) + isMetFrom({0, 0, 1});
    if (across != along)
        stunt.Owner()->SetLocalAngles({0, across > along ? 90.0f : 0.0f, 0});
    else if (const auto& home = stunt.Hand().Home(); home && home->m_Tile == gap)
        stunt.Owner()->SetAngles(home->m_Angles);
}

void PieceAim::KeepOnRails(GridObject& car, const GridHandler& handler, Vector2 finger)
{
    const Vector3 place = car.Owner()->Position();
    // A car already above rails stays where it was let go.
    if (HasRails(handler.GetGridObjectAtWorldPosition(place)))
        return;
    const Ray sight = SightAt(handler, finger);
    for (const Ref<GridObject>& piece : PiecesAlong(sight))
        if (const float distance = HasRails(piece) ? piece->SeenAt(finger) : INFINITY; distance < INFINITY)
            if (const Vector3 seen = sight.At(distance); HasRails(handler.GetGridObjectAtWorldPosition(seen)))
                return car.Owner()->SetPosition({seen.x, place.y, seen.z});
}
}
