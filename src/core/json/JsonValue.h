#pragma once

#include "engine/base/Enum.h"

#include <concepts>
#include <initializer_list>
#include <limits>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

namespace game
{
class JsonValue;
using ArrayList = std::vector<JsonValue>;

// An object of a JSON text: values by name, in the order in which they were added. Configurations are read with
// `table.GetValue("MaxPerSession", 1)`.
class Hashtable
{
public:
    struct sMember;

    Hashtable();
    Hashtable(std::initializer_list<sMember> members);
    Hashtable(const Hashtable&);
    Hashtable(Hashtable&&) noexcept;
    Hashtable& operator=(const Hashtable&);
    Hashtable& operator=(Hashtable&&) noexcept;
    ~Hashtable();

    std::size_t size() const;
    bool empty() const { return size() == 0; }
    // `for (const auto& [key, value] : table)`
    std::vector<sMember>::const_iterator begin() const;
    std::vector<sMember>::const_iterator end() const;

    bool ContainsKey(std::string_view key) const { return Find(key); }
    // None when there is no such member.
    const JsonValue* Find(std::string_view key) const;
    JsonValue* Find(std::string_view key) { return const_cast<JsonValue*>(std::as_const(*this).Find(key)); }
    // Adds a null for a new key.
    JsonValue& operator[](std::string_view key);
    bool Remove(std::string_view key);

    // The member as a truth value, number, text or enumeration, converted where that makes sense: "12" is a number too.
    // `otherwise` when there is none or it is empty. Throws std::invalid_argument when it cannot be converted; a text must
    // be one already. An enumeration is stored as the name of its member or as its place among them.
    template <class T>
    T GetValue(std::string_view key, T otherwise = {}) const;
    std::string GetValue(std::string_view key, const char* otherwise) const;
    // None for a missing or null member. Throws std::invalid_argument for one of another kind.
    const Hashtable* GetTable(std::string_view key) const;
    const ArrayList* GetList(std::string_view key) const;

    // For data that may be anything: none also for a null and what cannot be converted. Numbers and truth values become texts here.
    template <class T>
    std::optional<T> TryGetValue(std::string_view key) const;
    // Only a text, list or table that is one already; none for any other.
    template <class T>
    const T* FindAs(std::string_view key) const;
    std::string GetText(std::string_view key, std::string otherwise = {}) const;
    // The texts of a list, without empty ones and whatever else stands there. None when the member is no list.
    std::vector<std::string> GetTexts(std::string_view key) const;

    // The order of members does not count.
    bool operator==(const Hashtable& other) const;

private:
    [[noreturn]] static void ThrowUnfit(std::string_view key, const char* what);
    std::size_t Place(std::string_view key) const;
    void Index(std::size_t member);
    void IndexAll();

