/*
 * Searches depth first for a closed ring of paths through a piece. FindLoop starts a fresh search
 * from each path of the piece until one succeeds. Follow walks on through the connecting paths and
 * steps back from dead ends, with m_Chain holding the way taken so far. On success the chain is
 * left standing and becomes the result.
 */
#include "game/track/PathFinding.h"

#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"
#include "game/track/TrackPiece.h"

#include <algorithm>

namespace game
{
std::vector<std::string> PathFinding::FindLoop(Ref<TrackPiece> piece)
{
    const Ref<TrackController> controller = TrackController::Instance();
    if (!piece || !controller)
        return {};
    for (const std::string& id : std::vector(piece->PathIDs()))
    {
        const Ref<TrackPath> first = controller->GetTrackPath(id);
        // One direction is enough: every ring can be driven both ways.
        PathFinding search(*controller);
        search.m_Start = first->StartAnchor();
        if (!search.Follow(first, first->EndAnchor()))
            continue;
        std::vector<std::string> ids;
        for (const Ref<TrackPath>& path : search.m_Chain)
            ids.push_back(path->Id());
        return ids;
    }
    return {};
}

// Drives out of a path through one of its ends, and on as far as it leads.
bool PathFinding::Follow(Ref<TrackPath> path, Ref<TrackAnchor> exit)
{
    // The marks stay when the search steps back, so a path is left at most once through each end
    // and the search must finish.
    if (!m_Tried.insert({path, exit}).second)
        return false;
    m_Chain.push_back(path);
    for (const std::string& id : path->ConnectingPaths())
    {
        const Ref<TrackPath> next = m_Controller.GetTrackPath(id);
        if (!next)
            continue;
        for (const Ref<TrackAnchor>& entry : next->Anchors())
        {
            if (!TrackController::DoMeet(entry, exit))
                continue;
            if (ClosesLoop(*next, entry))
                return true;
            const Ref<TrackAnchor> further = entry == next->StartAnchor() ? next->EndAnchor() : next->StartAnchor();
            // A path already in the chain is not entered again, so the first one can be reached
            // only through ClosesLoop.
            if (std::ranges::find(m_Chain, next) == m_Chain.end() && Follow(next, further))
                return true;
        }
    }
    m_Chain.pop_back();
    return false;
}

// Two ways through one neighbour, there and back, are no ring.
bool PathFinding::ClosesLoop(const TrackPath& path, Ref<TrackAnchor> entry) const
{
    const auto pieceOf = [](const TrackPath& way) { return way.Owner()->GetAbove<TrackPiece>(); };
    // The first path must be entered at its start, as it was left through its end. With paths A, B
    // and C, the ring is refused when B and C belong to the same piece. The size is tested before
    // m_Chain[1] is read.
    return path.Id() == m_Chain.front()->Id() && entry == m_Start && m_Chain.size() > 2 && pieceOf(*m_Chain[1]) != pieceOf(*m_Chain.back());
}
}
