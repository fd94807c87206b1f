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
        const std::string page = engine::ReadText(resources / "Pages" / (language == "en" ? "" : language) / "Help.html");
        const JsonValue texts = PemboJson::jsonDecode(engine::ReadText(folder.path() / "Parents.json"));
        for (const auto& [key, text] : *texts.As<Hashtable>())
            EXPECT_TRUE(!key.starts_with("HELP_") || page.find("<p>" + *text.As<std::string>() + "</p>") != page.npos ||
                        page.find("<h2>" + *text.As<std::string>() + "</h2>") != page.npos)
                << language << ": " << key << " has changed; run content/pages/make.py";
        ++languages;
    }
    EXPECT_EQ(languages, 9);
}
}
