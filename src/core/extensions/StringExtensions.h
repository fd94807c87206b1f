#pragma once

#include "engine/base/Fields.h"
#include "engine/data/Comparison.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <ranges>
#include <vector>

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

// The parts between these marks, empty ones too: "a,,b" has three.
inline std::vector<std::string> Split(std::string_view text, char mark)
{
    std::vector<std::string> parts;
    for (const auto part : std::views::split(text, mark))
        parts.emplace_back(part.begin(), part.end());
    return parts;
}
// The texts with a mark between them.
template <class Texts>
std::string Join(const Texts& texts, std::string_view mark)
{
    std::string joined;
    for (const auto& text : texts)
        joined.append(text).append(mark);
    return joined.substr(0, joined.size() - std::min(mark.size(), joined.size()));
}
template <class Texts>
std::string JoinOr(const Texts& texts, std::string_view mark, const char* whenEmpty)
{
    const std::string joined = Join(texts, mark);
    return joined.empty() ? whenEmpty : joined;
}

// With something else wherever the part stood.
std::string ReplaceAll(std::string text, std::string_view part, std::string_view with);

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
