/*
 * Checks the change between UTF-8 text, whole characters and UTF-16 units, and the trimming, case
 * and comparing of texts that build on it. Broken input must turn into visible marks without
 * swallowing what follows. The comparisons run through a table of cases, each with its mode and
 * the sign it should give.
 */
#include "engine/data/Characters.h"

#include "engine/data/Comparison.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

namespace engine
{
TEST(CharactersTest, TextsSurviveTheWayThroughTheirCharacters)
{
    // Of one to four bytes, at both ends of each range.
    const std::string text = "a\x7F\u0080\u07FF\u0800\uFFFD\U00010000\U0010FFFF";
    EXPECT_EQ(ToCharacters(text).size(), 8u);
    EXPECT_EQ(ToText(ToCharacters(text)), text);
    // The last two of the eight characters lie above U+FFFF and take two units each, which makes
    // ten.
    EXPECT_EQ(ToUnits(text).size(), 10u);
    EXPECT_EQ(ToText(ToUnits(text)), text);
    EXPECT_EQ(ToUnits("😀"), u"😀");
}

TEST(CharactersTest, BrokenBytesBecomeMarksAndHideNothingBehindThem)
{
    // Each byte that belongs to no valid character gives one mark. That goes for sequences cut
    // short, for longer forms than needed, for surrogates and for values above U+10FFFF. The "b"
    // behind them must survive, as it is not part of the broken sequence.
    for (const auto& [broken, marks] : std::vector<std::pair<std::string, int>>{
             {"\xC3", 1}, {"\xE2\x82", 2}, {"\xC0\x80", 2}, {"\xED\xA0\x80", 3}, {"\xF4\x90\x80\x80", 4}, {"\xFF", 1}, {"\x80", 1}})
    {
        std::u32string expected(std::size_t(marks), U'\uFFFD');
        EXPECT_EQ(ToCharacters(broken + "b"), expected + U"b");
        EXPECT_EQ(ToCharacters(broken), expected);
    }
    // A high surrogate with no low one behind it, and a low one alone, become a mark each.
    EXPECT_EQ(ToText(std::u16string{u'a', 0xD800, u'b', 0xDC00}), "a\uFFFDb\uFFFD");
}

TEST(CharactersTest, KnowsTheSpacesOfOtherScripts)
{
    EXPECT_TRUE(IsWhiteSpace(U'\u3000'));
    EXPECT_FALSE(IsWhiteSpace(U'\u200B'));
    // The zero-width space doesn't count as white space, so trimming stops at it, while the
    // no-break space after it goes.
    EXPECT_EQ(Trim("\u3000 \n ü\u200B\u00A0\t"), "ü\u200B");
    EXPECT_EQ(Trim(" \u3000"), "");
    // Both kinds of i become a plain I. The ß stays, as its capital form would be two letters.
    EXPECT_EQ(ToUpper("iıß é"), "IIß É");
    EXPECT_EQ(ToLower("IÉ"), "ié");
}

TEST(CharactersTest, ComparesAsAsked)
{
    using enum eComparison;
    struct sCase
    {
        const char *m_A, *m_B;
        eComparison m_Mode;
        int m_Expected;
    };
    // Only the sign of a result counts, hence the clamp. By culture "a" comes before "B", but by
    // code it comes after, as 97 is above 66. Digits are compared one by one, so "Item10" comes
    // before "Item2".
    for (const auto& [a, b, mode, expected] : std::initializer_list<sCase>{
             {"a", "B", CURRENT_CULTURE, -1},
             {"a", "B", ORDINAL, 1},
             {"a", "A", CURRENT_CULTURE, -1},
             {"a", "A", INVARIANT_CULTURE_IGNORE_CASE, 0},
             {"a", "A", ORDINAL_IGNORE_CASE, 0},
             {"é", "e\u0301", INVARIANT_CULTURE, 0},
             {"é", "f", CURRENT_CULTURE_IGNORE_CASE, -1},
             {"é", "f", ORDINAL, 1},
             {"Item10", "Item2", CURRENT_CULTURE, -1},
         })
        EXPECT_EQ(std::clamp(Compare(a, b, mode), -1, 1), expected) << a << " " << b << " " << int(mode);

    EXPECT_FALSE(Contains("Wagon", "WAG"));
    EXPECT_TRUE(Contains("Wagon", "AGO", ORDINAL_IGNORE_CASE));
    // The accent is a character of its own in one text and part of the letter in the other, and
    // they still match.
    EXPECT_TRUE(Contains("cafe\u0301s", "CAFÉ", CURRENT_CULTURE_IGNORE_CASE));
    EXPECT_TRUE(StartsWith("Wagon", "wag", INVARIANT_CULTURE_IGNORE_CASE));
    EXPECT_TRUE(EndsWith("Wagon", ""));
    EXPECT_FALSE(EndsWith("on", "Wagon"));
}
}
