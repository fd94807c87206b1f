#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Value.h"

#include <concepts>
#include <cstdint>
#include <stdexcept>

// Plain records as JSON texts. A record lists its fields with ENGINE_RECORD, and their names are those in the text:
//
//     const auto pack = FromJson<Pack>(text);
//     WriteFile(file, ToJson(pack));
//
// What the text leaves out stays as the record has it, and what the record doesn't know is skipped. Fields can be numbers,
// truth values, texts, enumerations, records, lists, maps from texts, lists of pairs (maps that keep their order), bytes (as
// Base64), std::optional (null) and Value for a number, text or truth value of any kind. A class that is none of these joins
// in with a ReadJson and a WriteJson beside it.

namespace engine
{
// Names the place, such as `Packs[2].Price`.
class JsonError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

enum class eJson
{
    NONE,
    BOOL,
    NUMBER,
    TEXT,
    LIST,
    TABLE,
};

// One value of a JSON text that is being read.
class JsonSource
{
public:
    JsonSource(const void* json, const JsonSource* parent, std::string key);

    eJson Kind() const;
    [[noreturn]] void Fail(std::string_view what) const;

    // Converted as far as that makes sense: "5" is a number too. Else it fails.
    bool Bool() const;
    double Number() const;
    std::int64_t Whole(std::int64_t lowest, std::int64_t highest) const;
    std::string Text() const;

    // Of a list or a table, in the order of the text.
    std::size_t Size() const;
    JsonSource operator[](std::size_t index) const;
    const std::string& Key() const { return m_Key; }
    // By its name, also in other letter case when there is none of exactly this.
    std::optional<JsonSource> Member(std::string_view name) const;

private:
    std::string Place() const;

    const void* m_Json;
    const JsonSource* m_Parent;
    std::string m_Key;
    int m_Depth;
};

// Writes a JSON text from front to back.
class JsonWriter
{
public:
    // Without an indent everything stands on one line.
    explicit JsonWriter(int indent = 4) : m_Indent(indent) {}

    void Null() { Plain("null"); }
    void Bool(bool value) { Plain(value ? "true" : "false"); }
    void Whole(std::int64_t number) { Plain(std::to_string(number)); }
    // Null for what is no number.
    void Number(double number);
    void Number(float number);
    void Text(std::string_view text);

    void BeginList() { Begin('['); }
    void EndList() { End(']'); }
    void BeginTable() { Begin('{'); }
    void EndTable() { End('}'); }
    // Before each value of a table.
    void Key(std::string_view name);

    const std::string& Result() const { return m_Text; }

private:
    void Plain(std::string_view text);
    void Begin(char bracket);
    void End(char bracket);
    void NewLine();
    void Quote(std::string_view text);

