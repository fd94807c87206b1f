/*
 * Builds a table of enum values and names from texts in which the compiler spelled out the
 * candidates, then searches it in both directions. The names are views into those texts, which
 * must outlive the table.
 */
#include "engine/base/Enum.h"

#include <algorithm>

namespace engine
{
namespace
{
// Folds only the letters A to Z.
bool IsEqualButForCase(std::string_view a, std::string_view b)
{
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}
}

// Each text ends in a list such as "Values = <eSignal::RED, eSignal::GREEN, (eSignal)2>]".
EnumTable::EnumTable(std::initializer_list<std::pair<std::string_view, std::vector<std::int64_t>>> texts)
{
    for (auto [text, values] : texts)
    {
        text.remove_prefix(text.rfind('<') + 1);
        for (const std::int64_t value : values)
        {
            const auto end = text.find_first_of(",>");
            const std::string_view name = text.substr(0, end);
            // Skips the comma and the space; behind the last name the limit keeps it within the
            // text.
            text.remove_prefix(std::min(end + 2, text.size()));
            // "(anonymous namespace)::eSignal::RED" is one too.
            const auto bracket = name.rfind(')');
            // "(eSignal)2" is a value without a name: a digit follows its bracket, not a colon. A
            // value that already has a name keeps the first one.
            if ((bracket == name.npos || name[bracket + 1] == ':') && Name(value).empty())
                m_Members.push_back({value, name.substr(name.rfind(':') + 1)});
        }
    }
    // Names are therefore listed by value, not in the order of the texts.
    std::ranges::sort(m_Members, {}, &sEnumMember::m_Value);
}

std::string_view EnumTable::Name(std::int64_t value) const
{
    // An unknown value gives an empty name, which the constructor uses to spot new ones.
    const auto found = std::ranges::find(m_Members, value, &sEnumMember::m_Value);
    return found == m_Members.end() ? "" : found->m_Name;
}

std::optional<std::int64_t> EnumTable::Find(std::string_view name, bool isIgnoringCase) const
{
    const auto isIt = [&](const sEnumMember& member)
    { return isIgnoringCase ? IsEqualButForCase(member.m_Name, name) : member.m_Name == name; };
    const auto found = std::ranges::find_if(m_Members, isIt);
    return found == m_Members.end() ? std::nullopt : std::optional(found->m_Value);
}

std::vector<std::string_view> EnumTable::Names() const
{
    std::vector<std::string_view> names;
    for (const sEnumMember& member : m_Members)
        names.push_back(member.m_Name);
    return names;
}
}
