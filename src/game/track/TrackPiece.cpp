/*
 * Gathers the paths of a piece through its anchors, and makes or prunes the id links between
 * paths. Linking works both ways and ignores what is already there. RegenerateLinks only takes
 * links away: first those to paths that no longer meet, then those within the piece.
 */
#include "game/track/TrackPiece.h"

#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackPiece, m_AnchorPoints)

template <class Call>
void TrackPiece::ForPaths(Call call) const
{
    // A path listed at two of the anchors is visited twice, so the call has to bear repetition.
    for (const Ref<TrackAnchor>& anchor : m_AnchorPoints)
        if (anchor)
            for (const Ref<TrackPath>& path : anchor->Paths())
                call(path);
}

const std::vector<std::string>& TrackPiece::PathIDs() const
{
    std::vector<std::string>& ids = m_CachedAllPathIDs;
    ids.clear();
    ForPaths(
        [&](Ref<TrackPath> path)
        {
            // Drops the repeats that come from a path's second end.
            if (std::find(ids.begin(), ids.end(), path->Id()) == ids.end())
                ids.push_back(path->Id());
        });
    return ids;
}

std::vector<std::string> TrackPiece::GetConnectingPathIDs() const
{
    std::vector<std::string> ids;
    ForPaths([&](Ref<TrackPath> path) { std::ranges::copy(path->ConnectingPaths(), std::back_inserter(ids)); });
    return ids;
}

// Links

void TrackPiece::AssignPathAnchors(const TrackAnchor& one, const TrackAnchor& other)
{
    for (const Ref<TrackPath>& path : one.Paths())
        for (const Ref<TrackPath>& next : other.Paths())
        {
            // Two paths at one end and three at the other make six pairs, each linked in both
            // directions.
            path->AddConnectingPath(next->Id());
            next->AddConnectingPath(path->Id());
        }
}

void TrackPiece::RegenerateLinks()
{
    UpdateSnapping();
    CheckForCircularPath();
}

void TrackPiece::UpdateSnapping() { ForPaths(&TrackPiece::CheckSnappingForAnchor); }

void TrackPiece::CheckForCircularPath()
{
    // Called for its side effect: it fills the cached list that the loop below reads. The list
    // also holds each path's own id, so a link to itself goes too.
    PathIDs();
    ForPaths(
        [this](Ref<TrackPath> path)
        {
            for (const std::string& id : m_CachedAllPathIDs)
                path->RemoveConnectingPath(id);
        });
}

void TrackPiece::CheckSnappingForAnchor(Ref<TrackPath> path)
{
    const auto doMeet = [&](const TrackPath& other)
    {
        return std::ranges::any_of(path->Anchors(), [&](const Ref<TrackAnchor>& end)
                                   { return std::ranges::any_of(other.Anchors(), std::bind_front(&TrackController::DoMeet, end)); });
    };
    // Runs over a copy, because removing an id changes the path's own list during the loop.
    for (const std::string& id : std::vector(path->ConnectingPaths()))
    {
        const Ref<TrackPath> other = TrackController::Instance()->GetTrackPath(id);
        // A link stays only if its id is known, belongs to another path, and any end of one meets
        // any end of the other.
        if (other && other != path && doMeet(*other))
            continue;
        path->RemoveConnectingPath(id);
        // The way back goes as well, or the other path would still lead here.
        if (other)
            other->RemoveConnectingPath(path->Id());
    }
}
}
