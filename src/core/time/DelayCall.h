#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace game
{
// Calls that come later. They belong to nobody: whoever may be gone by then cancels his own. A failing one is logged.
class DelayCall
{
public:
    // In the next frame, after the start hooks of what this one has made; in the one after that when this frame's turn is over.
    static void ByOneFrame(std::function<void()> callback);

    // After so many seconds of game time, in the next frame at the earliest. Returns the id to cancel it by.
    static int BySeconds(float seconds, std::function<void()> callback, std::string tag = {});
    // False when none is waiting.
    static bool CancelWithID(int id);
    static bool CancelWithTag(std::string_view tag);
};
}
