/*
 * Turns a JSON text into a flat list of paths and values by walking its tables and lists depth
 * first, in their stored order.
 */
#include "core/json/JsonConvert.h"

#include "core/json/PemboJson.h"

namespace game
{
namespace
{
// {"Packs":[{"Price":5}]} gives "Packs[0].Price" with 5. An empty table or list is kept as a value
// itself, but at the root, where the path is still empty, it adds nothing.
void Flatten(const JsonValue& value, const std::string& path, std::vector<std::pair<std::string, JsonValue>>& flat)
{
    const Hashtable* const table = value.As<Hashtable>();
    const ArrayList* const list = value.As<ArrayList>();
    if (table && !table->empty())
        for (const auto& [key, member] : *table)
            Flatten(member, path.empty() ? key : path + "." + key, flat);
    else if (list && !list->empty())
        for (std::size_t i = 0; i < list->size(); ++i)
            Flatten((*list)[i], path + "[" + std::to_string(i) + "]", flat);
    else if (!path.empty())
        flat.emplace_back(path, value);
}
}

std::vector<std::pair<std::string, JsonValue>> JsonConvert::FlattenJson(std::string_view json)
{
    std::vector<std::pair<std::string, JsonValue>> flat;
    Flatten(PemboJson::hashtableFromJson(json), "", flat);
    return flat;
}
}
