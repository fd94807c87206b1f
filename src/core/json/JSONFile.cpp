/*
 * Holds a JSON document as a table of named values, read from the packaged resources or from disk,
 * and gives typed access to it. Initialize picks the source by the path and passes the text to
 * ParseFromString, which decodes character references before it parses and then replaces m_Values.
 * The getters, the comparison and the writers all work on that table. Numbers are held as double,
 * so the int and float getters go through the double one. SetNestedValue stands apart: it changes
 * the table that it is handed.
 */
#include "core/json/JSONFile.h"

#include "core/json/PemboJson.h"
#include "core/json/UniqueProjectIdentifier.h"
#include "core/log/Depembo.h"
#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/resources/TextAsset.h"

#include <charconv>
#include <ranges>

namespace game
{
namespace
{
constexpr std::string_view DEPEMBO_TAG = "JSONFile";

// Takes a reference such as "&#233;" or "&#xE9;" off the beginning.
std::optional<char32_t> TakeReference(std::string_view& source)
{
    const bool isHexadecimal = source.starts_with("&#x");
    const char* const last = source.data() + source.size();
    std::uint32_t character = 0;
    if (!source.starts_with("&#"))
        return {};
    // The digits start at 2 in "&#233;" and at 3 in "&#xE9;", where isHexadecimal counts as one.
    const auto [end, error] = std::from_chars(source.data() + 2 + isHexadecimal, last, character, isHexadecimal ? 16 : 10);
    // The source is shortened only after this check, so a broken reference leaves it untouched for
    // the caller.
    if (error != std::errc() || character > 0x10FFFF || end == last || *end != ';')
        return {};
    source.remove_prefix(std::size_t(end + 1 - source.data()));
    return character;
}

// They become the characters that they mean, also where these then act as JSON. Emoji may come as two references.
std::string DecodeHtmlChars(std::string_view source)
{
    std::string text;
    for (auto begin = source.find("&#"); begin != source.npos; begin = source.find("&#"))
    {
        text += source.substr(0, begin);
        source.remove_prefix(begin);
        if (const std::optional<char32_t> character = TakeReference(source))
        {
            std::string_view behind = source;
            // Looks ahead on a copy: "&#xD83D;&#xDE00;" is one emoji in two halves. If the two
            // don't join, the second reference stays in the source for the next round.
            const char32_t joined = JoinHalves(*character, TakeReference(behind).value_or(0));
            AppendCharacter(text, joined ? joined : *character);
            if (joined)
                source = behind;
        }
        else
        {
            // Kept as plain text. Without stepping over these two characters the loop would find
            // the same place for ever.
            text += "&#";
            source.remove_prefix(2);
        }
    }
    return text.append(source);
}

// What a part of a path names: a member, or an element of a list such as "Ads[0]".
JsonValue* FindTarget(Hashtable& table, std::string_view part)
{
    // The whole name comes first, so a member that is really called "Ads[0]" wins over an element
    // of "Ads".
    if (JsonValue* const member = table.Find(part))
        return member;
    const std::size_t bracket = part.rfind('[');
    if (bracket == part.npos || !part.ends_with(']'))
        return nullptr;
    JsonValue* const member = table.Find(part.substr(0, bracket));
    ArrayList* const list = member ? member->As<ArrayList>() : nullptr;
    std::size_t index = 0;
    const char* const last = &part.back();
    const auto [end, error] = std::from_chars(part.data() + bracket + 1, last, index);
    // Reading must end exactly at the bracket: "Ads[1x]" and "Ads[]" name nothing, nor does an
    // index past the end.
    return list && error == std::errc() && end == last && index < list->size() ? &(*list)[index] : nullptr;
}

// The target keeps its kind and the value is converted to it, so a number stays a number. A null
// matches no branch and stays null.
void Replace(JsonValue& target, const JsonValue& value)
{
    try
    {
        if (const std::string* const text = value.As<std::string>(); text && target.As<ArrayList>())
        {
            ArrayList& list = target.Become<ArrayList>();
            // "a,b" adds two texts. Blanks beside a comma are kept.
            for (const auto part : std::views::split(*text, ','))
                list.emplace_back(std::string_view(part.begin(), part.end()));
        }
        else if (target.As<bool>())
            target = value.To<bool>();
        else if (target.As<double>())
            target = value.To<double>();
        else if (target.As<std::string>())
            target = value.To<std::string>();
        else if (target.As<Hashtable>())
            Depembo::LogWarning(DEPEMBO_TAG, "A table cannot be replaced, only a list, a text, a number or a truth value.");
    }
    catch (const std::invalid_argument& error)
    {
        // The conversion throws before the assignment, so the target still has its old value.
        Depembo::LogWarning(DEPEMBO_TAG, "Unable to convert " + PemboJson::jsonEncode(value) + ": " + error.what());
    }
}

// Declared ahead, because the comparisons of tables and of values call each other.
bool AreEqual(const JsonValue& a, const JsonValue& b);

bool AreEqual(const Hashtable& a, const Hashtable& b)
{
    const auto isIn = [](const Hashtable& other)
    {
        return [&other](const Hashtable::sMember& member)
        {
            const JsonValue* const found = other.Find(member.Key);
            return member.Key == JSONFile::HASH_KEY || (found && AreEqual(member.Value, *found));
        };
    };
    // The values were compared from the side of `a`, so from the side of `b` only the keys are
    // asked for. HASH_KEY is skipped on both sides and in nested tables too, so a document with a
    // hash equals the same one without.
    const auto isKnown = [&a](const Hashtable::sMember& member) { return member.Key == JSONFile::HASH_KEY || a.ContainsKey(member.Key); };
    return std::ranges::all_of(a, isIn(b)) && std::ranges::all_of(b, isKnown);
}

bool AreEqual(const JsonValue& a, const JsonValue& b)
{
    if (a.As<Hashtable>() && b.As<Hashtable>())
        return AreEqual(*a.As<Hashtable>(), *b.As<Hashtable>());
    // Lists must agree in length and order.
    if (a.As<ArrayList>() && b.As<ArrayList>())
        return std::ranges::equal(*a.As<ArrayList>(), *b.As<ArrayList>(),
                                  [](const JsonValue& x, const JsonValue& y) { return AreEqual(x, y); });
    return a == b;
}

// The member as exactly this kind.
template <class T>
T GetExactly(const Hashtable& values, std::string_view key, const char* kind, T defaultValue)
{
    // Only a missing key gives the default. A value of another kind throws and isn't converted:
    // the text "5" is no number.
    const JsonValue* const value = values.Find(key);
    if (value && !value->As<T>())
        throw std::invalid_argument("\"" + std::string(key) + "\" is not " + kind);
    return value ? *value->As<T>() : defaultValue;
}
}

std::optional<std::string> JSONFile::DefaultPathWithKey(const std::string& key, bool appendPlatform)
{
    const std::string path = std::string(RESOURCES_FILE_PATH) + key, project = UniqueProjectIdentifier::GlobalIdentifier();
    // For the key "ads" and the project "x" this ends in "ads_GooglePlay_x", without a project in
    // "ads_GooglePlay". If there is no such file, the plain path is tried.
    const std::string ofStore = path + "_GooglePlay" + (project.empty() ? "" : "_" + project);
    if (appendPlatform && CheckResourcesFileExists(ofStore))
        return ofStore;
    return CheckResourcesFileExists(path) ? std::optional(path) : std::nullopt;
}

bool JSONFile::CheckResourcesFileExists(const std::string& path) { return bool(Load<TextAsset>(path)); }

void JSONFile::Initialize(const std::string& filePath)
{
    if (filePath.empty())
        return;
    const std::string name = std::filesystem::path(filePath).stem();
    // "ads_GooglePlay_x" gives "ads", so a variant has the same key as the plain file. Without an
    // underscore the whole name is taken.
    m_FileKey = name.substr(0, name.find('_'));

    if (filePath.starts_with(RESOURCES_FILE_PATH))
    {
        if (const auto asset = Load<TextAsset>(filePath))
            ParseFromString(asset->Text());
        else
            Depembo::Log(DEPEMBO_TAG, "There is no packaged JSON document " + filePath);
        return;
    }
    if (FileExists(filePath))
        ParseFromString(ReadText(filePath));
    else
        LogInfo("There is no JSON file " + filePath);
}

void JSONFile::ParseFromString(std::string_view json)
{
    // An empty text leaves the values as they were.
    if (!json.empty())
        m_Values = PemboJson::hashtableFromJson(DecodeHtmlChars(json));
}

void JSONFile::WriteFile(const std::filesystem::path& path) const
{
    // Qualified, because the member function of the same name would be found first.
    if (!path.empty())
        engine::WriteFile(path, PemboJson::jsonEncode(m_Values, true));
}

std::string JSONFile::ToJson(bool sortKeysAlphabetically) const { return PemboJson::toJson(m_Values, sortKeysAlphabetically); }

std::string JSONFile::GetStringValue(std::string_view key, std::string defaultValue) const
{
    const JsonValue* const value = m_Values.Find(key);
    // A null counts as an empty text and not as missing, so the default isn't used for it.
    return value && value->IsNull() ? "" : GetExactly(m_Values, key, "a text", std::move(defaultValue));
}

int JSONFile::GetIntValue(std::string_view key, int defaultValue) const
{
    constexpr double LOWEST = std::numeric_limits<int>::min(), HIGHEST = std::numeric_limits<int>::max();
    // Clamped before the cast, which is undefined for a double beyond the range of int: 3e9 gives
    // 2147483647. A fraction is cut off, 2.9 to 2.
    return int(std::clamp(GetDoubleValue(key, defaultValue), LOWEST, HIGHEST));
}

float JSONFile::GetFloatValue(std::string_view key, float defaultValue) const { return float(GetDoubleValue(key, defaultValue)); }

double JSONFile::GetDoubleValue(std::string_view key, double defaultValue) const
{
    return GetExactly(m_Values, key, "a number", defaultValue);
}

bool JSONFile::GetBoolValue(std::string_view key, bool defaultValue) const
{
    return GetExactly(m_Values, key, "true or false", defaultValue);
}

JsonValue JSONFile::GetObjectValue(std::string_view key, JsonValue defaultValue) const
{
    const JsonValue* const value = m_Values.Find(key);
    // A value of whatever kind is given as a copy, null included.
    return value ? *value : defaultValue;
}

std::vector<std::string> JSONFile::GetAllKeys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, value] : m_Values)
        keys.push_back(key);
    return keys;
}

bool JSONFile::IsEqualByValue(const JSONFile& other) const { return AreEqual(m_Values, other.m_Values); }

void JSONFile::SetNestedValue(std::string_view keyPath, Hashtable& dictionary, const JsonValue& value)
{
    // "Ads[0].Name" takes "Ads[0]" first and goes on with "Name" inside it. Each dot separates, so
    // a name that contains one can't be reached.
    const std::size_t dot = keyPath.find('.');
    JsonValue* const target = FindTarget(dictionary, keyPath.substr(0, dot));
    // A path that leads nowhere changes nothing; no member is made for it.
    if (!target)
        return;
    if (dot == keyPath.npos)
        return Replace(*target, value);

    const std::string_view rest = keyPath.substr(dot + 1);
    // A list without an index stands for each table in it: "Ads.Name" sets the name wherever an
    // element has one, and elements that are no tables are passed over.
    if (Hashtable* const table = target->As<Hashtable>())
        SetNestedValue(rest, *table, value);
    else if (ArrayList* const list = target->As<ArrayList>())
        for (JsonValue& element : *list)
            if (Hashtable* const inner = element.As<Hashtable>())
                SetNestedValue(rest, *inner, value);
}
}
