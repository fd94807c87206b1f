#pragma once

#include <initializer_list>
#include <string_view>

namespace engine
{
// Layers have the names that the game's resource "Layers" gives them: a list in which a name's place is its number.

// -1 when there is no such layer.
int LayerNumber(std::string_view name);
// Empty for one without a name.
std::string_view LayerName(int number);

// A bit for each layer. Unknown ones add nothing.
unsigned LayerMask(std::initializer_list<int> numbers);
unsigned LayerMask(std::initializer_list<std::string_view> names);
}
