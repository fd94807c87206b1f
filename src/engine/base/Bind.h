#pragma once

#include "engine/base/Object.h"

#include <tuple>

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
        // Of a type that depends on the arguments, or both calls would have to fit at once.
        const std::tuple_element_t<0, std::tuple<Method, Args...>> call = method;
        if constexpr (std::is_invocable_v<Method, decltype(&*object), Args...>)
            ((*object).*call)(std::forward<Args>(args)...);
        else
            ((*object).*call)();
    };
}
}
