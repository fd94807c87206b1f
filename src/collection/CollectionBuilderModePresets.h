#pragma once

namespace game
{
// The little layouts on which the collection shows a piece of track.
struct CollectionBuilderModePresets
{
    enum class ePreset
    {
        SIX_TILE_LOOP,
        EIGHT_TILE_LOOP,
        FIVE_TILE_STRAIGHT,
        SEVEN_TILE_STRAIGHT,
        STUNT_TILE,
        NOT_FOUND,
        FIVE_TILE_STRAIGHT_JUMP,
    };
};
}
