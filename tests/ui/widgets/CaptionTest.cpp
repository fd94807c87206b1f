/*
 * Checks how captions are broken into lines, fitted into boxes, translated, shadowed and laid out
 * with pictures. FormatMultiline is tested alone with a simple measure, the rest through
 * components on a TextMesh. UpdateText and a change of language take effect within the call,
 * whereas other changes are picked up in a frame, so those checks run one first. Translator serves
 * as the localization service for one test, which installs it before making its widgets and takes
 * it out at the end.
 */
#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "localization/LocalizedFont.h"
#include "tests/ui/widgets/WidgetTest.h"
#include "ui/widgets/text/DataInfoTextView.h"
#include "ui/widgets/text/LocalizedFontText.h"
#include "ui/widgets/text/LocalizedText.h"
#include "ui/widgets/text/LocalizedTextUtility.h"
#include "ui/widgets/text/TextArea.h"
#include "ui/widgets/text/TextShadow.h"
#include "ui/widgets/text/TextSizeCalculator.h"

namespace game
{
class CaptionTest : public WidgetTest
{
protected:
    // In a box of this size.
    Ref<BoundedText> MakeCaption(const std::string& text, Vector2 box, bool isMultiline)
    {
        // The size starts at 10 and may shrink to 1. UpdateText fits the text at once, so a
        // caption can be measured without running a frame.
        ReplaceResource("Widgets/Caption.template", R"({ "components": [{ "type": "BoxCollider", "m_Size": [)" + std::to_string(box.x) +
                                                        "," + std::to_string(box.y) +
                                                        R"(, 1] }, { "type": "TextMesh", "m_CharacterSize": 10 },
            { "type": "BoundedText", "m_CharacterSizeMin": 1, "m_IsMultiline": )" +
                                                        (isMultiline ? "true" : "false") + " }] }");
        const Ref<BoundedText> caption = Instantiate(Load<BoundedText>("Widgets/Caption"));
        caption->UpdateText(text);
        return caption;
    }
    static Vector3 Size(Ref<BoundedText> caption) { return caption->Get<TextMesh>()->WorldBounds().Size(); }
};

TEST_F(CaptionTest, LinesEndBetweenWords)
{
    // Each character is one wide.
    const auto widthOf = [](std::string_view text) { return float(text.size()); };
    // The measure counts bytes, so an accented letter counts two. With a limit of 12, "all aboard"
    // takes 10 and the next word would make it 14, so the line ends there. A word wider than the
    // limit stays whole, and a line of exactly the limit still fits, as "Bonjour !" does with 9.
    const struct
    {
        const char* m_Text;
        float m_Width;
        const char* m_Lines;
    } CASES[] = {
        {"all aboard the train", 12, "all aboard\nthe train"},
        {"all aboard", 2, "all\naboard"},
        {"one\ntwo three", 50, "one\ntwo three"},
        {"Bonjour !", 9, "Bonjour !"},
        // What opens something belongs to what follows.
        {"Hola \u00BFqu\u00E9 tal?", 8, "Hola\n\u00BFqu\u00E9\ntal?"},
        {"a  b", 50, "a b"},
        {"", 5, ""},
        // Marked breaks are no spaces: each of these has three bytes.
        {"\u706B\u8F66\u200B\u5F00\u200B\uFF0C\u8D70", 10, "\u706B\u8F66\u5F00\uFF0C\n\u8D70"},
    };
    // In the last case the first three characters take 9 of 10 and the comma makes 12, yet it
    // stays on the line, and the break comes after it. The zero-width spaces are neither measured
    // nor kept.
    for (const auto& [text, width, lines] : CASES)
        EXPECT_EQ(FormatMultiline(text, width, widthOf), lines);
}

TEST_F(CaptionTest, AreFittedIntoTheirBoxes)
{
    const Ref<BoundedText> caption = MakeCaption("Railtots", {1000, 100}, false);
    const float width = Size(caption).x;
    EXPECT_EQ(caption->Get<TextMesh>()->CharacterSize(), 10);
    // Half the width asks for half the size, so 10 becomes about 5.
    caption->Get<BoxCollider>()->SetSize({width / 2, 100, 1});
    caption->Refresh();
    EXPECT_NEAR(caption->Get<TextMesh>()->CharacterSize(), 5, 0.01f);
    int refreshed = 0;
    caption->OnTextRefreshed.Add(caption, [&] { ++refreshed; });
    // The text is the same, so nothing is fitted or reported again.
    caption->UpdateText("Railtots");
    EXPECT_EQ(refreshed, 0);
    // Set behind its back.
    caption->Get<TextMesh>()->SetText("Rail");
    // The frame notices the new text on the mesh and fits it once. Four letters instead of eight
    // leave room for a size above 5.
    Run(1);
    EXPECT_EQ(refreshed, 1);
    EXPECT_GT(caption->Get<TextMesh>()->CharacterSize(), 5);

    const Ref<BoundedText> lines = MakeCaption("The little engine goes over the bridge", {200, 120}, true);
    EXPECT_NE(lines->CurrentText().find('\n'), std::string::npos);
    // The extra hundredth allows for rounding.
    EXPECT_LE(Size(lines).x, 200.01f);
    EXPECT_LE(Size(lines).y, 120.01f);
    // A short text has to get the full size back, not one kept from the long text.
    lines->UpdateText("Go");
    EXPECT_EQ(lines->CurrentText(), "Go");
    EXPECT_EQ(lines->Get<TextMesh>()->CharacterSize(), 10);
}

TEST_F(CaptionTest, MarksTakeNoRoom)
{
    const Ref<TextMesh> text = Make<TextMesh>("Text");
    const TextSizeCalculator calculator(text);
    EXPECT_GT(calculator.GetTextWidth("a"), 0);
    // A tag has no width of its own. With several lines the widest one counts, so the second line
    // below adds nothing.
    EXPECT_FLOAT_EQ(calculator.GetTextWidth("<b>a"), calculator.GetTextWidth("a"));
    EXPECT_FLOAT_EQ(calculator.GetTextWidth("a a\na"), calculator.GetTextWidth("a a"));
    // Two letters must still be twice as wide as one when the object is scaled.
    text->Owner()->SetScale({3, 3, 3});
    EXPECT_FLOAT_EQ(calculator.GetTextWidth("a") * 2, calculator.GetTextWidth("aa"));
}

// Knows one language at a time, and a larger font for Japanese.
class Translator : public ILocalizationService
{
public:
    std::optional<Locale> GetLocale() const override { return m_Locale; }
    // The locale is stored before the event is raised, since the texts are fetched again while it
    // runs and would otherwise come in the old language.
    void SetLocale(const Locale& locale) override
    {
        m_Locale = locale;
        LocaleUpdated.Raise(locale);
    }
    // Points to a member, so the result is good only as long as this service lives. Null leaves
    // the text with its own font.
    const LocalizedFont* GetFont(const Locale& locale, Ref<Font>) const override { return locale.ID() == "ja" ? &m_Font : nullptr; }
    // Adds the language to the key, as in "TITLE en", so a check can see which one was in force.
    std::string GetText(const std::string& key, const std::string&) const override { return key + " " + m_Locale->ID(); }

