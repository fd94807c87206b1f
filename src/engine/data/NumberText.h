#pragma once

#include "engine/data/Characters.h"

#include <charconv>
#include <optional>
#include <string>
#include <string_view>

// Numbers as text and back: always with a decimal point and without groups, whatever the system's language. Saved games
// are signed over such texts.

namespace engine
{
// The shortest of 15 digits that reads back equal, else 17. Exponents look like E+15 and E-05.
std::string NumberText(double number);
void AppendNumber(std::string& text, double number);
// A single-precision number by its own digits: 0.1, where NumberText shows that it is 0.10000000149011612.
std::string ShortNumberText(float number);

// The whole text as a number: digits with a sign, a decimal point and an exponent, and blanks around them. None for any
// other, and for one too large.
std::optional<double> ParseNumber(std::string_view text);
// Also with commas between groups of digits, as people write: "1,234.5".
std::optional<double> ParseGroupedNumber(std::string_view text);

// Digits with a sign and blanks around them. None for any other, and for one that T cannot hold.
template <class T = int>
std::optional<T> ParseWhole(std::string_view text)
{
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    T number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional<T>(number) : std::nullopt;
}
}
