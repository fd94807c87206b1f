#pragma once

#include "engine/base/Class.h"

namespace game
{
// Calls functions of an object by a part of their names, for tools and consoles. An object's class lists those that are known by name
// among its fields. What takes something else than this one value, or none, is left out.
struct MethodInvoker
{
    template <class... Given>
    static void CallMethodWithNameContaining(engine::Object& instance, std::string_view namePart, const Given&... value)
    {
        for (const engine::sClassMember& member : instance.GetClass().Members(instance))
            if (member.m_Call && member.m_Name.find(namePart) != std::string_view::npos)
                member.Call(&instance, engine::sArgument(value...));
    }
};
}
