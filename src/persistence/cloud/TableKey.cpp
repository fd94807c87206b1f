/*
 * Decides which saved value an entry stands for, by exact name or by pattern, and whether a new
 * value is a change. It also turns entries into text for the log and writes their values as JSON.
 * Lookups go through the entries in order, so the first that fits wins.
 */
#include "persistence/cloud/TableKey.h"

#include <algorithm>
#include <cmath>

namespace game
{
bool TableKey::KeyValue::IsDifferent(const JsonValue& value) const { return ForceSend || Undeclared || Value != value; }

std::string TableKey::KeyValue::ToText() const
{
    const bool isSecret = IsEncrypted || Is(eType::STRING);
    const std::string value = isSecret ? "(secret)" : Value.IsNull() ? "" : Value.To<std::string>();
    return '"' + KeyName + "\" \"" + Type + "\" \"" + value + "\" IsEncrypted: " + (IsEncrypted ? "True" : "False");
}

const TableKey::KeyValue* TableKey::GetKeyValue(std::string_view keyName) const
{
    // The pointer leads into SaveKeys, so adding or removing entries may leave it dangling.
    const auto found = std::ranges::find(SaveKeys, keyName, &KeyValue::KeyName);
    return found == SaveKeys.end() ? nullptr : &*found;
}

const TableKey::KeyValue* TableKey::GetWildcardKeyValue(std::string_view keyName) const
{
    const auto fits = [&](const KeyValue& entry) { return entry.IsWildcard && IsKeyWildcardValid(entry.KeyName, keyName); };
    const auto found = std::ranges::find_if(SaveKeys, fits);
    return found == SaveKeys.end() ? nullptr : &*found;
}

bool TableKey::IsKeyWildcardValid(std::string_view wildcard, std::string_view keyName)
{
    // "Level*" leaves "Level", which fits "Level12". A lone "*" leaves nothing and so fits every
    // name, while a pattern without a star at either end fits none.
    std::string core(wildcard);
    std::erase(core, WILDCARD_CHARACTER);
    return (wildcard.ends_with(WILDCARD_CHARACTER) && keyName.starts_with(core)) ||
           (wildcard.starts_with(WILDCARD_CHARACTER) && keyName.ends_with(core));
}

std::string TableKey::ToText() const
{
    std::string text = "\"Table\":\"" + TableName + '"';
    if (!SaveKeys.empty())
        text += " \"Keys\"";
    for (const KeyValue& entry : SaveKeys)
        text += ", " + entry.ToText();
    return text;
}

void ReadJson(const JsonSource& source, JsonValue& value) { ReadScalar(source, value); }

void WriteScalar(JsonWriter& writer, const JsonValue& value)
{
    // A number without a fraction is written whole, 3.0 as 3; 2.5, or anything from 1e15 on, goes
    // out as a floating number. What is neither text, bool nor number becomes null.
    if (const auto* const text = value.As<std::string>())
        writer.Text(*text);
    else if (const auto* const isTrue = value.As<bool>())
        writer.Bool(*isTrue);
    else if (const auto* const number = value.As<double>())
        *number == std::floor(*number) && std::abs(*number) < 1e15 ? writer.Whole(std::int64_t(*number)) : writer.Number(*number);
    else
        writer.Null();
}

void ReadValue(const Source& source, JsonValue&) { source.Fail("is not set in files: the game fills it"); }
}
