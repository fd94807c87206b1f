#pragma once

namespace game
{
// What the whole track network was tuned with, in tiles.
struct TrackConfig
{
    // Two ends of track meet when they are at most this far apart.
    static constexpr float TRACK_PIECE_SNAP_DISTANCE = 0.5f;
    // The search for the nearest point of a path looks at stretches of this length first.
    static constexpr float SEGMENT_DISTANCE_PER_UNIT = 0.25f;
};
}
