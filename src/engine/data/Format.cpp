/*
 * Fills the numbered places of a pattern with values. FormatWith copies plain characters and
 * passes the format of each place to FormatArgument::Text, which picks a FormatValue by the type
 * that is held. Numbers reach FormatNumber, which turns a digit format into an sLayout and leaves
 * rounding and grouping to Digits, on decimal digits instead of the binary value. A FormatError
 * from a value is caught in FormatWith and thrown again with the pattern around it.
 */
#include "engine/data/Format.h"

#include "engine/data/Dates.h"
#include "engine/data/Locale.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
// How many digits a number shows.
struct sLayout
{
    // At least so many digits before the point, and at least and at most so many after it. A
    // number is rounded to the most, then zeros at the end are dropped down to the least.
    int m_Whole = 1, m_Decimals = 0, m_MostDecimals = 0;
    bool m_HasGroups = false;
};

// The digits that a number shows to people: 2.675 is stored a little below that, and is still meant.
class Digits
{
public:
    explicit Digits(std::int64_t number) : m_Digits(std::to_string(number)) { Begin(int(m_Digits.size()) - (number < 0)); }
    template <std::floating_point T>
    explicit Digits(T number)
    {
        char text[32];
        // Asks for as many digits as the type surely keeps, 15 for a double, so 2.675 comes as
        // 2.67500000000000e+00 and its stored error is gone. The number must be finite, or there
        // is no exponent to find; both callers see to that.
        char* const end =
            std::to_chars(text, std::end(text), number, std::chars_format::scientific, std::numeric_limits<T>::digits10 - 1).ptr;
        m_Digits.assign(text, end);
        const auto exponent = m_Digits.find('e');
        // An exponent of 3 puts four digits before the point: 1234 is 1.234e+03.
        const int point = *ParseWhole(std::string_view(m_Digits).substr(exponent + 1)) + 1;
        m_Digits.resize(exponent);
        std::erase(m_Digits, '.');
        Begin(point);
    }

    std::string Text(const sLayout& layout)
    {
        // Changes the digits themselves, so an object is good for one Text.
        Round(layout.m_MostDecimals);
        std::string whole = m_Point > 0 ? m_Digits.substr(0, std::size_t(m_Point)) : "";
        std::string decimals = m_Digits.substr(whole.size());
        // Under "0.0#", 1.50 becomes "1.5", but 2.00 keeps one zero as "2.0".
        while (!decimals.empty() && decimals.back() == '0' && int(decimals.size()) > layout.m_Decimals)
            decimals.pop_back();
        whole.insert(0, std::size_t(std::max(layout.m_Whole - int(whole.size()), 0)), '0');
        // From the right, so that inserted commas don't shift the places still to come: "1234567"
        // becomes "1234,567", then "1,234,567".
        if (layout.m_HasGroups)
            for (int i = int(whole.size()) - 3; i > 0; i -= 3)
                whole.insert(std::size_t(i), ",");
        // Looked at after rounding: -0.001 with two decimals is "0.00", not "-0.00".
        const bool isZero = m_Digits.find_first_not_of('0') == std::string::npos;
        return (m_IsNegative && !isZero ? "-" : "") + whole + (decimals.empty() ? "" : "." + decimals);
    }

private:
    // Brings the digits into the form that Text and Round rely on: no sign among them, and a point
    // that is not negative. 0.00012 arrives as "12" with the point at -3 and becomes "00012" with
    // the point at 0. Zero has no digits left.
    void Begin(int point)
    {
        m_Point = point;
        m_IsNegative = m_Digits.starts_with('-');
        m_Digits.erase(0, m_IsNegative);
        m_Digits.erase(0, std::min(m_Digits.find_first_not_of('0'), m_Digits.size()));
        if (m_Digits.empty())
            m_Point = 0;
        if (m_Point < 0)
            m_Digits.insert(0, std::size_t(-std::exchange(m_Point, 0)), '0');
    }

    // To exactly so many decimals.
    void Round(int decimals)
    {
        // 9.99 to one decimal keeps "99" and rounds up: both nines turn to 0 and a 1 goes in
        // front, which gives "100" with the point moved from 1 to 2, thus 10.0. When no digit is
        // kept, as for 0.7 without decimals, the same step makes the 1. The sign plays no part, so
        // -2.5 becomes -3.
        const auto length = std::size_t(m_Point + decimals);
        const bool isUp = length < m_Digits.size() && m_Digits[length] >= '5';
        m_Digits.resize(length, '0');
        if (!isUp)
            return;
        auto digit = m_Digits.rbegin();
        for (; digit != m_Digits.rend() && *digit == '9'; ++digit)
            *digit = '0';
        if (digit != m_Digits.rend())
            ++*digit;
        else
            m_Digits.insert(0, 1, '1'), ++m_Point;
    }

    std::string m_Digits;
    // So many digits stand before the decimal point.
    int m_Point = 0;
    bool m_IsNegative = false;
};

constexpr std::string_view PLACES = "0#.,";

