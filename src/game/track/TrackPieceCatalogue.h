#pragma once

#include "engine/Engine.h"

namespace game
{
class GridObject;

// How trains may use a piece of track. A plain one is named after the edges of its tile that it joins: Top is towards +z, Right towards
// +x.
struct TrackPieceCatalogue
{
    // Ramps, and the cross that leads nobody round a corner: no way is planned over them.
    static bool IsAlwaysInacceptable(Ref<GridObject> piece);
    static bool IsRamp(Ref<GridObject> piece);
    static bool IsPlainTrack(std::string_view id);
    // Loops, coasters and mountains: what takes more than one tile.
    static bool IsComplexStunt(Ref<GridObject> piece);
    // Between which ratios of one of its paths, which is so long, a car may be put down.
    static Vector2 SnapRange(std::string_view id, float pathLength);

    // Whether a piece holds this way already: a straight or a turn.
    static bool DoesProvide(std::string_view id, std::string_view wantedWay);
    // The piece that has the ways of a plain one, and this one too.
    static std::string_view FindComplement(std::string_view id, std::string_view wantedWay);
};
}
