/*
 * Sorts directions into the four edges of a tile and pairs those that are opposite.
 * GetConnectingAnchorForDirection brings both together: it takes the forward of each anchor in the
 * list and returns the first that faces back.
 */
#include "game/track/TrackConnection.h"

namespace game
{
TrackConnectionDirection ConnectingAnchors::Direction() const
{
    return TrackConnection::GetDirection(m_TrackAnchor->AnchorPosition()->Forward());
}

TrackConnectionDirection TrackConnection::GetDirection(Vector3 direction)
{
    // The length doesn't matter, but the direction must lie along an axis: {0, 0, 5} is UP, while
    // {1, 0, 1} matches none and becomes UNKNOWN.
    const Vector3 unit = direction.Normalized();
    if (unit == Vector3{0, 0, 1})
        return TrackConnectionDirection::UP;
    if (unit == Vector3{0, 0, -1})
        return TrackConnectionDirection::DOWN;
    if (unit == Vector3{-1, 0, 0})
        return TrackConnectionDirection::LEFT;
    if (unit == Vector3{1, 0, 0})
        return TrackConnectionDirection::RIGHT;
    return TrackConnectionDirection::UNKNOWN;
}

bool TrackConnection::AreDirectionCompatible(TrackConnectionDirection one, TrackConnectionDirection other)
{
    using enum TrackConnectionDirection;
    switch (one)
    {
    case UP:
        return other == DOWN;
    case DOWN:
        return other == UP;
    case LEFT:
        return other == RIGHT;
    case RIGHT:
        return other == LEFT;
    // UNKNOWN fits nothing, not even another UNKNOWN.
    default:
        return false;
    }
}

const ConnectingAnchors* TrackConnection::GetConnectingAnchorForDirection(TrackConnectionDirection direction,
                                                                          const std::vector<ConnectingAnchors>& anchors)
{
    // The result points into the caller's vector, so it must not outlive that vector or a change
    // to it.
    for (const ConnectingAnchors& end : anchors)
        if (AreDirectionCompatible(direction, end.Direction()))
            return &end;
    return nullptr;
}
}
