/*
 * Builds key-to-text tables from JSON members or from the text resources at a path, and merges
 * them with later entries replacing earlier ones.
 */
#include "localization/TextTable.h"

#include "core/log/Depembo.h"
#include "engine/resources/TextAsset.h"

namespace game
{
TextTable ToTexts(const Hashtable& table)
{
    TextTable texts;
    for (const auto& [key, value] : table)
        if (const auto* const text = value.As<std::string>())
            texts[key] = *text;
    return texts;
}

TextTable ReadTables(const std::string& path, TextTable (*read)(std::string_view content))
{
    TextTable all;
    for (const Ref<TextAsset>& table : LoadAll<TextAsset>(path))
        if (!table->Text().empty())
            try
            {
                // `read` finishes before Merge begins, so a table that throws halfway adds none of
                // its texts.
                Merge(all, read(table->Text()));
            }
            catch (const std::exception& error)
            {
                Depembo::LogError("Localization", "The texts of " + path + " (" + table->Name() + ") are left out: " + error.what());
            }
    return all;
}

void Merge(TextTable& table, const TextTable& others)
{
    // With PLAY in both tables, the text from `others` replaces the one in `table`.
    for (const auto& [key, text] : others)
        table[key] = text;
}
}
