#pragma once

#include "engine/Engine.h"

namespace game
{
class TrackPieceComponent;
struct ConnectingAnchors;

// To which edge of its tile an end of track looks.
enum class TrackConnectionDirection
{
    UP,
    DOWN,
    LEFT,
    RIGHT,
    UNKNOWN,
};

// Which ends of track fit together.
class TrackConnection
{
public:
    static TrackConnectionDirection GetDirection(Vector3 direction);
    // They look at each other.
    static bool AreDirectionCompatible(TrackConnectionDirection one, TrackConnectionDirection other);
    // Of each end, in order.
    static std::vector<TrackConnectionDirection> GetAllTrackConnectionDirections(const TrackPieceComponent& component);
    // The first end that meets one which looks in this direction; none when no end does.
    static const ConnectingAnchors* GetConnectingAnchorForDirection(TrackConnectionDirection direction,
                                                                    const std::vector<ConnectingAnchors>& anchors);
};
}
