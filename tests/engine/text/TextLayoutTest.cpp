/*
 * Checks how texts are broken into lines, measured, marked up and turned into letters in many
 * scripts. Lines writes a layout back as one string with bars at the breaks, so a whole result can
 * be compared at once, and Width gives the measured width. The expected widths are drawn from the
 * font itself or from other layouts, not from fixed numbers.
 */
#include "engine/text/TextLayout.h"

#include "engine/data/Characters.h"
#include "tests/support/GameTest.h"

namespace game
{
class TextLayoutTest : public GameTest
{
protected:
    // The lines of the text as they come out, between bars.
    static std::string Lines(const std::string& text, const sTextFormat& format)
    {
        // m_FirstCharacter counts characters, not bytes, so the text is cut in this form and
        // turned back afterwards.
        const std::u32string characters = ToCharacters(text);
        const TextLayout layout(text, format);
        std::string lines;
        for (std::size_t i = 0; i < layout.Lines().size(); ++i)
        {
            const std::size_t begin = layout.Lines()[i].m_FirstCharacter;
            // A line reaches up to the start of the next, the last one to the end of the text.
            // Spaces and breaks at its end therefore stay in it, as in "own\n|\n|lines\n|".
            const std::size_t end = i + 1 < layout.Lines().size() ? layout.Lines()[i + 1].m_FirstCharacter : characters.size();
            lines += (i ? "|" : "") + ToText(std::u32string_view(characters).substr(begin, end - begin));
        }
        return lines;
    }
    static float Width(const std::string& text, const sTextFormat& format = {}) { return TextLayout(text, format).Size().x; }
};

TEST_F(TextLayoutTest, WidthsAreSumsOfAdvances)
{
    // A plain sum holds only if pairs such as AV are not moved closer together.
    EXPECT_NEAR(Width("AVATAR"), 3 * Width("A") + Width("V") + Width("T") + Width("R"), 1e-3);
    EXPECT_GT(Width("a a") - 2 * Width("a"), 2);
    // Without its two letters, "a a" leaves one space, at the size of 14 that a format has by
    // default.
    EXPECT_NEAR(Width("a a") - 2 * Width("a"), Font::Standard()->Advance(' ', 14), 1e-3);
    EXPECT_NEAR(Width("Tram", {.m_FontSize = 28}), 2 * Width("Tram"), 1e-3);
    // The longest line gives the width, and the break adds nothing to it.
    EXPECT_EQ(Width("one\nthree"), Width("three"));
}

TEST_F(TextLayoutTest, LinesEndWhereTheScriptAllowsIt)
{
    const struct
    {
        std::string m_Text, m_Lines;
        // So many letters of the widest kind fit.
        float m_Ems;
    } cases[] = {
        {"the red engine", "the |red |engine", 3.2f},
        {"the red engine", "the red |engine", 4.5f},
        // Spaces hang over the edge, a word that is too long is torn.
        {"aaaa      b", "aaaa      |b", 2.3f},
        {"own\n\nlines\n", "own\n|\n|lines\n|", 9},
        {"你好世界火车", "你好世|界火车", 3},
        // A mark goes with what it follows.
        {"ちいさな、きしゃ", "ちいさ|な、き|しゃ", 4},
        {"火车来了，你好", "火车来|了，你好", 4},
        {"ab\u200Bcd", "ab\u200B|cd", 1.3f},
        // With marked words, lines end between them.
        {"ちいさな\u200Bきしゃ", "ちいさな\u200B|きしゃ", 6},
        // Korean has spaces; a line ends at them.
        {"작은 기차가 달린다", "작은 |기차가 |달린다", 3.2f},
        // A dictionary knows the words of Thai.
        {"รถไฟสีแดง", "รถไฟสี|แดง", 2.7f},
        {"", "", 3},
    };
    // The font size is 10, so 3.2 ems make a width of 32.
    for (const auto& [text, lines, ems] : cases)
        EXPECT_EQ(Lines(text, {.m_FontSize = 10, .m_Width = ems * 10}), lines) << text;
    const TextLayout torn("engines", {.m_FontSize = 10, .m_Width = 15});
    EXPECT_GT(torn.Lines().size(), 1u);
    EXPECT_LE(torn.Size().x, 15);
    // A line for each letter where not even one fits.
    EXPECT_EQ(Lines("abc", {.m_FontSize = 10, .m_Width = 0}), "a|b|c");
}

TEST_F(TextLayoutTest, AWidthThatComesFromATextHoldsIt)
{
    // The measured width is handed back as the limit. If the two were rounded differently, the
    // last word would slip to a second line.
    for (const std::string text : {"A little engine", "3 000 wagons, all of them red", "火车 123"})
        EXPECT_EQ(Lines(text, {.m_FontSize = 17, .m_Width = Width(text, {.m_FontSize = 17})}), text);
}

TEST_F(TextLayoutTest, MarksChangeLettersAndCountAsCharacters)
{
    const TextLayout layout("a <b>b</b> <color=#FF0000><size=28>c</size></color> <i>d</i>", {});
    // Neither marks nor spaces make letters, so just a, b, c and d are left.
    ASSERT_EQ(layout.Letters().size(), 4u);
    const auto& letters = layout.Letters();
    EXPECT_NE(letters[0].m_Face, letters[1].m_Face);
    EXPECT_EQ(letters[2].m_Colour, Colour(1, 0, 0));
    EXPECT_EQ(letters[2].m_Size, 28);
    // The size ends with its closing mark, so d is back at the default.
    EXPECT_EQ(letters[3].m_Size, 14);
    EXPECT_TRUE(letters[3].m_IsSlanted && !letters[3].m_Colour);

    // The marks count too: "<b>one</b>" has 10 characters and the break is one more, so the second
    // line begins at 11.
    EXPECT_EQ(TextLayout("<b>one</b>\ntwo", {}).Lines()[1].m_FirstCharacter, 11u);
    // What is no mark is shown.
    for (const std::string text : {"1 < 2 > 0", "<b>open", "<zoo>a</zoo>", "</b>", "<size=big>a</size>", "<size=inf>a</size>"})
        EXPECT_EQ(Width(text), Width(text, {.m_IsRich = false})) << text;
    // Shows that the comparison above can fail: a proper mark does change the width.
    EXPECT_NE(Width("<b>a</b>"), Width("<b>a</b>", {.m_IsRich = false}));
}

TEST_F(TextLayoutTest, BestFitIsTheLargestSizeThatTearsNoWord)
{
    const auto size = [](const std::string& text, float width, float height)
    { return TextLayout(text, {.m_Width = width, .m_Height = height, .m_LargestSize = 40, .m_SmallestSize = 10}).FontSize(); };
    EXPECT_EQ(size("Go", 500, 100), 40);
    // Where even the smallest size does not fit, it is used all the same.
    EXPECT_EQ(size("A very long text for such a small sign", 40, 20), 10);
    const float fitting = size("Build a bridge", 100, 60);
    EXPECT_TRUE(fitting > 10 && fitting < 40);
    // One size more must fail, either by growing too high or by making "bridge" wider than the 100
    // there are, which would tear it.
    const TextLayout larger("Build a bridge", {.m_FontSize = fitting + 1, .m_Width = 100});
    EXPECT_TRUE(larger.Size().y > 60 || Width("bridge", {.m_FontSize = fitting + 1}) > 100);
}

TEST_F(TextLayoutTest, LinesBelowTheEdgeAreLeftOut)
{
    const float line = TextLayout("a", {}).Size().y;
    EXPECT_EQ(TextLayout("a\nb\nc", {.m_Height = 2.5f * line}).Lines().size(), 2u);
    // The first line stays even where only half of it fits.
    EXPECT_EQ(TextLayout("a\nb\nc", {.m_Height = 0.5f * line}).Lines().size(), 1u);
    // The spacing counts from line to line but not after the last: 2 + 2 + 1 makes 5.
    EXPECT_NEAR(TextLayout("a\nb\nc", {.m_LineSpacing = 2}).Size().y, 5 * line, 1e-3);
    EXPECT_NEAR(TextLayout("", {}).Size().y, line, 1e-3);
}

TEST_F(TextLayoutTest, EveryLanguageOfTheGameHasLetters)
{
    for (const std::string text : {"Zug straße œuf ğ", "Поезд", "火车", "火車", "きしゃ", "기차", "รถไฟ", "रेलगाड़ी"})
        for (const char* font : {"Fonts/Text", "Fonts/Headline"})
            for (const char32_t c : ToCharacters(text))
                EXPECT_TRUE(Load<Font>(font)->Letter(c, true).m_Face) << font << " " << text << " " << int(c);
    // Joined letters are fewer than characters: the vowel signs of "ki" stand with their consonant.
    const TextLayout hindi("क्षि", {});
    EXPECT_LT(hindi.Letters().size(), 4u);
    // The second of the four characters is the sign that joins the consonants. It keeps its entry
    // but takes no width.
    EXPECT_EQ(hindi.Characters()[1].m_Width, 0);
}

TEST_F(TextLayoutTest, HeadlinesAreOfOneFamilyInAllScriptsOfEuropeAndFineEnoughToBeShownLarge)
{
    const Ref<Font> headline = Load<Font>("Fonts/Headline");
    const FontFace* const face = headline->Letter('A', false).m_Face;
    // A loop over a string literal also meets its closing zero, which is passed over below.
    for (const char32_t letter : U"äŁőșçñЖёЇ")
        if (letter)
            EXPECT_EQ(headline->Letter(letter, false).m_Face, face) << unsigned(letter);
    EXPECT_GE(face->Draw(headline->Letter('H', false).m_Glyph).m_Height, 80);
}
}
