#pragma once

#include <optional>
#include <string>
#include <string_view>

// Bytes stand in std::string, as files are read.

namespace engine
{
// Two lower-case digits a byte.
std::string ToHex(std::string_view bytes);

std::string ToBase64(std::string_view bytes);
// Blanks and line breaks count for nothing. None for what is no Base64.
std::optional<std::string> FromBase64(std::string_view text);

// A byte for each 16-bit unit of the text; "?" for those outside ASCII.
std::string ToAscii(std::string_view text);
}
