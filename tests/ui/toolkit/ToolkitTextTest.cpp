/*
 * Checks how PUIText prepares what it shows for the language in use: where lines may end, which
 * text a key gives and which font style is applied. Interpreter takes the place of the
 * localization service and is registered before a text is made. A test changes the language with
 * Speak, sets a text by value or by key, and reads it back; where lines matter, it runs a step
 * first and reads the layout.
 */
#include "core/singletons/CoreServices.h"
#include "engine/data/Characters.h"
#include "localization/ILocalizationService.h"
#include "tests/engine/canvas/CanvasTest.h"
#include "ui/toolkit/PUIText.h"
#include "ui/toolkit/TextLineBreakFormatter.h"

namespace game
{
// Speaks any language, with the same texts.
class Interpreter : public ILocalizationService
{
public:
    std::optional<Locale> GetLocale() const override { return m_Locale; }
    std::string GetText(const std::string& key, const std::string& defaultValue) const override
    {
        const auto found = m_Texts.find(key);
        return found == m_Texts.end() ? defaultValue : found->second;
    }
    void Speak(const char* tag)
    {
        // Set before the event is raised, so that a listener who asks GetLocale gets the new
        // language already.
        m_Locale = Locale::Parse(tag);
        LocaleUpdated.Raise(*m_Locale);
    }

    std::optional<Locale> m_Locale = Locale::Parse("en");
    std::map<std::string, std::string> m_Texts;
};

class ToolkitTextTest : public CanvasTest
{
protected:
    // m_Service is made by its initializer before this body runs, so there is something to
    // register.
    ToolkitTextTest() { CoreServices::Set<ILocalizationService>(m_Service); }
    Ref<PUIText> MakeText(float width)
    {
        const auto text = Make<PUIText>("text", m_Canvas->Owner());
        RectOf(text->Owner())->SetSize({width, 600});
        text->SetFontData({.m_FontSize = 40});
        return text;
    }

    std::shared_ptr<Interpreter> m_Service = std::make_shared<Interpreter>();
};

TEST_F(ToolkitTextTest, PlacesWhereALineMayEndAreNoGapsWhereWordsHaveNone)
{
    const auto text = MakeText(600);
    // The first text set below has a zero-width space in its middle. It becomes a plain space in
    // en and ko, stays in ja, zh-Hans and th, and is taken out in zh-Hant.
    constexpr std::pair<const char*, const char*> SHOWN[]{{"en", "か き"},           {"ko", "か き"},      {"ja", "か\u200Bき"},
                                                          {"zh-Hans", "か\u200Bき"}, {"th", "か\u200Bき"}, {"zh-Hant", "かき"}};
    for (const auto& [language, shown] : SHOWN)
    {
        m_Service->Speak(language);
        text->SetValue("か\u200Bき");
        EXPECT_EQ(text->GetText(), shown) << language;
    }
}

TEST_F(ToolkitTextTest, AKeyWithoutATextLeavesWhatIsShown)
{
    m_Service->m_Texts = {{"PLAY", "Play"}, {"OK", "OK"}};
    const auto text = MakeText(600);
    text->SetValue("...");
    text->SetLocalizationKey("OK");
    EXPECT_EQ(text->GetText(), "...") << "a text that is only its key stands for none";
    text->SetLocalizationKey("PLAY");
    // STOP is not in the map, so the service hands back the default value, and the text from PLAY
    // stays.
    text->SetLocalizationKey("STOP");
    EXPECT_EQ(text->GetText(), "Play");
}

TEST_F(ToolkitTextTest, ChineseJapaneseAndKoreanAreNeitherBoldNorSlanted)
{
    const auto text = MakeText(600);
    text->SetStyle(eFontStyle::BOLD);
    m_Service->Speak("ja");
    EXPECT_EQ(text->Style(), eFontStyle::NORMAL);
    // Set while ja holds the style back, this does not replace the bold that is remembered.
    text->SetStyle(eFontStyle::NORMAL);
    m_Service->Speak("fr");
    EXPECT_EQ(text->Style(), eFontStyle::BOLD);
    // A pool sets everything at once.
    text->SetFontData({.m_FontStyle = eFontStyle::ITALIC});
    // The style from the font data is remembered too, and comes back once ko is left.
    m_Service->Speak("ko");
    m_Service->Speak("en");
    EXPECT_EQ(text->Style(), eFontStyle::ITALIC);
}

TEST_F(ToolkitTextTest, NoLineBeginsWithAComma)
{
    m_Service->Speak("zh-Hant");
    // Gives the first character of each line. Lines count in characters and not in bytes, hence
    // the conversion; a line that starts at the very end of the text adds nothing.
    const auto shown = [&](float width, const char* value)
    {
        const auto text = MakeText(width);
        text->SetValue(value);
        Run(1);
        std::string lines;
        const std::u32string all = ToCharacters(text->GetText());
        for (const TextLayout::sLine& line : text->Layout().Lines())
            lines += line.m_FirstCharacter < all.size() ? ToText(all.substr(line.m_FirstCharacter, 1)) : "";
        return lines;
    };
    // Four letters to a line.
    EXPECT_EQ(shown(165, "一二三四，五六七，八九"), "一四七");
    // Four letters of size 40 take 160 of the 165. Without commas the line is filled and the next
    // begins with the fifth letter; in the case above, the fourth goes down together with the
    // comma after it.
    EXPECT_EQ(shown(165, "一二三四五六七八"), "一五");
    // What can't be helped stays, and it ends.
    EXPECT_EQ(shown(165, "一二\n。三"), "一。");
    // Only one letter fits on a line here, so the comma has to stand alone.
    EXPECT_EQ(shown(45, "一，二"), "一，二");
    EXPECT_EQ(shown(165, "，，，，，，"), "，，");
    TextLineBreakFormatter::FormatText({});
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
