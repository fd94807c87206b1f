#pragma once

#include "core/json/JsonValue.h"

#include <unordered_map>

namespace game
{
// Texts by their keys.
using TextTable = std::unordered_map<std::string, std::string>;

// The members of a JSON table that are texts.
TextTable ToTexts(const Hashtable& table);
// Those of all text resources at a path, each read by `read`. Later ones win. One that cannot be read is reported and left out.
TextTable ReadTables(const std::string& path, TextTable (*read)(std::string_view content));
// The others win.
void Merge(TextTable& table, const TextTable& others);
}
