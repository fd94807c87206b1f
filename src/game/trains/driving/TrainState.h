#pragma once

namespace game
{
enum class eTrainState
{
    // Not put on track yet.
    NONE,
    DRIVING,
    // In the middle of a stunt.
    ACTION,
    CRASHED,
    // Turning around after a buffer or a meeting.
    TURN,
    // In the child's hand.
    DRAGGED,
};

// Which stunt.
enum class eActionType
{
    NONE,
    JUMP,
    SPIN,
    SPIN_UPWARD,
    GRIND,
    SKYSCRAPER,
    WHIRLPOOL_TUBE,
};
}
