#pragma once

#include <initializer_list>
#include <optional>
#include <string_view>

namespace engine
{
// Layers have the names that the game's resource "Layers" gives them: a list in which a name's place is its number.

// -1, and an error in the log, when there is no such layer.
int LayerNumber(std::string_view name);
std::optional<int> FindLayer(std::string_view name);

// Layers that a camera sees or a light falls on, as a stored field: all of them at first. Files name them, ["UI", "GUI"], or
// name those that are left out, ["-UI", "-GUI"]; a number has a bit for each.
struct LayerSet
{
    constexpr LayerSet(unsigned bits = ~0u) : m_Bits(bits) {}
    constexpr operator unsigned() const { return m_Bits; }

    unsigned m_Bits;
};
void ReadValue(const class Source& source, LayerSet& value);

// A bit for each layer. Unknown ones add nothing.
unsigned LayerMask(std::initializer_list<int> numbers);
unsigned LayerMask(std::initializer_list<std::string_view> names);
}
