#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
class TrackAnchor;
class TrackPath;
class TrackPiece;

// Says where a train goes on at the end of its path.
class TrackController : public SingletonComponent<TrackController>
{
    ENGINE_CLASS(TrackController, SingletonComponent<TrackController>)

public:
    static std::size_t Count();
    // None for an unknown id.
    Ref<TrackPath> GetTrackPath(const std::string& id) const;
    // That a path is a part of.
    Ref<TrackPiece> GetTrackPiece(const std::string& pathId) const;

    // The way on for a train at this place of its path, through the nearer end. None where the track ends. A junction's turn is
    // used up with doCycle; paths that lead nowhere are passed over as long as there are others.
    Ref<TrackPath> GetNextTrackPath(Vector3 vehiclePosition, Ref<TrackPath> currentPath, bool doCycle = true, bool checkForDeadEnd = true);
    // The same answer, and nothing is used up.
    Ref<TrackPath> PreviewNextTrackPath(Vector3 vehiclePosition, Ref<TrackPath> currentPath, bool doCycle = true,
                                        bool checkForDeadEnd = true);
    // All ways on, also those that are switched off. One that meets this end with both of its own stands there twice.
    std::vector<Ref<TrackPath>> GetNextTrackPaths(Vector3 position, Ref<TrackPath> currentPath) const;
    // For vehicles that keep to the left: the way on that bends furthest to their left side, or a junction's own choice.
    Ref<TrackPath> GetNextLeftTrackPath(Vector3 vehiclePosition, Ref<TrackPath> currentPath, Vector3 left, bool doCycle = true,
                                        bool checkForDeadEnd = true) const;
    // Whether a place is at most so far from a path, as seen at steps of it.
    static bool IsPointOnPath(Ref<TrackPath> path, Vector3 point, float minimumDistance = 4, float ratioIncrement = 0.01f);

    // The nearer end of the path; the start when both are equally near.
    static Ref<TrackAnchor> FindEndAnchorOnTrackPath(Vector3 position, Ref<TrackPath> path);
    // Two ends of track lie at one place.
    static bool DoMeet(Ref<TrackAnchor> one, Ref<TrackAnchor> other);

private:
    Ref<TrackPath> FindNextTrackPath(Vector3 position, Ref<TrackPath> current, bool doCycle, bool checkForDeadEnd, bool isPreview) const;
    Ref<TrackPath> ChoosePath(TrackAnchor& target, Ref<TrackAnchor> end, Ref<TrackPath> current, Ref<TrackPath> connected, bool doCycle,
                              bool checkForDeadEnd) const;
    Ref<TrackPath> FindNonDeadEndPath(TrackAnchor& target, Ref<TrackAnchor> end, Ref<TrackPath> current, Ref<TrackPath> connected,
                                      bool doCycle) const;
};
}
