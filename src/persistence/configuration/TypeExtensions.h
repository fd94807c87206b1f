#pragma once

#include "engine/base/Class.h"

#include <string_view>
#include <vector>

namespace game
{
// For tests and tools that go through all configurations, or any other classes of one kind.
struct TypeExtensions
{
    // The names of those that derive from it. Abstract ones only if asked for.
    static std::vector<std::string_view> GetSubclassTypes(const engine::Class& base, bool includeAbstract)
    {
        std::vector<std::string_view> names = base.NamesOfDerived(includeAbstract);
        std::erase(names, base.m_Name);
        return names;
    }
};
}
