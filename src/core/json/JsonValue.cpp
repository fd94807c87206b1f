/*
 * Keeps the members of a JSON object in the order they were added and converts single values to
 * the kind a caller asks for. Lookups go through Place(), which scans small tables and probes a
 * hash index in larger ones; adding and removing members keeps that index in step with the list.
 * The conversions go by the kind a value holds and end in ThrowUnlike() when it doesn't fit; the
 * templates in the header catch that exception to return none or to name the key.
 */
#include "core/json/JsonValue.h"

#include "engine/data/Comparison.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <cmath>

namespace game
{
namespace
{
// Below it, looking at every key is faster than an index.
constexpr std::size_t INDEXED_SIZE = 16;

[[noreturn]] void ThrowUnlike(const JsonValue& value, const char* kind)
{
    const std::string* const text = value.As<std::string>();
    throw std::invalid_argument((text ? "\"" + *text + "\"" : std::string("the value")) + " is not " + kind);
}
}

// Defaulted here and not in the class, because sMember is incomplete there: it holds a JsonValue,
// which can itself hold a Hashtable.
Hashtable::Hashtable() = default;
Hashtable::Hashtable(const Hashtable&) = default;
Hashtable::Hashtable(Hashtable&&) noexcept = default;
Hashtable& Hashtable::operator=(const Hashtable&) = default;
Hashtable& Hashtable::operator=(Hashtable&&) noexcept = default;
Hashtable::~Hashtable() = default;

// Of a key given twice the later value wins, at the place of the first.
Hashtable::Hashtable(std::initializer_list<sMember> members)
{
    for (const sMember& member : members)
        (*this)[member.Key] = member.Value;
}

void Hashtable::ThrowUnfit(std::string_view key, const char* what)
{
    throw std::invalid_argument("the member " + std::string(key) + ": " + what);
}

// The place of a member, or how many there are.
std::size_t Hashtable::Place(std::string_view key) const
{
    if (m_Index.empty())
        return std::ranges::find(m_Members, key, &sMember::Key) - m_Members.begin();
    // The size is a power of two, so the mask wraps the probing around. A free slot ends the
    // search, and there is one, since operator[] keeps at least half of them free.
    const std::size_t mask = m_Index.size() - 1;
    for (std::size_t at = std::hash<std::string_view>()(key) & mask; m_Index[at]; at = (at + 1) & mask)
        if (m_Members[m_Index[at] - 1].Key == key)
            return m_Index[at] - 1;
    return m_Members.size();
}

void Hashtable::Index(std::size_t member)
{
    const std::size_t mask = m_Index.size() - 1;
    std::size_t at = std::hash<std::string_view>()(m_Members[member].Key) & mask;
    while (m_Index[at])
        at = (at + 1) & mask;
    m_Index[at] = std::uint32_t(member + 1);
}

// Starts over from the member list. 17 members get bit_ceil(68) = 128 slots, which last until the
// 65th: 130 exceeds 128, and operator[] has 512 made.
void Hashtable::IndexAll()
{
    m_Index.clear();
    if (m_Members.size() <= INDEXED_SIZE)
        return;
    m_Index.resize(std::bit_ceil(m_Members.size() * 4));
    for (std::size_t i = 0; i < m_Members.size(); ++i)
        Index(i);
}

const JsonValue* Hashtable::Find(std::string_view key) const
{
    const std::size_t place = Place(key);
    return place < m_Members.size() ? &m_Members[place].Value : nullptr;
}

// Adding may move the members in memory, so references and pointers to other values of this table
// must not be kept across it. The index holds places, not addresses, and stays right.
JsonValue& Hashtable::operator[](std::string_view key)
{
    if (JsonValue* const found = Find(key))
        return *found;
    m_Members.push_back({std::string(key), {}});
    if (m_Members.size() * 2 > m_Index.size())
        IndexAll();
    else
        Index(m_Members.size() - 1);
    return m_Members.back().Value;
}

bool Hashtable::Remove(std::string_view key)
{
    const std::size_t place = Place(key);
    if (place == m_Members.size())
        return false;
    m_Members.erase(m_Members.begin() + place);
    // Every later member has moved up by one, so the stored places are stale.
    IndexAll();
    return true;
}

// Without this overload a literal would make T a const char*, which no value converts to.
std::string Hashtable::GetValue(std::string_view key, const char* otherwise) const { return GetValue(key, std::string(otherwise)); }

const Hashtable* Hashtable::GetTable(std::string_view key) const
{
    const JsonValue* const value = Find(key);
    if (value && !value->IsNull() && !value->As<Hashtable>())
        ThrowUnfit(key, "is not a table");
    return value ? value->As<Hashtable>() : nullptr;
}

const ArrayList* Hashtable::GetList(std::string_view key) const
{
    const JsonValue* const value = Find(key);
    if (value && !value->IsNull() && !value->As<ArrayList>())
        ThrowUnfit(key, "is not a list");
    return value ? value->As<ArrayList>() : nullptr;
}

std::string Hashtable::GetText(std::string_view key, std::string otherwise) const
{
    const auto* const text = FindAs<std::string>(key);
    return text ? *text : otherwise;
}

std::vector<std::string> Hashtable::GetTexts(std::string_view key) const
{
    std::vector<std::string> texts;
    if (const auto* const list = FindAs<ArrayList>(key))
        for (const JsonValue& element : *list)
            if (const std::string* const text = element.As<std::string>(); text && !text->empty())
                texts.push_back(*text);
    return texts;
}

// Keys are unique, so with equal sizes it is enough to look in one direction.
bool Hashtable::operator==(const Hashtable& other) const
{
    const auto isInOther = [&](const sMember& member)
    {
        const JsonValue* const value = other.Find(member.Key);
        return value && *value == member.Value;
    };
    return size() == other.size() && std::ranges::all_of(m_Members, isInOther);
}

// A null, an empty text or "1" throws, though the number 1 is true.
bool JsonValue::ToBool() const
{
    if (const bool* const value = As<bool>())
        return *value;
    if (const double* const number = As<double>())
        return *number != 0;
    if (const std::string* const text = As<std::string>())
    {
        if (EqualsIgnoringCase(Trim(*text), "true"))
            return true;
        if (EqualsIgnoringCase(Trim(*text), "false"))
            return false;
    }
    ThrowUnlike(*this, "true or false");
}

double JsonValue::ToNumber() const
{
    if (const bool* const value = As<bool>())
        return *value;
    if (const double* const number = As<double>())
        return *number;
    if (const std::string* const text = As<std::string>())
        if (const std::optional<double> number = ParseGroupedNumber(*text))
            return *number;
    ThrowUnlike(*this, "a number");
}

// The number 2.5 becomes 2 and 3.5 becomes 4, but the text "2.5" throws. The range check is
// written as a negation so that NaN, which fails every comparison, is refused too.
double JsonValue::ToWhole(double lowest, double highest) const
{
    const std::string* const text = As<std::string>();
    if (text && Trim(*text).find_first_not_of("+-0123456789") != std::string::npos)
        ThrowUnlike(*this, "a whole number");
    // A half goes to the even neighbour.
    const double number = std::nearbyint(ToNumber());
    // The highest of the longest integers is no double, but one below the next.
    if (!(number >= lowest && number < highest + 1))
        ThrowUnlike(*this, "a whole number in its range");
    return number;
}

std::string JsonValue::ToText() const
{
    if (const std::string* const text = As<std::string>())
        return *text;
    if (const bool* const value = As<bool>())
        return *value ? "True" : "False";
    if (const double* const number = As<double>())
        return NumberText(*number);
    if (IsNull())
        return {};
    ThrowUnlike(*this, "a text");
}

// A number is a place, a text a name or else the value itself, which isn't checked against the
// members. With members of the values 10 and 20, the number 1 gives 20 and the text "1" gives 1.
std::int64_t JsonValue::ToMember(const EnumTable& members) const
{
    if (const std::string* const text = As<std::string>())
    {
        const std::optional<std::int64_t> named = members.Find(*text, false);
        return named ? *named : To<int>();
    }
    const int place = To<int>();
    if (place < 0 || place >= int(members.Members().size()))
        ThrowUnlike(*this, "a member of the enumeration");
    return members.Members()[std::size_t(place)].m_Value;
}

std::string ToCSV(const ArrayList& list)
{
    std::string text;
    // The address tells the first element from later ones equal to it. A null leaves an empty
    // field, so "a", null, true gives "a,,True"; commas inside a text are not quoted, and a nested
    // list or table throws.
    for (const JsonValue& element : list)
        text += (&element == &list.front() ? "" : ",") + element.To<std::string>();
    return text;
}
}
