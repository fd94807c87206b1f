/*
 * Finds paths by id and works out where a vehicle goes when it leaves one. The end of the path
 * nearest to the vehicle is the one it leaves by, and connecting paths with an anchor at that end
 * are the candidates. GetNextTrackPath and PreviewNextTrackPath share one search, in which the
 * anchor that is met decides, after a look for dead ends if asked. GetNextLeftTrackPath compares
 * how far the candidates bend instead.
 */
#include "game/track/TrackController.h"

#include "game/track/TrackAnchor.h"
#include "game/track/TrackConfig.h"
#include "game/track/TrackPath.h"
#include "game/track/TrackPiece.h"

namespace game
{
ENGINE_FIELDS(TrackController)

std::size_t TrackController::Count() { return TrackPath::All().size(); }

Ref<TrackPath> TrackController::GetTrackPath(const std::string& id) const
{
    // An id without a path gives none, and the searches below pass over such connections.
    const auto found = TrackPath::All().find(id);
    return found == TrackPath::All().end() ? Ref<TrackPath>() : found->second;
}

Ref<TrackPiece> TrackController::GetTrackPiece(const std::string& pathId) const
{
    const Ref<TrackPath> path = GetTrackPath(pathId);
    return path ? path->Owner()->GetAbove<TrackPiece>() : nullptr;
}

// The way on

bool TrackController::DoMeet(Ref<TrackAnchor> one, Ref<TrackAnchor> other)
{
    // Only the places count, not where the ends look. Exactly the snap distance still meets.
    return Vector3::Distance(one->AnchorPosition()->Position(), other->AnchorPosition()->Position()) <=
           TrackConfig::TRACK_PIECE_SNAP_DISTANCE;
}

Ref<TrackPath> TrackController::GetNextTrackPath(Vector3 vehiclePosition, Ref<TrackPath> currentPath, bool doCycle, bool checkForDeadEnd)
{
    return FindNextTrackPath(vehiclePosition, currentPath, doCycle, checkForDeadEnd, false);
}

Ref<TrackPath> TrackController::PreviewNextTrackPath(Vector3 vehiclePosition, Ref<TrackPath> currentPath, bool doCycle,
                                                     bool checkForDeadEnd)
{
    return FindNextTrackPath(vehiclePosition, currentPath, doCycle, checkForDeadEnd, true);
}

Ref<TrackAnchor> TrackController::FindEndAnchorOnTrackPath(Vector3 position, Ref<TrackPath> path)
{
    // Stays empty without a path, which the callers take as no way on. When two ends are equally
    // near, the first one wins.
    Ref<TrackAnchor> nearest;
    float least = std::numeric_limits<float>::infinity();
    if (path)
        for (const Ref<TrackAnchor>& anchor : path->Anchors())
            if (const float distance = Vector3::Distance(anchor->AnchorPosition()->Position(), position); distance < least)
            {
                least = distance;
                nearest = anchor;
            }
    return nearest;
}

Ref<TrackPath> TrackController::FindNextTrackPath(Vector3 position, Ref<TrackPath> current, bool doCycle, bool checkForDeadEnd,
                                                  bool isPreview) const
{
    const Ref<TrackAnchor> end = FindEndAnchorOnTrackPath(position, current);
    if (!end)
        return {};
    for (const std::string& id : current->ConnectingPaths())
    {
        const Ref<TrackPath> connected = GetTrackPath(id);
        // A closed path is passed over before its anchors are looked at, so it costs no junction a
        // turn.
        if (!connected || !connected->IsPathActive())
            continue;
        for (const Ref<TrackAnchor>& target : connected->Anchors())
        {
            if (!DoMeet(target, end))
                continue;
            // ChoosePath may move the turn on, even several times while it tries for dead ends. A
            // preview puts it back, so that the real call afterwards starts from the same turn.
            const int turn = target->CurrentPathIndex();
            const Ref<TrackPath> next = ChoosePath(*target, end, current, connected, doCycle, checkForDeadEnd);
            if (isPreview)
                target->SetCurrentPathIndex(turn);
            if (next)
                return next;
            // One end that meets is enough for a path. If it yields nothing, the next connecting
            // path is tried.
            break;
        }
    }
    return {};
}

Ref<TrackPath> TrackController::ChoosePath(TrackAnchor& target, Ref<TrackAnchor> end, Ref<TrackPath> current, Ref<TrackPath> connected,
                                           bool doCycle, bool checkForDeadEnd) const
{
    // The check is a preference and not a condition: when no path is found to lead on, the
    // anchor's ordinary choice is still returned and the vehicle runs into the dead end.
    if (checkForDeadEnd)
        if (const Ref<TrackPath> next = FindNonDeadEndPath(target, end, current, connected, doCycle))
            return next;
    return target.GetTrackPath(connected, doCycle);
}

// Tries the junction's paths in turn, until one leads on at its far end. Each try uses up a turn.
Ref<TrackPath> TrackController::FindNonDeadEndPath(TrackAnchor& target, Ref<TrackAnchor> end, Ref<TrackPath> current,
                                                   Ref<TrackPath> connected, bool doCycle) const
{
    for (std::size_t attempt = 0; attempt < target.Paths().size(); ++attempt)
    {
        const Ref<TrackPath> candidate = target.GetTrackPath(connected, doCycle);
        for (const Ref<TrackAnchor>& far : candidate->Anchors())
        {
            // This is the end at which the vehicle comes in; only the far one can show whether the
            // path leads on.
            if (DoMeet(far, end))
                continue;
            // Looks just one path further. The dead end check is off here, which keeps the two
            // methods from calling each other without end, and so is the cycling, so that this
            // look uses up no turn there. A way that leads straight back onto the current path
            // does not count.
            const Ref<TrackPath> beyond = FindNextTrackPath(far->AnchorPosition()->Position(), candidate, false, false, false);
            if (beyond && beyond != current)
                return candidate;
        }
    }
    return {};
}

std::vector<Ref<TrackPath>> TrackController::GetNextTrackPaths(Vector3 position, Ref<TrackPath> currentPath) const
{
    std::vector<Ref<TrackPath>> next;
    const Ref<TrackAnchor> end = FindEndAnchorOnTrackPath(position, currentPath);
    if (!end)
        return next;
    // Unlike the search for a single path, this lists closed paths too and leaves the turns alone.
    // A path with both ends at this place is listed twice.
    for (const std::string& id : currentPath->ConnectingPaths())
        if (const Ref<TrackPath> path = GetTrackPath(id))
            for (const Ref<TrackAnchor>& anchor : path->Anchors())
                if (DoMeet(anchor, end))
                    next.push_back(path);
    return next;
}

Ref<TrackPath> TrackController::GetNextLeftTrackPath(Vector3 vehiclePosition, Ref<TrackPath> currentPath, Vector3 left, bool doCycle,
                                                     bool checkForDeadEnd) const
{
    const Ref<TrackAnchor> end = FindEndAnchorOnTrackPath(vehiclePosition, currentPath);
    const auto isHere = [&](const Ref<TrackAnchor>& anchor) { return DoMeet(anchor, end); };
    Ref<TrackPath> leftmost, choice;
    // What ends further to the right than this is left to the junction.
    float furthest = -1;
    // Without an end the list is empty, so isHere never gets to use a missing anchor.
    for (const std::string& id : end ? currentPath->ConnectingPaths() : std::vector<std::string>())
    {
        const Ref<TrackPath> path = GetTrackPath(id);
        if (!path || !path->IsPathActive() || std::ranges::none_of(path->Anchors(), isHere))
            continue;
        // The fallback, for when no path passes the test of the bend below. Each path that meets
        // here replaces it, so the last one stands.
        choice = (*std::ranges::find_if(path->Anchors(), isHere))->GetTrackPath(path, doCycle);
        // A path with all its ends at this place has no far end to measure and can only serve as
        // the fallback.
        const auto far = std::ranges::find_if_not(path->Anchors(), isHere);
        if (far == path->Anchors().end())
            continue;
        const Vector3 place = (*far)->AnchorPosition()->Position();
        // How far the far end lies to the left of the junction. With left as {-1, 0, 0}, a far end
        // 2 to the left gives 2, one straight ahead gives 0, and one 2 to the right gives -2,
        // which does not pass the starting value of -1. The values are distances only if left has
        // length 1.
        const float bend = Vector3::Dot(place - end->AnchorPosition()->Position(), left);
        // The search beyond comes last, so it runs only for a path that would otherwise take the
        // lead.
        if (bend <= furthest || (checkForDeadEnd && !FindNextTrackPath(place, path, false, false, false)))
            continue;
        furthest = bend;
        leftmost = path;
    }
    return leftmost ? leftmost : choice;
}

bool TrackController::IsPointOnPath(Ref<TrackPath> path, Vector3 point, float minimumDistance, float ratioIncrement)
{
    // The ratio is multiplied out from a whole step and not added up, so rounding errors don't
    // gather. An increment of 0.25 tries five places, from 0 to 1, while 0.3 stops at 0.9 and
    // leaves the end untried. It must be above zero, as otherwise the ratio never passes 1 and a
    // point off the path keeps the loop going.
    for (int step = 0; float(step) * ratioIncrement <= 1; ++step)
        if (Vector3::Distance(path->GetPointOnPath(float(step) * ratioIncrement), point) <= minimumDistance)
            return true;
    return false;
}
}
