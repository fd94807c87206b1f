/*
 * Holds the game's real sources, scenes and tables against each other, with English as the measure
 * for the other languages. The first tests search the files with regular expressions and never run
 * that code, so they find only the spellings that their patterns name. The next ones compare the
 * tables key by key and letter by letter, for gaps, placeholders, line ends and fonts. The last
 * one starts the app and changes the language of a screen that is open.
 */
#include "core/singletons/CoreServices.h"
#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/data/Locale.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/text/Font.h"
#include "game/catalogue/tables/Blueprints.h"
#include "localization/JsonContentProvider.h"
#include "localization/LocalizationService.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIText.h"

#include <regex>
#include <set>

namespace game
{
// What the game really shows, in all its languages.
class StringTablesTest : public GameTest
{
protected:
    // Read straight from the tables. The service would fill a gap from a fallback language and so
    // hide it.
    static TextTable TextsOf(const Locale& locale) { return JsonContentProvider().GetStrings(locale); }

    static std::set<std::string> Matches(const std::string& text, const std::regex& pattern)
    {
        std::set<std::string> matches;
        // The first group of the pattern is what counts, so each pattern handed in needs one. The
        // set drops repeats.
        for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match)
            matches.insert(match->str(1));
        return matches;
    }
    // In all files of a folder of the game.
    static std::set<std::string> MatchesIn(const char* folder, const std::regex& pattern)
    {
        std::set<std::string> matches;
        // The sources and the resources are looked for beside each other, in the folder above the
        // first resource folder.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(ResourceFolders().front().parent_path() / folder))
            if (std::set<std::string>{".cpp", ".h", ".scene", ".template", ".asset"}.contains(entry.path().extension().string()))
                matches.merge(Matches(ReadText(entry.path()), pattern));
        return matches;
    }

    static std::vector<Locale> Locales() { return LocalizationService().SupportedLocales(); }

    const Locale m_English = *Locale::Parse("en");
};

TEST_F(StringTablesTest, EveryKeyThatIsUsedHasAText)
{
    // Looked up by the code, handed to a dialog, or named by a constant.
    auto keys = MatchesIn("src", std::regex(R"re((?:LocalizedText\(|LocalizationKey\(|Text = |_MSG_KEY = )"([A-Z0-9_]+)")re"));
    // A known key has to be among them. If the pattern no longer fitted the code, the set would be
    // empty and the loop below would pass without checking anything.
    EXPECT_TRUE(keys.contains("QUIT_CONFIRMATION_MESSAGE"));
    keys.merge(MatchesIn("resources", std::regex(R"re("m_Locali[sz]\w*Key": *"([^"]+)")re")));
    EXPECT_TRUE(keys.contains("SETTINGS_TITLE_LABEL"));
    // These keys are made from the booklet's id while the game runs, so no search of the files
    // would find them.
    for (const std::string& booklet : Global::Blueprints::BlueprintIds())
        keys.insert(Global::Blueprints::BluePrintIdToLocalizedKey(booklet));
    const TextTable texts = TextsOf(m_English);
    for (const std::string& key : keys)
        EXPECT_TRUE(texts.contains(key)) << key;
}

TEST_F(StringTablesTest, EveryTextOfAScreenHasAKey)
{
    // The key follows the text that stands in for it.
    const std::regex plain(R"re("m_Text": *"([^"./][^"]*[a-z][^"]*)"(?!\s*,\s*"m_Locali[sz]))re");
    // "Play" is found if no key follows it, but "7" is not, as it has no small letter. A text that
    // begins with a full stop or a slash is left out too.
    EXPECT_EQ(MatchesIn("resources", plain), std::set<std::string>());
    // Nor does the code bring words of its own. What stands in for a missing text is no such word.
    const std::regex spoken(R"re((?:SetValue\(|SetText\(|SetContent\(|Text = )"([^"]*[a-z]{2}[^"]*)")re");
    // Two small letters in a row make a word here, so "OK" or "x1" may stand in the code.
    EXPECT_EQ(MatchesIn("src", spoken), std::set<std::string>());
}

TEST_F(StringTablesTest, EveryLanguageIsComplete)
{
    EXPECT_GE(Locales().size(), 9u);
    // These are the same everywhere.
    const TextTable names = JsonContentProvider().GetStrings(m_English, "Names");
    // Finds {0} and the like with a single digit, and names in capitals such as [NAME].
    const std::regex placeholders(R"((\{\d\}|\[[A-Z_]+\]))");
    for (const Locale& locale : Locales())
    {
        TextTable texts = TextsOf(locale);
        for (const auto& [key, english] : TextsOf(m_English))
        {
            // A key that is missing gets an empty entry from the brackets, which the next check
            // reports. Names are taken from English, so no other language needs them.
            const std::string text = names.contains(key) ? english : texts[key];
            EXPECT_FALSE(text.empty()) << "resources/Configs/Localization/" << locale.ID() << " lacks " << key;
            // Sets are compared, so a translation may change the order of its placeholders but not
            // lose or invent one.
            EXPECT_EQ(Matches(text, placeholders), Matches(english, placeholders)) << locale.ID() << " " << key;
            // What both have is taken out of this copy, so whatever is left for the loop below is
            // unknown to English.
            texts.erase(key);
        }
        for (const auto& [key, text] : texts)
            ADD_FAILURE() << "only " << locale.ID() << " has " << key;
    }
}

// Or one might begin with a full stop, or end within a word.
TEST_F(StringTablesTest, LongTextsWithoutSpacesSayWhereALineMayEnd)
{
    for (const char* tag : {"ja", "zh-Hans"})
        for (const auto& [key, text] : TextsOf(*Locale::Parse(tag)))
        {
            int length = 0;
            // Counts the letters since the last space or ␠ and starts again at 0 there. A run of
            // 12 passes and the 13th letter fails. A line break does not start the count again.
            for (const char32_t letter : ToCharacters(text))
                EXPECT_LE(length = letter == U' ' || letter == U'␠' ? 0 : length + 1, 12) << tag << " " << key;
        }
}

TEST_F(StringTablesTest, TheFontsHaveEveryLetter)
{
    // Each font is tried with all languages, also those that are named after one. The line break
    // and the ␠ are left out, as they need no face of their own.
    for (const char* path : {"Fonts/Text", "Fonts/Headline", "Fonts/Hindi", "Fonts/Japanese", "Fonts/JapaneseHeadline"})
        for (const Locale& locale : Locales())
            for (const auto& [key, text] : TextsOf(locale))
                for (const char32_t letter : ToCharacters(text))
                    EXPECT_TRUE(letter == U'\n' || letter == U'␠' || Load<Font>(path)->Letter(letter, false).m_Face)
                        << path << " " << locale.ID() << " " << key << " " << ToText(std::u32string(1, letter));
}

TEST_F(StringTablesTest, TheAppStartsInThePlayersLanguageAndFollowsItAtOnce)
{
    // Has to come before the start, when the app picks its language.
    SetSystemLocale("de-AT");
    StartApp();
    FlowManager::Instance()->TriggerAction("GO_TO_SETTINGS");
    WaitForView("SETTINGS");
    const auto title = FlowManager::Instance()->CurrentView()->Owner()->Child("Canvas/Header/Title")->Get<PUIText>();
    EXPECT_EQ(title->GetText(), "Einstellungen");
    // The view is not opened again and the same title is read, so the text must have changed by
    // itself.
    CoreServices::Get<ILocalizationService>()->SetLocale(*Locale::Parse("fr"));
    EXPECT_EQ(title->GetText(), "Réglages");
}
}
