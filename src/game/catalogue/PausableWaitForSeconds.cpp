/*
 * Makes a wait that adds up frame times, scaled or real, while the game isn't paused, and ends
 * once the sum reaches the given seconds.
 */
#include "game/catalogue/PausableWaitForSeconds.h"

#include "core/time/PauseManager.h"

namespace game
{
Wait PausableWaitForSeconds(float seconds, bool timeScaled)
{
    return Until(
        [=, passed = 0.0f]() mutable
        {
            if (!PauseManager::IsPaused())
                passed += timeScaled ? FrameTime() : RealFrameTime();
            if (passed < seconds)
                return false;
            // The same wait can be handed out again.
            passed = 0;
            return true;
        });
}
}
