#pragma once

#include "game/freedrive/Probe.h"

namespace game
{
class PointOfInterest;

// Looks for the way to a place. Where the track parts it goes one way and sends others along the rest; since all are equally fast,
// the first to arrive has come the shortest way.
class NavigationProbe : public Probe
{
    ENGINE_CLASS(NavigationProbe, Probe)

public:
    // Makes another one for a junction. None when there are too many already.
    std::function<Ref<NavigationProbe>()> m_Spawn;

    // `include`: a path that the way must lead over; none for any way.
    void Seek(Ref<PointOfInterest> place, Ref<TrackPath> include);
    // The paths that it has come by, after that which it began on.
    const std::vector<std::string>& VisitedTrackIds() const { return m_VisitedTrackIds; }
    bool UpdateProbe(float seconds) override;

protected:
    Ref<TrackPath> GetNextTrackPath() override;

private:
    void Branch(const NavigationProbe& parent, Ref<TrackPath> path, Vector3 joint);
    bool HasArrived() const;
    bool HasVisited(const TrackPath& path) const;

    Ref<PointOfInterest> m_PointOfInterest;
    Ref<TrackPath> m_Include;
    std::vector<std::string> m_VisitedTrackIds;
};
}
