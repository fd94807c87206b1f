/*
 * Translates between names with underscores and names with capitals, one decoded character at a
 * time. The way back can differ: LEVEL_2_2 becomes "Level22", which gives LEVEL_22.
 */
#include "core/extensions/EnumExtensions.h"

#include "engine/data/Characters.h"

namespace game
{
std::string EnumToAssetName(std::string_view name)
{
    std::string result;
    bool isWordBeginning = true;
    for (const char32_t character : engine::ToCharacters(name))
        if (character == '_')
            isWordBeginning = true;
        else
            engine::AppendCharacter(result,
                                    std::exchange(isWordBeginning, false) ? engine::ToUpper(character) : engine::ToLower(character));
    return result;
}

std::string AssetNameToEnum(std::string_view name)
{
    std::string result;
    bool isAfterLetter = false;
    for (const char32_t character : engine::ToCharacters(name))
    {
        const bool isLetter = engine::IsLetter(character);
        // Only a letter before allows a break, so a capital after a digit gets none: "Level2A"
        // gives LEVEL_2A.
        if (isAfterLetter && (!isLetter || engine::IsUpper(character)))
            result += '_';
        engine::AppendCharacter(result, engine::ToUpper(character));
        isAfterLetter = isLetter;
    }
    return result;
}
}
