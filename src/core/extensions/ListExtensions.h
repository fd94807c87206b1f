#pragma once

#include "engine/base/Random.h"

#include <algorithm>
#include <type_traits>
#include <vector>

namespace game
{
// An empty reference or pointer. Numbers and texts always count.
template <class T>
bool IsNone(const T& item)
{
    if constexpr (std::is_class_v<T> && std::is_constructible_v<bool, const T&>)
        return !item;
    else if constexpr (std::is_pointer_v<T>)
        return !item;
    else
        return false;
}

// Adds the item unless it is none or in the list already.
template <class T>
void AddIfNewAndValid(std::vector<T>& list, const std::type_identity_t<T>& item)
{
    if (!IsNone(item) && std::ranges::find(list, item) == list.end())
        list.push_back(item);
}

// Removes the first that equals the item, if there is one.
template <class T>
void RemoveIfExists(std::vector<T>& list, const std::type_identity_t<T>& item)
{
    if (const auto found = std::ranges::find(list, item); !IsNone(item) && found != list.end())
        list.erase(found);
}

// Whether the item stands at one of these places, the last included. False unless there are at least two of them.
template <class T>
bool ContainsWithin(const std::vector<T>& list, const std::type_identity_t<T>& item, int startIndex, int endIndex)
{
    return startIndex >= 0 && startIndex < endIndex && endIndex < int(list.size()) &&
           std::find(list.begin() + startIndex, list.begin() + endIndex + 1, item) != list.begin() + endIndex + 1;
}

// One of them at random. There must be some.
template <class T>
const T& AnyOf(const std::vector<T>& list)
{
    return list.at(std::size_t(engine::GlobalRandom().Int(0, int(list.size()))));
}

template <class T>
void Shuffle(std::vector<T>& list, engine::Random& random)
{
    for (int count = int(list.size()); count > 1; --count)
        std::swap(list[random.Int(0, count)], list[count - 1]);
}
template <class T>
void Shuffle(std::vector<T>& list)
{
    Shuffle(list, engine::GlobalRandom());
}
}
