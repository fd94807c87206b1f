#pragma once

namespace game
{
// The kinds of things that a layout is made of, numbered as saved layouts have them.
enum class eGridObjectType
{
    NONE,
    TRAIN,
    TRACK,
    STUNT,
    TOY,
    TERRAIN,
    WAGON,
};

// The camera through whose place in the world the child hears.
enum class eAudioListenerType
{
    NONE,
    GUI_CAMERA,
    BUILDER_CAMERA,
    NAVIGATION_CAMERA,
    AR_CAMERA,
};
}
