/*
 * Turns numbers into text and back with to_chars and from_chars, which don't depend on the locale.
 * Writing tries a few precisions until the text reads back as the same number. Reading trims and
 * checks the text first, then accepts it only if from_chars uses up all of it.
 */
#include "engine/data/NumberText.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
// With as few digits as read back equal, out of those that are offered.
template <class T>
void AppendShortest(std::string& text, T number, std::initializer_list<int> precisions)
{
    char digits[32];
    char* end = digits;
    // 0.1 + 0.2 gives "0.3" with 15 digits, which reads back as another number, so 17 digits are
    // taken: "0.30000000000000004". When no precision reads back equal, as for NaN, the text of
    // the last one stays.
    for (const int precision : precisions)
    {
        end = std::to_chars(digits, std::end(digits), number, std::chars_format::general, precision).ptr;
        T back = 0;
        std::from_chars(digits, end, back);
        if (back == number)
            break;
    }
    std::replace(digits, end, 'e', 'E');
    text.append(digits, std::size_t(end - digits));
}
}

void AppendNumber(std::string& text, double number)
{
    // Most numbers are whole.
    if (std::abs(number) < 1e15 && number == std::trunc(number))
    {
        // Going through an integer also turns -0.0 into "0". From 1e15 on the other way is taken,
        // which writes "1E+15".
        char digits[32];
        text.append(digits, std::size_t(std::to_chars(digits, std::end(digits), std::int64_t(number)).ptr - digits));
        return;
    }
    AppendShortest(text, number, {15, 17});
}

std::string NumberText(double number)
{
    std::string text;
    AppendNumber(text, number);
    return text;
}

std::string ShortNumberText(float number)
{
    std::string text;
    // The comparison makes -0.0f a plain 0, so that no "-0" appears.
    AppendShortest(text, number == 0 ? 0 : number, {7, 8, 9});
    return text;
}

std::optional<double> ParseNumber(std::string_view text)
{
    // from_chars takes no leading plus, so it is removed here. "+-5" keeps its plus and is refused
    // instead of being read as -5.
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    // Words for infinity and the like are no numbers here.
    if (text.find_first_not_of("+-.0123456789eE") != text.npos)
        return {};
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Out of range can mean too large or too small: "1e-400" counts as 0, while "1e400" falls
    // through to none.
    if (error == std::errc::result_out_of_range && text.find_first_of("eE") != text.npos && text[text.find_first_of("eE") + 1] == '-')
        return 0;
    if (error != std::errc() || end != text.data() + text.size())
        return {};
    return number;
}

std::optional<double> ParseGroupedNumber(std::string_view text)
{
    std::string plain(text);
    const auto point = std::min(plain.find('.'), plain.size());
    const auto first = plain.find_first_of("0123456789");
    // Only commas between the first digit and the point go: "1,234.5" becomes "1234.5". One in
    // front of the digits or behind the point stays, and ParseNumber then refuses the text.
    if (first < point)
        plain.erase(std::remove(plain.begin() + std::ptrdiff_t(first), plain.begin() + std::ptrdiff_t(point), ','),
                    plain.begin() + std::ptrdiff_t(point));
    return ParseNumber(plain);
}
}