    std::optional<Locale> m_Locale = Locale::Parse("en");
    LocalizedFont m_Font{.m_Font = Load<Font>("Fonts/Japanese"), .m_Offset = {0, 4, 0}, .m_Scale = 1.5f};
};

TEST_F(CaptionTest, ShowValues)
{
    ReplaceResource("Widgets/Value.template",
                    R"({ "components": [{ "type": "TextMesh" }, { "type": "DataInfoTextView", "m_TextMesh": "." }] })");
    const auto view = Instantiate(Load<DataInfoTextView>("Widgets/Value"));
    view->UpdateView(42);
    EXPECT_EQ(view->Get<TextMesh>()->Text(), "42");
    // Shown without trailing zeros, where std::to_string would give 0.500000.
    view->UpdateView(0.5f);
    EXPECT_EQ(view->Get<TextMesh>()->Text(), "0.5");
    view->UpdateView("gears");
    EXPECT_EQ(view->Get<TextMesh>()->Text(), "gears");
}

TEST_F(CaptionTest, ChangeTheirFontWithTheLanguageAndBackAgain)
{
    const auto languages = std::make_shared<Translator>();
    CoreServices::Set<ILocalizationService>(languages);
    ReplaceResource("Widgets/Title.template",
                    R"({ "components": [{ "type": "TextMesh", "m_CharacterSize": 10 }, { "type": "BoxCollider", "m_Size": [9000, 900, 1] },
        { "type": "LocalizedText", "m_LocalizedKey": "TITLE" }, { "type": "LocalizedFontText" }] })");
    const Ref<TextMesh> text = Instantiate(Load<TextMesh>("Widgets/Title"));
    Run(1);
    EXPECT_EQ(text->Text(), "TITLE en");
    // Done twice so that a font applied on top of the last one would show: the size must be 10 *
    // 1.5 = 15 in both rounds, not 22.5 in the second.
    for (int i = 0; i < 2; ++i)
    {
        languages->SetLocale(*Locale::Parse("ja"));
        EXPECT_EQ(text->Text(), "TITLE ja");
        EXPECT_EQ(text->GetFont(), Load<Font>("Fonts/Japanese"));
        EXPECT_FLOAT_EQ(text->CharacterSize(), 15);
        EXPECT_EQ(text->Owner()->LocalPosition().y, 4);
        // A size set by hand is scaled by the font as well: 20 * 1.5 = 30. It does not outlast the
        // language, as the template's 10 returns with ru.
        text->Get<LocalizedFontText>()->SetCharacterSize(20);
        EXPECT_FLOAT_EQ(text->CharacterSize(), 30);
        languages->SetLocale(*Locale::Parse("ru"));
        EXPECT_FLOAT_EQ(text->CharacterSize(), 10);
        EXPECT_EQ(text->Owner()->LocalPosition().y, 0);
    }
    // The service is registered globally, so it is taken out again before other tests run.
    CoreServices::Set<ILocalizationService>(nullptr);
}

