#pragma once

#include <string>
#include <vector>

namespace game
{
// The texts of the game in the player's language. It stands in the CoreServices; without it, callers show their defaults.
class ILocalizationService
{
public:
    virtual ~ILocalizationService() = default;

    // The default when the language has no text of this key.
    virtual std::string GetText(const std::string& key, const std::string& defaultValue) = 0;
    // The player's language and those that stand in for it, the best first, as folders are named after them: "fr-CA", "fr".
    virtual std::vector<std::string> FallbackIdentifiers() { return {}; }
};
}
