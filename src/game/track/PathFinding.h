#pragma once

#include "engine/Engine.h"

#include <set>

namespace game
{
class TrackAnchor;
class TrackController;
class TrackPath;
class TrackPiece;

// Looks for a ring of track through a piece.
class PathFinding
{
public:
    // The ids of the paths that lead once around, from one of the piece's own on. The last is joined to the first. Empty when
    // there is no ring.
    static std::vector<std::string> FindLoop(Ref<TrackPiece> piece);

private:
    explicit PathFinding(const TrackController& controller) : m_Controller(controller) {}

    bool Follow(Ref<TrackPath> path, Ref<TrackAnchor> exit);
    bool ClosesLoop(const TrackPath& path, Ref<TrackAnchor> entry) const;

    const TrackController& m_Controller;
    std::vector<Ref<TrackPath>> m_Chain;
    // Where the ring would close.
    Ref<TrackAnchor> m_Start;
    // Ends through which paths were left. A second try leads nowhere new.
    std::set<std::pair<Ref<TrackPath>, Ref<TrackAnchor>>> m_Tried;
};
}