TEST_F(CaptionTest, AShadowStaysToOneSide)
{
    ReplaceResource("Widgets/Shadow.template",
                    R"({ "components": [{ "type": "TextMesh", "m_Text": "Hi", "m_FontSize": 80, "m_CharacterSize": 5 },
        { "type": "TextShadow", "m_Settings": { "BaseFontSize": 40, "Layers": [{ "Offset": [2, -2, 0.1], "Colour": "000000" }] } }] })");
    const Ref<SceneObject> text = Instantiate(Load<SceneObject>("Widgets/Shadow"));
    Run(1);
    const Ref<SceneObject> shadow = text->Child("TextShadow0");
    EXPECT_EQ(shadow->LocalPosition(), (Vector3{2, -2, 0.1f}));
    // The shadow is a child and turns with its text, so its local place has to turn the other way.
    // A quarter turn takes (-2, -2) to (2, -2), which is the side it was on before.
    text->SetLocalAngles({0, 0, 90});
    Run(1);
    EXPECT_EQ(shadow->LocalPosition(), (Vector3{-2, -2, 0.1f}));
}

TEST_F(CaptionTest, ATextAreaSetsWordsAndPictures)
{
    ReplaceResource("Widgets/Word.template", R"({ "components": [{ "type": "TextMesh", "m_Text": "", "m_CharacterSize": 5 }] })");
    ReplaceResource("Widgets/Area.template",
                    R"({ "components": [{ "type": "BoxCollider", "m_Size": [400, 10, 1] }, { "type": "TextArea", "m_TextBounds": ".",
        "m_NormalTextTemplate": "Widgets/Word", "m_BoldTextTemplate": "Widgets/Word", "m_TextObjects": ["./Star"], "defaultText": "Help is near" }],
        "children": [{ "name": "Star", "components": [{ "type": "TextMesh", "m_Text": "*", "m_CharacterSize": 5 }] }] })");
    const Ref<TextArea> area = Instantiate(Load<TextArea>("Widgets/Area"));
    const auto lines = [&]
    {
        Run(1);
        std::string text;
        // Joins words with spaces and lines with bars, so that one string shows both the text and
        // its breaks. Children with other names, such as an unused Star, are passed over.
        for (std::size_t i = 0; i < area->Owner()->ChildCount(); ++i)
            if (const auto line = area->Owner()->Child(i); line->Name().starts_with("Line"))
            {
                text += text.empty() ? "" : "|";
                for (const auto& word : line->GetAllBelow<TextMesh>())
                    text += word->Text() + " ";
            }
        return text;
    };
    EXPECT_EQ(lines(), "Help is near ");
    // The template's box is only 10 high; the area sets it to the height of its text.
    EXPECT_EQ(area->Get<BoxCollider>()->Size().y, 100);
    // What is no picture is a word.
    for (const char* const text : {"one / #0 two", "#7 #"})
    {
        // A slash ends the line, and #0 puts in the first of m_TextObjects, the star. There is no
        // object 7, and a bare # has no number, so both stay words.
        area->SetText(text);
        EXPECT_EQ(lines(), *text == 'o' ? "one |* two " : "#7 # ");
    }
    EXPECT_EQ(area->GetFlowTextHeight(), 100);
    // Where the line ends depends on the font, so only the presence of a break is checked.
    area->SetText("Words that are many and long go on in the next line");
    EXPECT_NE(lines().find('|'), std::string::npos);
}
}
