#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine
{
// Puts a line with a sum of the text behind it, so that a single changed letter is noticed. It guards against accidents, not
// against people.
std::string Seal(std::string text);
// The text alone. One without such a line is taken as it is, since earlier versions wrote none; none when the sum is another.
std::optional<std::string_view> Unseal(std::string_view sealed);
}
