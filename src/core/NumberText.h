#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game
{
// The shortest of 15 digits that reads back equal, else 17; always with a decimal point, whatever the system's language.
std::string NumberText(double number);
void AppendNumber(std::string& text, double number);

// The whole text as a number: digits with a sign, a decimal point and an exponent, and blanks around them. None for any
// other, and for one too large.
std::optional<double> ParseNumber(std::string_view text);

// Without the blanks and line breaks around it.
std::string_view Trim(std::string_view text);
}
