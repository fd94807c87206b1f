#pragma once

#include "game/track/TrackAnchor.h"

namespace game
{
// The ends of one piece of track, and through them its paths.
class TrackPiece : public Component
{
    ENGINE_CLASS(TrackPiece, Component)

public:
    const std::vector<Ref<TrackAnchor>>& AnchorPoints() const { return m_AnchorPoints; }
    // Of all its paths, each once. The list is filled anew at every call: copy what is to last.
    const std::vector<std::string>& PathIDs() const;
    // Of all that its paths lead to, by end and path.
    std::vector<std::string> GetConnectingPathIDs() const;

    // Pieces on a board join themselves. These are for tools that move track without one.
    //
    // Every path of one end leads to every path of the other, and back.
    static void AssignPathAnchors(const TrackAnchor& one, const TrackAnchor& other);
    // Forgets what no longer lies next to it, and that paths of the piece lead to each other.
    void RegenerateLinks();
    void UpdateSnapping();
    void CheckForCircularPath();
    // For one path.
    static void CheckSnappingForAnchor(Ref<TrackPath> path);

private:
    template <class Call>
    void ForPaths(Call call) const;

    std::vector<Ref<TrackAnchor>> m_AnchorPoints;
    mutable std::vector<std::string> m_CachedAllPathIDs;
};
}
