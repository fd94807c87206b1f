/*
 * Searches the track in equal steps, so that the order of arrival is the order of length. At the
 * end of a path a probe takes the first way it has not been on and has a new probe made for each
 * of the others. Every probe keeps its own list of visited ids, which a branch copies from its
 * parent, and this list both prevents circles and becomes the route when the probe arrives.
 */
#include "game/freedrive/NavigationProbe.h"

#include "game/freedrive/PointOfInterest.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(NavigationProbe)

void NavigationProbe::Seek(Ref<PointOfInterest> place, Ref<TrackPath> include)
{
    m_PointOfInterest = place;
    m_Include = include;
}

// The path that the search began on is not in the list, so a probe can come back over it once.
bool NavigationProbe::HasVisited(const TrackPath& path) const
{
    return std::ranges::find(m_VisitedTrackIds, path.Id()) != m_VisitedTrackIds.end();
}

// Being on the place's path is enough, wherever on it the place lies. Where a path must be
// included, the probe drives on until that has been visited as well.
bool NavigationProbe::HasArrived() const
{
    return CurrentTrackPath() == m_PointOfInterest->Path() && (!m_Include || HasVisited(*m_Include));
}

// The time is left out on purpose of equal speed: a step has the same length for all probes,
// whatever the frame rate.
bool NavigationProbe::UpdateProbe(float)
{
    // So fast is every one of them.
    constexpr float STEP = 1;
    // Arrival is tested before moving, so a probe that enters the right path reports it one step
    // later.
    if (!HasArrived())
        return MoveBy(STEP);
    // The handler may destroy this probe, so nothing of it is used after the event.
    m_OnArrived.Raise(this);
    return false;
}

// A probe that comes to a path which it knows has gone in a circle.
Ref<TrackPath> NavigationProbe::GetNextTrackPath()
{
    std::vector<Ref<TrackPath>> ways = TrackController::Instance()->GetNextTrackPaths(ExitPosition(), CurrentTrackPath());
    std::erase_if(ways, [this](const Ref<TrackPath>& path) { return HasVisited(*path); });
    // An empty Ref means a dead end, or that all ways from here are known.
    if (ways.empty())
        return {};
    // Branches have to be made before this probe notes its own way, since they copy its list. With
    // a visited and b and c ahead, the branch gets a, c and this one a, b. When no more probes can
    // be had, that way is left out.
    for (std::size_t i = 1; i < ways.size(); ++i)
        if (const Ref<NavigationProbe> branch = m_Spawn())
            branch->Branch(*this, ways[i], ExitPosition());
    m_VisitedTrackIds.push_back(ways.front()->Id());
    return ways.front();
}

// Called on a probe that has just been made, in place of StartFrom. The joint tells which way
// along the new path leads off from the junction.
void NavigationProbe::Branch(const NavigationProbe& parent, Ref<TrackPath> path, Vector3 joint)
{
    Seek(parent.m_PointOfInterest, parent.m_Include);
    m_VisitedTrackIds = parent.m_VisitedTrackIds;
    m_VisitedTrackIds.push_back(path->Id());
    PlaceOn(path, 0, LeadsToEnd(*path, joint));
}
}
