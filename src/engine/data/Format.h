#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Fields.h"

#include <concepts>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

namespace engine
{
class FormatError : public std::invalid_argument
{
public:
    using std::invalid_argument::invalid_argument;
};

// A value that goes into a text. It refers to the texts that it is made of.
class FormatArgument
{
public:
    FormatArgument() = default;
    FormatArgument(std::same_as<bool> auto value) : m_Value(std::string_view(value ? "True" : "False")) {}
    FormatArgument(std::integral auto value)
        requires(!std::same_as<decltype(value), bool> && !std::same_as<decltype(value), char>)
        : m_Value(std::int64_t(value))
    {
    }
    FormatArgument(float value) : m_Value(value) {}
    FormatArgument(double value) : m_Value(value) {}
    FormatArgument(std::string_view value) : m_Value(value) {}
    FormatArgument(const std::string& value) : m_Value(std::string_view(value)) {}
    FormatArgument(const char* value) : m_Value(std::string_view(value)) {}
    FormatArgument(UtcTime value) : m_Value(value) {}
    // Such as ToLocal makes it.
    FormatArgument(const std::tm& value) : m_Value(value) {}
    // By the name of its member.
    template <class T>
        requires std::is_enum_v<T>
    FormatArgument(T value)
    {
        if (const std::string_view name = NameOf(value); !name.empty())
            m_Value = name;
        else
            m_Value = std::int64_t(value);
    }

    // Throws a FormatError for a format that does not suit the value.
    std::string Text(std::string_view format) const;

private:
    std::variant<std::string_view, std::int64_t, float, double, UtcTime, std::tm> m_Value;
};

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments);

// Format("{0} of {1:00}", 3, 7) is "3 of 07". A format after the colon is
// - D3: a whole number of at least three digits
// - F2, N2: two decimals; N with commas between groups of digits
// - 0.00, #,##0.0#: as many digits as there are zeros, and at most as many decimals as there are places
// - R: all digits, as without any
// - C: an amount of money as the system's language writes it
// - yyyy-MM-dd and its like for dates, see Dates.h
// Braces are doubled to stand for themselves. Throws a FormatError that quotes the pattern when something is wrong with it,
// such as a number without an argument.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments)
{
    const FormatArgument list[]{FormatArgument(arguments)..., FormatArgument()};
    return FormatWith(pattern, {list, sizeof...(arguments)});
}

// With so many decimals, a half rounded up: 2.675 becomes 2.68.
std::string FixedText(double number, int decimals);
}
