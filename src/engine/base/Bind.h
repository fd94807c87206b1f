#pragma once

#include "engine/base/Object.h"

namespace engine
{
// An object and one of its functions as something to be called later, wherever a callback is taken:
//
//     DialogBuilder().AddButton("Open", Bind(this, &Gate::Open));
//
// It is left out once the object is gone, while a lambda that holds `this` would run into the void. The target is `this` or a
// Ref. The function takes what the caller hands out, or nothing.
template <class Target, class Method>
    requires std::is_member_function_pointer_v<Method>
auto Bind(const Target& target, Method method)
{
    return [object = Ref(&*target), method]<class... Args>(Args&&... args)
    {
        if (!object)
            return;
        if constexpr (std::is_invocable_v<Method, decltype(&*object), Args...>)
            ((*object).*method)(std::forward<Args>(args)...);
        else
            ((*object).*method)();
    };
}
}
