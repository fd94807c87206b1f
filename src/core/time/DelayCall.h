#pragma once

#include "engine/base/Bind.h"

#include <functional>
#include <string>
#include <string_view>

namespace game
{
// Calls that come later. Those of an object and one of its functions are left out once the object is gone; a lambda belongs to
// nobody, and whoever may be gone by then cancels his own. A failing one is logged.
class DelayCall
{
public:
    // In the next frame, after the start hooks of what this one has made; in the one after that when this frame's turn is over.
    static void ByOneFrame(std::function<void()> callback);
    template <class Target, class Method>
        requires std::is_member_function_pointer_v<Method>
    static void ByOneFrame(const Target& target, Method method)
    {
        ByOneFrame(engine::Bind(target, method));
    }

    // After so many seconds of game time, in the next frame at the earliest. Returns the id to cancel it by.
    static int BySeconds(float seconds, std::function<void()> callback, std::string tag = {});
    template <class Target, class Method>
        requires std::is_member_function_pointer_v<Method>
    static int BySeconds(float seconds, const Target& target, Method method, std::string tag = {})
    {
        return BySeconds(seconds, engine::Bind(target, method), std::move(tag));
    }
    // False when none is waiting.
    static bool CancelWithID(int id);
    static bool CancelWithTag(std::string_view tag);
};
}