// Of a custom format, such as "#,##0.0#".
sLayout ParseLayout(std::string_view format)
{
    const auto point = std::min(format.find('.'), format.size());
    const std::string_view whole = format.substr(0, point), decimals = format.substr(std::min(point + 1, format.size()));
    const auto lastZero = decimals.rfind('0');
    // "#,##0.0#" gives one whole digit, one to two decimals and groups. A comma switches groups on
    // wherever it stands before the point.
    return {.m_Whole = int(std::count(whole.begin(), whole.end(), '0')),
            .m_Decimals = lastZero == decimals.npos ? 0 : int(lastZero) + 1,
            .m_MostDecimals = int(decimals.size()),
            .m_HasGroups = whole.find(',') != whole.npos};
}

[[noreturn]] void Refuse(std::string_view format) { throw FormatError("\"" + std::string(format) + "\" is no format for this value"); }

std::string PlainText(std::int64_t number) { return std::to_string(number); }
// A float has its own, since widened to a double it would carry digits nobody wrote: 0.1f is then
// 0.10000000149...
std::string PlainText(float number) { return ShortNumberText(number); }
std::string PlainText(double number) { return NumberText(number); }

template <class T>
std::string FormatNumber(T number, std::string_view format)
{
    if (format.empty() || format == "R" || !std::isfinite(double(number)))
        return PlainText(number);
    if (format == "C")
        return CurrencyText(double(number), SystemLocale().empty() ? "en-US" : SystemLocale());
    // A letter in front means a named format, or the 0 in "F0" would be taken for a place. Other
    // characters may surround the places: "(0.0)" makes "(1.5)" of 1.5.
    if (const auto first = format.find_first_of(PLACES);
        first == 0 || (first != format.npos && !std::isalpha(static_cast<unsigned char>(format[0]))))
    {
        // What stands around the digits stays.
        const auto last = std::min(format.find_first_not_of(PLACES, first), format.size());
        return std::string(format.substr(0, first)) + Digits(number).Text(ParseLayout(format.substr(first, last - first))) +
               std::string(format.substr(last));
    }
    // Without a number, D asks for one digit and the others for two decimals.
    const auto places = format.size() == 1 ? std::optional<int>(format[0] == 'D' ? 1 : 2) : ParseWhole(format.substr(1));
    if (!places || *places < 0 || *places > 99)
        Refuse(format);
    switch (format[0])
    {
    case 'D':
        // A float or double is refused here, and D0 still writes a zero as "0".
        if constexpr (std::is_integral_v<T>)
            return Digits(number).Text({.m_Whole = std::max(*places, 1)});
        break;
    case 'F':
    case 'N':
        return Digits(number).Text({.m_Decimals = *places, .m_MostDecimals = *places, .m_HasGroups = format[0] == 'N'});
    }
    Refuse(format);
}

// A text has no formats, and whatever is given is ignored.
std::string FormatValue(std::string_view text, std::string_view) { return std::string(text); }
std::string FormatValue(UtcTime date, std::string_view format) { return DateText(date, format.empty() ? "MM/dd/yyyy HH:mm:ss" : format); }
std::string FormatValue(const std::tm& date, std::string_view format)
{
    return DateText(date, format.empty() ? "MM/dd/yyyy HH:mm:ss" : format);
}
template <class T>
    requires std::is_arithmetic_v<T>
std::string FormatValue(T number, std::string_view format)
{
    return FormatNumber(number, format);
}
}

std::string FormatArgument::Text(std::string_view format) const
{
    return std::visit([&](const auto& value) { return FormatValue(value, format); }, m_Value);
}

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments)
{
    // It does not return, which the code below relies on when it uses `number` and `end`.
    const auto fail = [&](const std::string& what) { throw FormatError("\"" + std::string(pattern) + "\": " + what); };
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i)
    {
        const char character = pattern[i];
        // Steps onto the second brace, which is then added once: "{{0}}" gives "{0}".
        if ((character == '{' || character == '}') && i + 1 < pattern.size() && pattern[i + 1] == character)
            ++i;
        else if (character == '}')
            fail("a } has no {");
        else if (character == '{')
        {
            // The first closing brace ends the place, so a format can't contain one.
            const auto end = pattern.find('}', i);
            if (end == pattern.npos)
                fail("a { has no }");
            const std::string_view item = pattern.substr(i + 1, end - i - 1);
            const auto colon = std::min(item.find(':'), item.size());
            const auto number = ParseWhole<std::size_t>(item.substr(0, colon));
            if (!number)
                fail("{" + std::string(item) + "} names no argument by its number");
            if (*number >= arguments.size())
                fail("there is no argument " + std::to_string(*number));
            try
            {
                text += arguments[*number].Text(item.substr(std::min(colon + 1, item.size())));
            }
            catch (const FormatError& error)
            {
                fail(error.what());
            }
            // Onto the closing brace; the loop steps past it.
            i = end;
            continue;
        }
        text += character;
    }
    return text;
}

std::string FixedText(double number, int decimals)
{
    // Infinity and NaN have no digits to round. `decimals` must not be negative, as it becomes a
    // length in Round.
    return std::isfinite(number) ? Digits(number).Text({.m_Decimals = decimals, .m_MostDecimals = decimals}) : NumberText(number);
}
}
