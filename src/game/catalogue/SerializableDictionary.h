#pragma once

#include "engine/data/JsonRecord.h"

#include <map>

namespace game
{
// A dictionary with keys of any kind, which a record can hold. It is stored as a list of keys and a list of values. For keys that are
// texts a plain std::map does as well, and lists are stored as they are; so nothing in the game needs it yet.
template <class Key, class Value>
class SerializableDictionary : public std::map<Key, Value>
{
};

template <class Key, class Value>
void ReadJson(const engine::JsonSource& source, SerializableDictionary<Key, Value>& dictionary)
{
    std::vector<Key> keys;
    std::vector<Value> values;
    if (const auto list = source.Member("keys"))
        ReadJson(*list, keys);
    if (const auto list = source.Member("values"))
        ReadJson(*list, values);
    if (keys.size() != values.size())
        source.Fail("has " + std::to_string(keys.size()) + " keys and " + std::to_string(values.size()) + " values");
    dictionary.clear();
    for (std::size_t i = 0; i < keys.size(); ++i)
        if (!dictionary.emplace(keys[i], values[i]).second)
            source.Fail("has a key twice");
}

template <class Key, class Value>
void WriteJson(engine::JsonWriter& writer, const SerializableDictionary<Key, Value>& dictionary)
{
    const auto write = [&](const char* name, const auto& part)
    {
        writer.Key(name);
        writer.BeginList();
        for (const auto& entry : dictionary)
            WriteJson(writer, entry.*part);
        writer.EndList();
    };
    writer.BeginTable();
    write("keys", &std::pair<const Key, Value>::first);
    write("values", &std::pair<const Key, Value>::second);
    writer.EndTable();
}
}
