#pragma once

#include "engine/base/Fields.h"

namespace game
{
// An enumeration whose values are also stored and passed by name: states of a camera, effects of a train, packs.
// `TypeSafeEnum<eStateId>::FromName("MOVE_TO_STATE")`
template <class T>
struct TypeSafeEnum
{
    static std::string Name(T value) { return std::string(engine::MEMBER_NAMES<T>.at(std::size_t(value))); }

    // None for a name that no value has.
    static std::optional<T> TryGetValue(std::string_view name)
    {
        const auto found = std::ranges::find(engine::MEMBER_NAMES<T>, name);
        return name.empty() || found == engine::MEMBER_NAMES<T>.end() ? std::nullopt
                                                                      : std::optional(T(found - engine::MEMBER_NAMES<T>.begin()));
    }

    static T FromName(std::string_view name)
    {
        if (const std::optional<T> value = TryGetValue(name))
            return *value;
        throw std::invalid_argument(engine::UnknownName(engine::TypeName<T>(), name, engine::MEMBER_NAMES<T>));
    }

    // All values, smallest first.
    static std::vector<T> Values()
    {
        std::vector<T> values;
        for (std::size_t i = 0; i < engine::MEMBER_NAMES<T>.size(); ++i)
            if (!engine::MEMBER_NAMES<T>[i].empty())
                values.push_back(T(i));
        return values;
    }
};
}
