/*
 * Pins down how numbers, dates, durations, money and versions become text, and how text is read
 * back. Many tests send a table of rows through one function, so a new case is a new row.
 * Malformed input makes the parsing functions return nullopt, whereas Format throws a FormatError
 * for a pattern that is wrong or does not suit its argument.
 */
#include "engine/data/Format.h"

#include "engine/data/Dates.h"
#include "engine/data/Locale.h"
#include "engine/data/NumberText.h"
#include "engine/data/Version.h"

#include <gtest/gtest.h>

#include <clocale>
#include <cmath>

namespace engine
{
namespace
{
// Has no conversion to text here, yet Format must print the name FAST and not the number 2.
enum class eSpeed
{
    SLOW = 1,
    FAST,
};
}

TEST(FormatTest, NumbersBecomeTextInOneWay)
{
    // The rows mark where the notation changes: 15 digits are written out but 1e15 gets an
    // exponent, and so does 0.00001 but not 0.0001. A float of 0.1 widened to double is a slightly
    // different number, hence its long text.
    for (const auto& [number, text] : std::vector<std::pair<double, std::string>>{{0, "0"},
                                                                                  {-0.0, "0"},
                                                                                  {20, "20"},
                                                                                  {-1.5, "-1.5"},
                                                                                  {0.1, "0.1"},
                                                                                  {0.1f, "0.10000000149011612"},
                                                                                  {1.0 / 3, "0.33333333333333331"},
                                                                                  {1e15, "1E+15"},
                                                                                  {123456789012345, "123456789012345"},
                                                                                  {0.00001, "1E-05"},
                                                                                  {0.0001, "0.0001"},
                                                                                  {1e300, "1E+300"}})
    {
        EXPECT_EQ(NumberText(number), text);
        // Reading must give back the very same double. Negative zero is written without its sign
        // and still passes, because -0.0 == 0.
        EXPECT_EQ(ParseNumber(text), number);
    }
    for (const auto& [number, text] :
         std::vector<std::pair<float, std::string>>{{0.1f, "0.1"}, {-0.0f, "0"}, {16777216.0f, "16777216"}, {1.0f / 3, "0.33333334"}})
        EXPECT_EQ(ShortNumberText(number), text);
}

TEST(FormatTest, ReadsNumbersStrictly)
{
    // Several of these would pass strtod, which knows nan, inf and 0x10 and stops quietly before
    // the x of 1.5x. The number 1e999 is well formed but too large for a double.
    for (const char* text : {"", "1,5", "1.5x", "--1", "+-1", "nan", "inf", "0x10", "1 2", "1e999", "."})
        EXPECT_EQ(ParseNumber(text), std::nullopt) << text;
    EXPECT_EQ(ParseNumber(" +1.5e3\n"), 1500);
    EXPECT_EQ(ParseGroupedNumber("1,234,567.5"), 1234567.5);
    // Commas may group digits only before the decimal point.
    EXPECT_EQ(ParseGroupedNumber("1.5,5"), std::nullopt);
    EXPECT_EQ(ParseWhole(" -12 "), -12);
    // One more than the largest int: it must be refused, not wrapped to a negative number.
    EXPECT_EQ(ParseWhole("2147483648"), std::nullopt);
    EXPECT_EQ(ParseWhole<std::int64_t>("2147483648"), 2147483648);
    EXPECT_EQ(ParseWhole("1.0"), std::nullopt);
}

TEST(FormatTest, FillsInArguments)
{
    const UtcTime date = *ParseDate("2024-02-29 15:04:05", "yyyy-MM-dd HH:mm:ss");
    // Doubled braces stand for single ones, so the innermost pair of {{{4}}} is the placeholder
    // and the rest is text.
    EXPECT_EQ(Format("{0}, {1}, {2}, {3}, {{{4}}}", 1, 0.1f, true, "x", eSpeed::FAST), "1, 0.1, True, x, {FAST}");
    EXPECT_EQ(Format("{1}{0}{1}", "a", std::string("b")), "bab");
    // D2 counts digits without the sign, so -5 becomes -05.
    EXPECT_EQ(Format("Custom{0:D3}|{1:D}|{1:D2}", 7, -5), "Custom007|-5|-05");
    EXPECT_EQ(Format("{0:0} % {1:00} {1:0.00}", 99.5f, 7), "100 % 07 7.00");
    // Halves are rounded away from zero: 0.25 gives 0.3, where printf would give 0.2.
    EXPECT_EQ(Format("{0:N6} {0:N0} {1:F1} {1:R}", 1234567.8912345, 0.25), "1,234,567.891235 1,234,568 0.3 0.25");
    EXPECT_EQ(Format("{0}{1:yyyy-MM-dd_HH-mm-ss}.png", "Photo", date), "Photo2024-02-29_15-04-05.png");
    // Only the first colon ends the argument's number; those after it belong to the pattern. HH
    // gives 15 and hh gives 03 for the same hour.
    EXPECT_EQ(Format("{0} {0:hh:mm:ss}", date), "02/29/2024 15:04:05 03:04:05");
}

TEST(FormatTest, RoundsAsPeopleDo)
{
    // Rounding goes by the decimal digits one would write, not by the stored binary value. 2.675
    // is stored slightly too small, and printf would make it 2.67. A result of zero loses its
    // minus sign.
    for (const auto& [number, text] : std::vector<std::pair<double, std::string>>{{2.675, "2.68"},
                                                                                  {1.005, "1.01"},
                                                                                  {-0.001, "0.00"},
                                                                                  {0.995, "1.00"},
                                                                                  {99.999, "100.00"},
                                                                                  {0, "0.00"},
                                                                                  {1e20, "100000000000000000000.00"},
                                                                                  {0.05, "0.05"}})
        EXPECT_EQ(FixedText(number, 2), text);
    // A 0 in the pattern demands a digit, while # shows one only where there is something to show,
    // so 0.126 becomes 0.13 or .13.
    EXPECT_EQ(Format("{0:#,##0.0#}|{1:#,##0.0#}|{1:#.##}", 1234.5, 0.126), "1,234.5|0.13|.13");
    EXPECT_EQ(FixedText(NAN, 2), "nan");
}

TEST(FormatTest, AWrongPatternIsQuoted)
{
    // With a single argument, {1} already points past the end, since counting starts at 0.
    for (const char* pattern : {"{1}", "{0", "0}", "{}", "{x}", "{-1}", "{0:Q}", "{0:D3x}"})
        EXPECT_THROW(Format(pattern, 1), FormatError) << pattern;
    EXPECT_THROW(Format("{0:D3}", 1.5), FormatError);
    try
    {
        Format("Row{2}", 1);
    }
    catch (const FormatError& error)
    {
        EXPECT_STREQ(error.what(), "\"Row{2}\": there is no argument 2");
    }
}

TEST(FormatTest, DatesAreReadExactly)
{
    const char* const pattern = "MM/dd/yyyy HH:mm:ss";
    EXPECT_EQ(ToUnixSeconds(*ParseDate("01/02/1970 00:00:01", pattern)), 86401);
    // The text must match the pattern in length, digits and separators. 02/30 has the right shape,
    // but there is no such day.
    for (const char* text : {"", "1/2/1970 00:00:01", "02/30/2024 00:00:00", "13/01/2024 00:00:00", "01/01/2024 24:00:00",
                             "01/01/2024 00:00:00 ", "01-01-2024 00:00:00", "+1/01/2024 00:00:00"})
        EXPECT_EQ(ParseDate(text, pattern), std::nullopt) << text;
    EXPECT_EQ(ParseDate("2024-05-14"), ParseDate("05/14/2024 00:00:00"));
    EXPECT_EQ(ParseDate("soon"), std::nullopt);
    // Times before 1970 have to round down to their day; cutting towards zero would land on
    // January 1.
    EXPECT_EQ(DateText(UtcTime(std::chrono::seconds(-1)), pattern), "12/31/1969 23:59:59");
    EXPECT_EQ(DurationText(std::chrono::hours(-5)), "-05:00:00");
    // 90061 is 86400 + 3600 + 60 + 1. Days stand before a dot, and only if there are any.
    EXPECT_EQ(DurationText(std::chrono::seconds(90061)), "1.01:01:01");
}

TEST(FormatTest, MoneyFollowsThePlace)
{
    EXPECT_EQ(CurrencyText(4.99, "en-US"), "$4.99");
    // The place decides on the sign, its side, the separators and the number of decimals; yen have
    // none. Both de_DE and en-US are accepted spellings.
    EXPECT_EQ(CurrencyText(1234.5, "de_DE"), "1.234,50\u00A0€");
    EXPECT_EQ(CurrencyText(120, "ja"), "￥120");
    EXPECT_EQ(CurrencyText(1, ""), "");
}

TEST(FormatTest, VersionsCompareNumberByNumber)
{
    // As text, 9.10 would come after 10.0. If one version is the beginning of the other, the
    // shorter one is the smaller.
    EXPECT_LT(*Version::Parse("9.10"), *Version::Parse("10.0"));
    EXPECT_LT(*Version::Parse("10.0"), *Version::Parse("10.0.0"));
    EXPECT_EQ(Version::Parse("1.2.3.4")->Text(), "1.2.3.4");
    for (const char* text : {"", "10", "1.", ".1", "1.-2", "1.2.3.4.5", "1.x"})
        EXPECT_EQ(Version::Parse(text), std::nullopt) << text;
}
}
