#pragma once

#include <sstream>
#include <stdexcept>

namespace game
{
// The value under a key of a map, else `otherwise`.
template <class Map, class Key>
typename Map::mapped_type GetValue(const Map& map, const Key& key, typename Map::mapped_type otherwise = {})
{
    const auto found = map.find(key);
    return found == map.end() ? otherwise : found->second;
}

// Adds the entries of one map to another. Without overwriting, a key that is there already throws std::invalid_argument;
// what was added before it stays.
template <class Map, class Values>
void AddRange(Map& map, const Values& values, bool overwriteExisting = false)
{
    for (const auto& [key, value] : values)
        if (!map.try_emplace(key, value).second)
        {
            if (!overwriteExisting)
                throw std::invalid_argument((std::ostringstream() << "An element with the same key already exists: " << key).str());
            map[key] = value;
        }
}
}
