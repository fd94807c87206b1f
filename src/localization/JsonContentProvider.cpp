/*
 * Builds the path of a language's tables and turns their JSON into a TextTable.
 */
#include "localization/JsonContentProvider.h"

#include "core/json/JsonConvert.h"

namespace game
{
TextTable JsonContentProvider::GetStrings(const Locale& locale, const std::string& fileName) const
{
    return ReadTables("Configs/Localization/" + locale.ID() + "/" + fileName, &JsonContentProvider::Read);
}

TextTable JsonContentProvider::Read(std::string_view content)
{
    TextTable table;
    // A key whose text is null is left out, rather than kept with an empty text.
    for (const auto& [key, text] : JsonConvert::Deserialize<std::map<std::string, std::optional<std::string>>>(content))
        if (text)
            table[key] = *text;
    return table;
}
}
