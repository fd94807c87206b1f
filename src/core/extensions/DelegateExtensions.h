#pragma once

#include <functional>

namespace game
{
// Calls a callback that may not have been given.
template <class... Taken, class... Given>
void SafeInvoke(const std::function<void(Taken...)>& action, Given&&... values)
{
    if (action)
        action(std::forward<Given>(values)...);
}
}