    std::vector<sMember> m_Members;
    // For large tables: places of members + 1, found by the hash of their key. 0 is free.
    std::vector<std::uint32_t> m_Index;
};

// A value of a JSON text: null, a truth value, a number, a text, a list or a table.
class JsonValue
{
public:
    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    JsonValue(std::string text) : m_Value(std::move(text)) {}
    JsonValue(std::string_view text) : m_Value(std::string(text)) {}
    JsonValue(const char* text) : m_Value(std::string(text)) {}
    JsonValue(char character) : m_Value(std::string(1, character)) {}
    JsonValue(Hashtable table) : m_Value(std::move(table)) {}
    JsonValue(ArrayList list) : m_Value(std::move(list)) {}
    JsonValue(std::same_as<bool> auto value) : m_Value(value) {}
    // Every number is a double, an enumeration its number.
    template <class T>
        requires((std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>)
    JsonValue(T number) : m_Value(double(number))
    {
    }
    // Lists and sets become lists, maps from texts become tables.
    template <std::ranges::input_range Range>
        requires(!std::is_convertible_v<Range, std::string_view>)
    JsonValue(const Range& range)
    {
        if constexpr (requires { Hashtable()[std::ranges::begin(range)->first]; })
            for (auto& table = Become<Hashtable>(); const auto& [key, value] : range)
                table[key] = value;
        else
            for (auto& list = Become<ArrayList>(); const auto& element : range)
                list.emplace_back(element);
    }

    bool IsNull() const { return std::holds_alternative<std::monostate>(m_Value); }
    // As bool, double, std::string, ArrayList or Hashtable; none when it is of another kind.
    template <class T>
    const T* As() const
    {
        return std::get_if<T>(&m_Value);
    }
    template <class T>
    T* As()
    {
        return std::get_if<T>(&m_Value);
    }

    // Lets go of what it was and becomes an empty one of this kind.
    template <class T>
    T& Become()
    {
        return m_Value.emplace<T>();
    }

    // Converted to a truth value, number, text or enumeration. Throws std::invalid_argument when that makes no sense.
    template <class T>
    T To() const
    {
        if constexpr (std::is_enum_v<T>)
            return T(ToMember(engine::EnumOf<T>()));
        else if constexpr (std::is_same_v<T, bool>)
            return ToBool();
        else if constexpr (std::is_integral_v<T>)
            return T(ToWhole(double(std::numeric_limits<T>::min()), double(std::numeric_limits<T>::max())));
        else if constexpr (std::is_floating_point_v<T>)
            return T(ToNumber());
        else
            return ToText();
    }

    bool operator==(const JsonValue&) const = default;

private:
    bool ToBool() const;
    double ToNumber() const;
    double ToWhole(double lowest, double highest) const;
    std::string ToText() const;
    std::int64_t ToMember(const engine::EnumTable& members) const;

    std::variant<std::monostate, bool, double, std::string, ArrayList, Hashtable> m_Value;
};

struct Hashtable::sMember
{
    std::string Key;
    JsonValue Value;
};

inline std::size_t Hashtable::size() const { return m_Members.size(); }
inline std::vector<Hashtable::sMember>::const_iterator Hashtable::begin() const { return m_Members.begin(); }
inline std::vector<Hashtable::sMember>::const_iterator Hashtable::end() const { return m_Members.end(); }

template <class T>
std::optional<T> Hashtable::TryGetValue(std::string_view key) const
{
    const JsonValue* const value = Find(key);
    try
    {
        return value && !value->IsNull() ? std::optional<T>(value->To<T>()) : std::nullopt;
    }
    catch (const std::invalid_argument&)
    {
        return {};
    }
}

template <class T>
const T* Hashtable::FindAs(std::string_view key) const
{
    const JsonValue* const value = Find(key);
    return value ? value->As<T>() : nullptr;
}

template <class T>
T Hashtable::GetValue(std::string_view key, T otherwise) const
{
    const JsonValue* const value = Find(key);
    const std::string* const text = value ? value->As<std::string>() : nullptr;
    if (!value || (text && text->empty() && !std::is_same_v<T, std::string>))
        return otherwise;
    // A name that no member has is no error either.
    if (std::is_enum_v<T> && text)
        return TryGetValue<T>(key).value_or(otherwise);
    if constexpr (std::is_same_v<T, std::string>)
    {
        if (!text && !value->IsNull())
            ThrowUnfit(key, "is not a text");
        return text ? *text : otherwise;
    }
    else
        try
        {
            return value->To<T>();
        }
        catch (const std::invalid_argument& error)
        {
            ThrowUnfit(key, error.what());
        }
}

// The elements as texts, numbers or truth values, which they must be already; a null becomes an empty one.
template <class T>
std::vector<T> ToList(const ArrayList& list)
{
    using Stored = std::conditional_t<std::is_arithmetic_v<T> && !std::is_same_v<T, bool>, double, T>;
    std::vector<T> typed;
    typed.reserve(list.size());
    for (const JsonValue& element : list)
    {
        const Stored* const value = element.As<Stored>();
        if (!value && !element.IsNull())
            throw std::invalid_argument("the list has an element of another kind");
        typed.push_back(value ? T(*value) : T());
    }
    return typed;
}

// The elements as text with commas between them.
std::string ToCSV(const ArrayList& list);
}
