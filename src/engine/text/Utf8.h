#pragma once

#include <string>
#include <string_view>

namespace engine
{
// Texts are stored as UTF-8. Where a place within one is meant, characters are counted, not bytes.

// Broken bytes become U+FFFD.
std::u32string ToCharacters(std::string_view text);
std::string ToUtf8(std::u32string_view characters);
}
