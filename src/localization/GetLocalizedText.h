#pragma once

#include <string>

namespace game
{
// What the player reads for a key, in the language of the game; the default without a text or a language.
std::string GetLocalizedText(const std::string& key, const std::string& defaultValue);
}
