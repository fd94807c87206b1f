#pragma once

#include "core/json/JsonValue.h"
#include "engine/data/JsonRecord.h"

namespace game
{
// Whole records as JSON text; JsonRecord.h says what a record is.
struct JsonConvert
{
    template <class T>
    static std::string Serialize(const T& record)
    {
        return engine::ToJson(record);
    }
    // Throws engine::JsonError for a text that doesn't fit.
    template <class T>
    static T Deserialize(std::string_view json)
    {
        return engine::FromJson<T>(json);
    }

    // Every value that has none below it, by its path, such as "Packs[2].Price".
    static std::vector<std::pair<std::string, JsonValue>> FlattenJson(std::string_view json);
};
}