    std::string m_Text;
    int m_Indent;
    int m_Depth = 0;
    bool m_IsFirst = true;
    bool m_HasKey = false;
};

void ReadJson(const JsonSource& source, std::string& value);
void ReadJson(const JsonSource& source, std::vector<std::uint8_t>& value);
void ReadJson(const JsonSource& source, Value& value);
void WriteJson(JsonWriter& writer, const std::string& value);
void WriteJson(JsonWriter& writer, const std::vector<std::uint8_t>& value);
void WriteValue(JsonWriter& writer, const Value& value);
// Not for what could only become a Value.
template <std::same_as<Value> T>
void WriteJson(JsonWriter& writer, const T& value)
{
    WriteValue(writer, value);
}

// For types that hold nothing, a truth value, a number or a text.
template <class T>
void ReadScalar(const JsonSource& source, T& value)
{
    switch (source.Kind())
    {
    case eJson::NONE:
        value = T();
        break;
    case eJson::BOOL:
        value = source.Bool();
        break;
    case eJson::NUMBER:
        value = source.Number();
        break;
    case eJson::TEXT:
        value = source.Text();
        break;
    default:
        source.Fail("is no number, text or truth value");
    }
}

template <class T>
concept JsonMap = requires(T map) {
    typename T::key_type;
    typename T::mapped_type;
    map[std::string()];
};

template <class T>
    requires std::is_arithmetic_v<T>
void ReadJson(const JsonSource& source, T& value)
{
    if (source.Kind() == eJson::NONE)
        return;
    if constexpr (std::is_same_v<T, bool>)
        value = source.Bool();
    else if constexpr (std::is_integral_v<T>)
        value = T(source.Whole(std::int64_t(std::numeric_limits<T>::min()),
                               sizeof(T) < 8 ? std::int64_t(std::numeric_limits<T>::max()) : std::numeric_limits<std::int64_t>::max()));
    else
        value = T(source.Number());
}

std::int64_t ReadJsonMember(const JsonSource& source, const EnumTable& table);
template <class T>
    requires std::is_enum_v<T>
void ReadJson(const JsonSource& source, T& value)
{
    if (source.Kind() != eJson::NONE)
        value = T(ReadJsonMember(source, EnumOf<T>()));
}

template <class T>
void ReadJson(const JsonSource& source, std::optional<T>& value)
{
    value.reset();
    if (source.Kind() != eJson::NONE)
        ReadJson(source, value.emplace());
}
template <class T>
void ReadJson(const JsonSource& source, std::vector<T>& value)
{
    value.clear();
    if (source.Kind() == eJson::NONE)
        return;
    if (source.Kind() != eJson::LIST)
        source.Fail("is no list");
    for (std::size_t i = 0; i < source.Size(); ++i)
    {
        T element{};
        ReadJson(source[i], element);
        value.push_back(std::move(element));
    }
}
template <class T>
void ReadJson(const JsonSource& source, std::vector<std::pair<std::string, T>>& value)
{
    value.clear();
    for (std::size_t i = 0; i < source.Size(); ++i)
    {
        const JsonSource member = source[i];
        ReadJson(member, value.emplace_back(member.Key(), T()).second);
    }
}
template <JsonMap T>
void ReadJson(const JsonSource& source, T& value)
{
    value.clear();
    for (std::size_t i = 0; i < source.Size(); ++i)
    {
        const JsonSource member = source[i];
        ReadJson(member, value[member.Key()]);
    }
}
template <Record T>
void ReadJson(const JsonSource& source, T& value)
{
    if (source.Kind() == eJson::NONE)
        return;
    const auto read = [&](std::string_view name, auto& field)
    {
        if (const auto member = source.Member(name))
            ReadJson(*member, field);
    };
    value.VisitFields([&](std::string_view names, auto&... fields) { (read(TakeName(names), fields), ...); });
}

template <class T>
    requires std::is_arithmetic_v<T>
void WriteJson(JsonWriter& writer, T value)
{
    if constexpr (std::is_same_v<T, bool>)
        writer.Bool(value);
    else if constexpr (std::is_integral_v<T>)
        writer.Whole(std::int64_t(value));
    else
        writer.Number(value);
}
template <class T>
    requires std::is_enum_v<T>
void WriteJson(JsonWriter& writer, T value)
{
    writer.Whole(std::int64_t(value));
}
template <class T>
void WriteJson(JsonWriter& writer, const std::optional<T>& value)
{
    value ? WriteJson(writer, *value) : writer.Null();
}
template <class T>
void WriteJson(JsonWriter& writer, const std::vector<T>& value)
{
    writer.BeginList();
    for (const T& element : value)
        WriteJson(writer, element);
    writer.EndList();
}
template <class Range>
void WriteJsonTable(JsonWriter& writer, const Range& members)
{
    writer.BeginTable();
    for (const auto& [key, member] : members)
    {
        writer.Key(key);
        WriteJson(writer, member);
    }
    writer.EndTable();
}
template <class T>
void WriteJson(JsonWriter& writer, const std::vector<std::pair<std::string, T>>& value)
{
    WriteJsonTable(writer, value);
}
template <JsonMap T>
void WriteJson(JsonWriter& writer, const T& value)
{
    WriteJsonTable(writer, value);
}
template <Record T>
void WriteJson(JsonWriter& writer, const T& value)
{
    writer.BeginTable();
    const auto write = [&](std::string_view name, const auto& field)
    {
        writer.Key(name);
        WriteJson(writer, field);
    };
    // It hands out the fields for reading as well as for changing; here they are only read.
    const_cast<T&>(value).VisitFields([&](std::string_view names, auto&... fields) { (write(TakeName(names), fields), ...); });
    writer.EndTable();
}

void ReadJsonText(std::string_view text, void (*read)(const JsonSource&, void*), void* value);

// Throws a JsonError that names the line, or the place of the value that doesn't fit.
template <class T>
T FromJson(std::string_view text)
{
    T value{};
    ReadJsonText(text, [](const JsonSource& source, void* to) { ReadJson(source, *static_cast<T*>(to)); }, &value);
    return value;
}

// An indent of 0 keeps it on one line.
template <class T>
std::string ToJson(const T& value, int indent = 4)
{
    JsonWriter writer(indent);
    WriteJson(writer, value);
    return writer.Result();
}
}
