#pragma once

#include "engine/scene/Component.h"

#include <unordered_map>

namespace engine
{
// The part of a component that is of this class or has this interface. Each class is asked only once.
template <class Part>
Part* FindPart(Component& component)
{
    constexpr std::ptrdiff_t NONE = -1;
    static std::unordered_map<const Class*, std::ptrdiff_t> s_Places;
    const auto [place, isNew] = s_Places.try_emplace(&component.GetClass(), NONE);
    if (isNew)
        if (Part* const part = dynamic_cast<Part*>(&component))
            place->second = reinterpret_cast<char*>(part) - reinterpret_cast<char*>(&component);
    return place->second == NONE ? nullptr : reinterpret_cast<Part*>(reinterpret_cast<char*>(&component) + place->second);
}

// Calls all such parts of an object that are switched on. What one throws is logged under the name, and the others still have
// their turn. False when there are none.
template <class Part, class Call>
bool CallParts(const SceneObject& object, std::string_view name, const Call& call)
{
    bool isAny = false;
    object.ForEach<Component>(
        [&](Component& component)
        {
            if (Part* const part = component.IsActiveAndEnabled() ? FindPart<Part>(component) : nullptr)
            {
                Guarded(&component, name, [&] { call(*part); });
                isAny = true;
            }
        });
    return isAny;
}
}
