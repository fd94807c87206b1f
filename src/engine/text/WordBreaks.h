#pragma once

#include <string_view>
#include <vector>

namespace engine
{
// Where a line may end within a text that is written without spaces, as Thai is: a dictionary tells its words apart.
// Numbers of the characters that may begin the next line.
std::vector<std::size_t> FindWordBreaks(std::u32string_view text);
}
