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

private:
    std::vector<Ref<TrackAnchor>> m_AnchorPoints;
    mutable std::vector<std::string> m_CachedAllPathIDs;
};
}
