#pragma once

#include <string_view>

namespace engine
{
// How two texts are compared, numbered as stored data has it. "Culture" is the order in which people sort, the same on every
// machine: a, A, b. The others go by code points.
enum class eComparison
{
    CURRENT_CULTURE,
    CURRENT_CULTURE_IGNORE_CASE,
    INVARIANT_CULTURE,
    INVARIANT_CULTURE_IGNORE_CASE,
    ORDINAL,
    ORDINAL_IGNORE_CASE,
};

// Below 0 when the first comes first, 0 when they count as equal.
int Compare(std::string_view a, std::string_view b, eComparison mode = eComparison::CURRENT_CULTURE);
inline bool EqualsIgnoringCase(std::string_view a, std::string_view b) { return Compare(a, b, eComparison::ORDINAL_IGNORE_CASE) == 0; }

// Everything contains the empty text.
bool Contains(std::string_view text, std::string_view part, eComparison mode = eComparison::ORDINAL);
bool StartsWith(std::string_view text, std::string_view part, eComparison mode = eComparison::ORDINAL);
bool EndsWith(std::string_view text, std::string_view part, eComparison mode = eComparison::ORDINAL);
}
