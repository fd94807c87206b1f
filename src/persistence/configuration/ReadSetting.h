#pragma once

#include "core/json/JsonValue.h"
#include "core/log/Depembo.h"

namespace game
{
// A value of a configuration that may come from outside. One of another kind is reported, and the default counts.
template <class T>
T ReadSetting(const Hashtable& values, std::string_view key, T otherwise)
{
    if (const auto value = values.TryGetValue<T>(key))
        return *value;
    if (const JsonValue* const value = values.Find(key); value && !value->IsNull())
        Depembo::LogWarning("The setting \"" + std::string(key) + "\" is of another kind than expected, and is left out");
    return otherwise;
}
inline std::string ReadSetting(const Hashtable& values, std::string_view key, const char* otherwise)
{
    return ReadSetting(values, key, std::string(otherwise));
}
}
