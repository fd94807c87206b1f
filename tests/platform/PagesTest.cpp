/*
 * Checks that each help page holds the current help texts of its language. It looks from the texts
 * to the page, so a leftover paragraph in the page goes unnoticed.
 */
#include "core/extensions/StringExtensions.h"
#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"

#include <gtest/gtest.h>

namespace game
{
TEST(PagesTest, HelpSaysTheSameAsTheSettingsInEveryLanguage)
{
    const std::filesystem::path resources = engine::ResourceFolders().front();
    int languages = 0;
    for (const auto& folder : std::filesystem::directory_iterator(resources / "Configs/Localization"))
    {
        if (!folder.is_directory())
            continue;
        const std::string language = folder.path().filename();
        // English lies directly in Pages, the others in a folder named after the language.
        const std::string page = engine::ReadText(resources / "Pages" / (language == "en" ? "" : language) / "Help.html");
        const JsonValue texts = PemboJson::jsonDecode(engine::ReadText(folder.path() / "Parents.json"));
        for (const auto& [key, value] : *texts.As<Hashtable>())
        {
            // Without the marks where the game may end a line.
            const std::string text = ReplaceAll(*value.As<std::string>(), "␠", "");
            // The whole paragraph or heading must match, tags included; keys without HELP_ pass
            // unchecked.
            EXPECT_TRUE(!key.starts_with("HELP_") || page.find("<p>" + text + "</p>") != page.npos ||
                        page.find("<h2>" + text + "</h2>") != page.npos)
                << language << ": " << key << " has changed; run content/pages/make.py";
        }
        ++languages;
    }
    // Without this count, a folder with no languages in it would pass.
    EXPECT_GE(languages, 9);
}
}
