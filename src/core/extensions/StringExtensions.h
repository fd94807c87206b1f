#pragma once

#include "engine/base/Fields.h"
#include "engine/data/Comparison.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <initializer_list>
#include <optional>

namespace game
{
using engine::eComparison;

// The first letter large, and every one after a delimiter; all others small: "jean-luc picard" gives "Jean-Luc picard" with
// a hyphen.
std::string ToTitleCaseInvariant(std::string_view text, char delimiter = ' ');

inline bool StartsWithAnyOf(std::string_view text, std::initializer_list<std::string_view> parts, eComparison mode = {})
{
    return std::ranges::any_of(parts, [&](std::string_view part) { return engine::StartsWith(text, part, mode); });
}
inline bool EndsWithAnyOf(std::string_view text, std::initializer_list<std::string_view> parts, eComparison mode = {})
{
    return std::ranges::any_of(parts, [&](std::string_view part) { return engine::EndsWith(text, part, mode); });
}
inline bool ContainsAnyOf(std::string_view text, std::initializer_list<std::string_view> parts, eComparison mode = {})
{
    return std::ranges::any_of(parts, [&](std::string_view part) { return engine::Contains(text, part, mode); });
}

// The member of an enumeration that has this name or number. Several with commas between them are combined, as flags are.
template <class T>
std::optional<T> TryParse(std::string_view text, bool ignoreCase = false)
{
    std::int64_t value = 0;
    while (true)
    {
        const std::string_view word = engine::Trim(text.substr(0, text.find(',')));
        if (const auto member = engine::MemberNamed<T>(word, ignoreCase))
            value |= std::int64_t(*member);
        else if (const auto number = engine::ParseWhole<std::int64_t>(word))
            value |= *number;
        else
            return {};
        if (text.find(',') == text.npos)
            return T(value);
        text.remove_prefix(text.find(',') + 1);
    }
}
}
