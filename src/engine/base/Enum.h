#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

// Members of enumerations by name, out of the compiler's own text.

namespace engine
{
// Members are looked for from -1 to 63, and among the single bits above that. An enumeration that has others says so after
// its end: `template <> inline constexpr sEnumRange ENUM_RANGE<eCountry>{0, 999};`.
struct sEnumRange
{
    int m_First, m_Last;
};
template <class T>
inline constexpr sEnumRange ENUM_RANGE{std::is_signed_v<std::underlying_type_t<T>> ? -1 : 0, 63};

struct sEnumMember
{
    std::int64_t m_Value;
    std::string_view m_Name;
};

class EnumTable
{
public:
    explicit EnumTable(std::initializer_list<std::pair<std::string_view, std::vector<std::int64_t>>> texts);

    // Empty for a value without a name.
    std::string_view Name(std::int64_t value) const;
    std::optional<std::int64_t> Find(std::string_view name, bool isIgnoringCase) const;
    // Smallest value first.
    const std::vector<sEnumMember>& Members() const { return m_Members; }
    std::vector<std::string_view> Names() const;

private:
    std::vector<sEnumMember> m_Members;
};

template <class T, T... Values>
constexpr std::string_view EnumText()
{
    return __PRETTY_FUNCTION__;
}

template <class T>
const EnumTable& EnumOf()
{
    static constexpr sEnumRange RANGE = ENUM_RANGE<T>;
    static const EnumTable s_Table =
        []<int... Steps, int... Bits>(std::integer_sequence<int, Steps...>, std::integer_sequence<int, Bits...>)
    {
        if constexpr (sizeof(T) >= 4)
            return EnumTable{{EnumText<T, T(RANGE.m_First + Steps)...>(), {RANGE.m_First + Steps...}},
                             {EnumText<T, T(1 << (6 + Bits))...>(), {1 << (6 + Bits)...}}};
        else
            return EnumTable{{EnumText<T, T(RANGE.m_First + Steps)...>(), {RANGE.m_First + Steps...}}};
    }(std::make_integer_sequence<int, RANGE.m_Last - RANGE.m_First + 1>(), std::make_integer_sequence<int, 25>());
    return s_Table;
}

// "GREEN" for eSignal::GREEN. Empty for a value without a name.
template <class T>
std::string_view NameOf(T value)
{
    return EnumOf<T>().Name(std::int64_t(value));
}

template <class T>
std::optional<T> MemberNamed(std::string_view name, bool isIgnoringCase = false)
{
    const auto value = EnumOf<T>().Find(name, isIgnoringCase);
    return value ? std::optional(T(*value)) : std::nullopt;
}

// Smallest value first.
template <class T>
std::vector<T> AllMembers()
{
    std::vector<T> all;
    for (const sEnumMember& member : EnumOf<T>().Members())
        all.push_back(T(member.m_Value));
    return all;
}
}
