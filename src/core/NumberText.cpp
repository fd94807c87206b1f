/*
 * Turns numbers into text and back without loss for finite values, and trims white space. Writing
 * tries the short form first and takes more digits only when reading it back gives another number.
 * Reading accepts a number only if the whole trimmed text is one.
 */
#include "core/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace game
{
void AppendNumber(std::string& text, double number)
{
    char digits[32];
    // Most numbers are whole.
    if (std::abs(number) < 1e15 && number == std::trunc(number))
    {
        // Through an integer, so 999999999999999 is written in full and minus zero as 0, while
        // 1e15 goes on below and becomes 1E+15.
        text.append(digits, std::to_chars(digits, std::end(digits), std::int64_t(number)).ptr - digits);
        return;
    }
    const auto write = [&](int precision)
    { return std::to_chars(digits, std::end(digits), number, std::chars_format::general, precision).ptr; };

    // 15 digits keep 0.1 short. The sum of 0.1 and 0.2 would read back as 0.3, so it gets 17 and
    // becomes 0.30000000000000004.
    char* end = write(15);
    double back = 0;
    std::from_chars(digits, end, back);
    if (back != number)
        end = write(17);
    std::replace(digits, end, 'e', 'E');
    text.append(digits, end - digits);
}

std::string NumberText(double number)
{
    std::string text;
    AppendNumber(text, number);
    return text;
}

std::string_view Trim(std::string_view text)
{
    const auto first = text.find_first_not_of(" \t\n\v\f\r");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\n\v\f\r") + 1 - first);
}

std::optional<double> ParseNumber(std::string_view text)
{
    text = Trim(text);
    // from_chars takes no leading plus. Before a minus it stays, so that "+-5" is refused and not
    // read as -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    // Words for infinity and the like are no numbers here.
    if (text.find_first_not_of("+-.0123456789eE") != text.npos)
        return {};
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Too small to hold is still a number: "1e-400" gives 0, while "1e400" gives none.
    if (error == std::errc::result_out_of_range && text.find_first_of("eE") != text.npos && text[text.find_first_of("eE") + 1] == '-')
        return 0;
    // Left over characters, as in "1.2.3", make the text no number. Empty text fails here too.
    if (error != std::errc() || end != text.data() + text.size())
        return {};
    return number;
}
}
