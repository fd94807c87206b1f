#pragma once

#include "game/track/TrackAnchor.h"

namespace game
{
// To which edge of its tile an end of track looks.
enum class TrackConnectionDirection
{
    UP,
    DOWN,
    LEFT,
    RIGHT,
    UNKNOWN,
};

// An end of a piece that can go on in a neighbour.
struct ConnectingAnchors
{
    // On the tile that the end looks at.
    Ref<SceneObject> m_GridConnector;
    Ref<TrackAnchor> m_TrackAnchor;

    ENGINE_RECORD(m_GridConnector, m_TrackAnchor)

    Vector3 Position() const { return m_TrackAnchor->AnchorPosition()->Position(); }
    TrackConnectionDirection Direction() const;
};

// Which ends of track fit together.
class TrackConnection
{
public:
    static TrackConnectionDirection GetDirection(Vector3 direction);
    // They look at each other.
    static bool AreDirectionCompatible(TrackConnectionDirection one, TrackConnectionDirection other);
    // The first end that meets one which looks in this direction; none when no end does.
    static const ConnectingAnchors* GetConnectingAnchorForDirection(TrackConnectionDirection direction,
                                                                    const std::vector<ConnectingAnchors>& anchors);
};
}
