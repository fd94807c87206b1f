#pragma once

#include <string>
#include <vector>

namespace game
{
// The player's language as the sounds of films are marked: by three letters.
class LocalizationUtility
{
public:
    // That of the game and those that stand in for it, the best first: "FRE", "ENG". None without a language.
    static std::vector<std::string> GetFallbackLanguageIdentifiers();
};

// From two letters to three, for whoever has no languages of the game.
class Languages
{
public:
    // Empty when it isn't among them.
    static std::string GetAudioTrackLanguageCode(std::string_view iso6391);
    // Ends with "eng".
    static std::vector<std::string> GetLangaugeFallbackIdentifiers() { return {"eng"}; }
};
}
