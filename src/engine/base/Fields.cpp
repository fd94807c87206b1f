/*
 * Does the work behind the field lists that needs no template: it splits the listed names, stores
 * where a member lies or which function it is, and suggests the nearest known name for a wrong
 * one.
 */
#include "engine/base/Fields.h"

#include <algorithm>

namespace engine
{
namespace
{
// How many letters have to be changed, added or left out.
std::size_t Difference(std::string_view a, std::string_view b)
{
    // One row of the table is enough: "cat" against "cart" ends with 1.
    std::vector<std::size_t> row(b.size() + 1);
    for (std::size_t j = 0; j <= b.size(); ++j)
        row[j] = j;
    // corner keeps the value diagonally above, which row[j] loses when it is overwritten.
    for (std::size_t i = 1; i <= a.size(); ++i)
        for (std::size_t j = 1, corner = std::exchange(row[0], i); j <= b.size(); ++j)
            corner = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, corner + (a[i - 1] != b[j - 1])}));
    return row.back();
}
}

std::string UnknownName(std::string_view what, std::string_view name, std::span<const std::string_view> known)
{
    std::string text = "there is no " + std::string(what) + " \"" + std::string(name) + "\"";
    const auto nearest = std::ranges::min_element(known, {}, [&](std::string_view one) { return Difference(name, one); });
    return nearest == known.end() ? text : text + "; did you mean \"" + std::string(*nearest) + "\"?";
}

std::string_view TakeName(std::string_view& names)
{
    const auto comma = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, comma);
    // The last name has no comma after it; the limit then leaves names empty.
    names.remove_prefix(std::min(comma + 1, names.size()));
    // "&Slot::OnTapped" becomes "OnTapped". Without a space or colon npos + 1 is 0, and the whole
    // name stays.
    return name.substr(name.find_last_of(" :") + 1);
}

void FieldList::AddField(std::string_view name, const void* field, const sFieldType& type)
{
    m_Members.push_back({.m_Name = name, .m_Offset = static_cast<const char*>(field) - m_Start, .m_Type = &type});
}

void FieldList::AddFunction(std::string_view name, const void* function,
                            bool (*call)(Object*, const sClassMember::FunctionBits&, const sArgument&))
{
    sClassMember member{.m_Name = name, .m_Call = call};
    std::memcpy(&member.m_Function, function, sizeof member.m_Function);
    m_Members.push_back(member);
}
}
