/*
 * Reads and writes JSON, with nlohmann/json kept behind JsonSource and JsonWriter. ReadJsonText
 * parses a text into a tree and hands its root to a reader, which goes down by Member and index
 * and takes values out, converted where the kinds allow it. A JsonSource owns no JSON: it points
 * into the tree and to its parent, and both must outlive it. The chain of parents tells where an
 * error is. JsonWriter appends to one text, and its flags decide on commas and line breaks.
 */
#include "engine/data/JsonRecord.h"

#include "engine/data/Bytes.h"
#include "engine/data/Comparison.h"
#include "engine/data/NumberText.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <climits>
#include <cmath>

namespace engine
{
// Members keep the order of the text.
using Json = nlohmann::ordered_json;

namespace
{
// Whoever follows a text into any depth runs out of stack.
constexpr int DEEPEST = 200;

// The pointer must come from a Json, as nothing can check it here.
const Json& In(const void* json) { return *static_cast<const Json*>(json); }
}

JsonSource::JsonSource(const void* json, const JsonSource* parent, std::string key)
    : m_Json(json), m_Parent(parent), m_Key(std::move(key)), m_Depth(parent ? parent->m_Depth + 1 : 0)
{
    if (m_Depth > DEEPEST)
        throw JsonError("the text is nested too deeply");
}

eJson JsonSource::Kind() const
{
    const Json& json = In(m_Json);
    return json.is_boolean()  ? eJson::BOOL
           : json.is_number() ? eJson::NUMBER
           : json.is_string() ? eJson::TEXT
           : json.is_array()  ? eJson::LIST
           : json.is_object() ? eJson::TABLE
                              : eJson::NONE;
}

// Built from the root down: the key "items", then index 2 in that list, then the key "name" give
// "items[2].name". The root has no place.
std::string JsonSource::Place() const
{
    if (!m_Parent)
        return "";
    const std::string before = m_Parent->Place();
    return before + (m_Parent->Kind() == eJson::LIST ? "[" + m_Key + "]" : (before.empty() ? "" : ".") + m_Key);
}

// Throws in any case, and callers go on as if it can't return: Number uses its optional right
// after. Bytes that are no UTF-8 are replaced, or dump would throw an error of its own and hide
// this one. A long value is cut to 57 characters and three dots.
void JsonSource::Fail(std::string_view what) const
{
    std::string shown = In(m_Json).dump(-1, ' ', false, Json::error_handler_t::replace);
    if (shown.size() > 60)
        shown = shown.substr(0, 57) + "...";
    const std::string place = Place();
    throw JsonError((place.empty() ? "" : place + ": ") + shown + " " + std::string(what));
}

bool JsonSource::Bool() const
{
    if (Kind() == eJson::BOOL)
        return In(m_Json).get<bool>();
    if (Kind() == eJson::NUMBER)
        return Number() != 0;
    // Other kinds leave the text empty, so that null, lists and tables fail below like a wrong
    // word.
    const std::string text = Kind() == eJson::TEXT ? Text() : "";
    if (!EqualsIgnoringCase(text, "true") && !EqualsIgnoringCase(text, "false"))
        Fail("is neither true nor false");
    return EqualsIgnoringCase(text, "true");
}

double JsonSource::Number() const
{
    if (Kind() == eJson::NUMBER)
        return In(m_Json).get<double>();
    if (Kind() == eJson::BOOL)
        return In(m_Json).get<bool>();
    const auto number = Kind() == eJson::TEXT ? ParseNumber(Text()) : std::nullopt;
    if (!number)
        Fail("is no number");
    return *number;
}

std::int64_t JsonSource::Whole(std::int64_t lowest, std::int64_t highest) const
{
    const Json& json = In(m_Json);
    std::int64_t whole = 0;
    // Whole numbers skip the way through double, which is exact only up to 2^53: 9007199254740993
    // would come back as 9007199254740992. An unsigned one above INT64_MAX goes the other way and
    // is refused there as too large.
    if (json.is_number_integer() && (!json.is_number_unsigned() || json.get<std::uint64_t>() <= INT64_MAX))
        whole = json.get<std::int64_t>();
    else
    {
        // In the usual rounding mode a half goes to the even neighbour: 2.5 becomes 2 and 3.5
        // becomes 4.
        const double number = std::nearbyint(Number());
        // Written as a negation so that NaN fails too. Converting a double that does not fit would
        // be undefined.
        if (!(std::abs(number) < 0x1p63))
            Fail("is too large");
        whole = std::int64_t(number);
    }
    if (whole < lowest || whole > highest)
        Fail("is not between " + std::to_string(lowest) + " and " + std::to_string(highest));
    return whole;
}

std::string JsonSource::Text() const
{
    switch (Kind())
    {
    case eJson::TEXT:
        return In(m_Json).get<std::string>();
    case eJson::BOOL:
        return Bool() ? "True" : "False";
    case eJson::NUMBER:
        // A whole number is written out directly, since a double would lose digits of large ones.
        return In(m_Json).is_number_integer() ? In(m_Json).dump() : NumberText(Number());
    default:
        Fail("is no text");
    }
}

std::size_t JsonSource::Size() const
{
    // Null passes and has size 0, so it reads like an empty list or table.
    if (Kind() != eJson::LIST && Kind() != eJson::TABLE && Kind() != eJson::NONE)
        Fail("has no members");
    return In(m_Json).size();
}

// The index must be below Size(), as neither branch checks it. The members of an ordered table lie
// in a row, which is why they can be reached by number.
JsonSource JsonSource::operator[](std::size_t index) const
{
    const Json& json = In(m_Json);
    if (json.is_array())
        return JsonSource(&json[index], this, std::to_string(index));
    const auto& found = json.get_ref<const Json::object_t&>().begin()[std::ptrdiff_t(index)];
    return JsonSource(&found.second, this, found.first);
}

std::optional<JsonSource> JsonSource::Member(std::string_view name) const
{
    if (Kind() != eJson::TABLE)
        Fail("is no table");
    const auto& members = In(m_Json).get_ref<const Json::object_t&>();
    // The exact name goes first: with "Name" and "name" both there, each can still be reached.
    // Failing that, the first in the text that differs only in case is taken.
    auto found = std::find_if(members.begin(), members.end(), [&](const auto& member) { return member.first == name; });
    if (found == members.end())
        found = std::find_if(members.begin(), members.end(), [&](const auto& member) { return EqualsIgnoringCase(member.first, name); });
    return found == members.end() ? std::nullopt : std::optional(JsonSource(&found->second, this, found->first));
}

// JSON has no way to write infinity or NaN.
void JsonWriter::Number(double number) { Plain(std::isfinite(number) ? NumberText(number) : "null"); }
void JsonWriter::Number(float number) { Plain(std::isfinite(number) ? ShortNumberText(number) : "null"); }

void JsonWriter::Text(std::string_view text)
{
    Plain("");
    Quote(text);
}

void JsonWriter::Key(std::string_view name)
{
    Plain("");
    Quote(name);
    m_Text += m_Indent ? ": " : ":";
    // Tells the next Plain that its value belongs to this key and needs neither comma nor new
    // line.
    m_HasKey = true;
}

// Begins a value, or a member with its key.
void JsonWriter::Plain(std::string_view text)
{
    // The exchange must stand first, so that the flag is cleared at any depth. In {"a":1,"b":2}
    // the key a follows the bracket without a comma, 1 follows its key, and b gets the comma.
    if (!std::exchange(m_HasKey, false) && m_Depth > 0)
    {
        if (!m_IsFirst)
            m_Text += ',';
        NewLine();
    }
    m_IsFirst = false;
    m_Text += text;
}

void JsonWriter::Begin(char bracket)
{
    // The bracket is still a value of the outer level, so the depth grows after it. m_IsFirst is
    // set last because Plain clears it.
    Plain({&bracket, 1});
    ++m_Depth;
    m_IsFirst = true;
}

void JsonWriter::End(char bracket)
{
    // The depth shrinks first, so that the bracket lines up with the line that opened it. If
    // nothing came in between, it follows directly, as in "{}". Clearing m_IsFirst gives the next
    // value its comma.
    --m_Depth;
    if (!std::exchange(m_IsFirst, false))
        NewLine();
    m_Text += bracket;
}

void JsonWriter::NewLine()
{
    // Without an indent all stays on one line.
    if (m_Indent)
        m_Text.append(1, '\n').append(std::size_t(m_Depth * m_Indent), ' ');
}

// The library escapes quotes and control characters, and puts a replacement character for bytes
// that are no UTF-8.
void JsonWriter::Quote(std::string_view text) { m_Text += Json(text).dump(-1, ' ', false, Json::error_handler_t::replace); }

void ReadJson(const JsonSource& source, std::string& value) { value = source.Kind() == eJson::NONE ? "" : source.Text(); }

void ReadJson(const JsonSource& source, std::vector<std::uint8_t>& value)
{
    // Null therefore gives an empty list, and so it is left when the text is refused.
    value.clear();
    if (source.Kind() == eJson::NONE)
        return;
    const auto bytes = source.Kind() == eJson::TEXT ? FromBase64(source.Text()) : std::nullopt;
    if (!bytes)
        source.Fail("is no Base64");
    value.assign(bytes->begin(), bytes->end());
}

void ReadJson(const JsonSource& source, Value& value) { ReadScalar(source, value); }

std::int64_t ReadJsonMember(const JsonSource& source, const EnumTable& table)
{
    if (source.Kind() == eJson::TEXT)
    {
        const std::string text = source.Text();
        // An exact name wins over one that differs in case.
        for (const bool isIgnoringCase : {false, true})
            if (const auto value = table.Find(text, isIgnoringCase))
                return *value;
        // Digits in quotes, such as "3", pass on to Whole, which reads them as a number. A number
        // is held against the range of an int, not against the table.
        if (!ParseWhole(text))
            source.Fail("is not among the possible names");
    }
    return source.Whole(INT_MIN, INT_MAX);
}

void WriteJson(JsonWriter& writer, const std::string& value) { writer.Text(value); }
void WriteJson(JsonWriter& writer, const std::vector<std::uint8_t>& value)
{
    writer.Text(ToBase64({reinterpret_cast<const char*>(value.data()), value.size()}));
}

// The first type that answers decides. Float and double are asked separately because each has its
// own way to be written.
void WriteValue(JsonWriter& writer, const Value& value)
{
    if (const auto truth = value.Get<bool>())
        writer.Bool(*truth);
    else if (const auto whole = value.Get<int>())
        writer.Whole(*whole);
    else if (const auto large = value.Get<std::int64_t>())
        writer.Whole(*large);
    else if (const auto single = value.Get<float>())
        writer.Number(*single);
    else if (const auto number = value.Get<double>())
        writer.Number(*number);
    else if (const auto text = value.Get<std::string>())
        writer.Text(*text);
    else if (value.IsEmpty())
        writer.Null();
    else
        throw JsonError("a value is no number, text or truth value");
}

void ReadJsonText(std::string_view text, void (*read)(const JsonSource&, void*), void* value)
{
    Json json;
    try
    {
        // Runs while the text is parsed, so one that is nested too deeply stops there instead of
        // first becoming a whole tree.
        const auto check = [](int depth, Json::parse_event_t, Json&)
        { return depth <= DEEPEST ? true : throw JsonError("the text is nested too deeply"); };
        json = Json::parse(text, check);
    }
    catch (const Json::parse_error& error)
    {
        const std::string_view before = text.substr(0, std::min(text.size(), error.byte));
        throw JsonError("line " + std::to_string(1 + std::count(before.begin(), before.end(), '\n')) + ": " + error.what());
    }
    // Such as a number that is too large for any.
    catch (const Json::exception& error)
    {
        throw JsonError(error.what());
    }
    // The tree goes when this returns, so `read` must copy what it wants to keep. It stands
    // outside the try, and its own errors pass unchanged.
    read(JsonSource(&json, nullptr, ""), value);
}
}
