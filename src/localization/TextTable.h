#pragma once

#include <string>
#include <unordered_map>

namespace game
{
// Texts by their keys.
using TextTable = std::unordered_map<std::string, std::string>;
}
