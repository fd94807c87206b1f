/*
 * Reads a list from a document, whether it is stored as a real list or as one text with commas.
 */
#include "game/catalogue/tables/TrayItemData.h"

#include "core/json/JSONFile.h"
#include "engine/data/NumberText.h"

#include <sstream>

namespace game::Global::Utilities
{
namespace
{
JsonValue ReadWord(std::string_view word)
{
    if (const auto number = engine::ParseNumber(word))
        return *number;
    const std::string small = engine::ToLower(word);
    // Truth values count in any case; other words keep their spelling.
    return small == "true" || small == "false" ? JsonValue(small == "true") : JsonValue(word);
}
}

ArrayList JsonUtilities::GetArrayListFromJson(const std::string& filePath, std::string_view key, ArrayList defaultValue)
{
    JSONFile document;
    document.Initialize(filePath);
    const JsonValue value = document.GetObjectValue(key);
    if (const ArrayList* const list = value.As<ArrayList>())
        return *list;
    const std::string* const text = value.As<std::string>();
    if (!text)
        return defaultValue;
    ArrayList words;
    std::istringstream left(*text);
    // Empty pieces are dropped: "4,,True,Ab" gives 4, true and "Ab". An empty text gives an empty
    // list, not the default.
    for (std::string word; std::getline(left, word, ',');)
        if (!word.empty())
            words.push_back(ReadWord(engine::Trim(word)));
    return words;
}
}
