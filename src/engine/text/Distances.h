#pragma once

#include <cstdint>
#include <vector>

namespace engine
{
// Turns a shape, given by how much of each pixel it covers, into distances from its edge: 128 on it, more inside. The edge
// lies `spread` pixels away from where the distances end at 0 and 255.
std::vector<std::uint8_t> FindDistances(const std::vector<std::uint8_t>& covered, int width, int height, int spread);
}
