#pragma once

#include "core/json/JsonValue.h"
#include "engine/Engine.h"
#include "engine/data/JsonRecord.h"

namespace game
{
// A table of saved values, as the accounts service keeps one for each user. It is what cloud saving declares, queues, sends
// and gets back. The names and the order of its fields are those of the service.
struct TableKey
{
    static constexpr char WILDCARD_CHARACTER = '*';

    // One saved value, or a pattern that stands for all whose names fit.
    struct KeyValue
    {
        enum class eType
        {
            INT,
            FLOAT,
            STRING,
        };

        std::string KeyName;
        // The name of an eType. Answers may say "UNKNOWN".
        std::string Type = "INT";
        // Declared and queued values are texts, also those of numbers.
        JsonValue Value;
        bool IsEncrypted = false;
        // It counts as changed, whatever it was.
        bool ForceSend = false;
        // A change before the first restore wins over what the cloud has.
        bool CancelRead = true;
        // Nothing was saved under this name yet; so any value is a change.
        bool Undeclared = true;
        bool IsWildcard = false;

        bool Is(eType type) const { return Type == NameOf(type); }
        // Whether a value would be a change.
        bool IsDifferent(const JsonValue& value) const;
        // For the log: without the value when that is secret. So is every text, since ids may stand in it.
        std::string ToText() const;

        ENGINE_RECORD(KeyName, Type, Value, IsEncrypted, ForceSend, CancelRead, Undeclared, IsWildcard)
    };

    std::string TableName;
    std::vector<KeyValue> SaveKeys;

    // The first of exactly this name; none without.
    const KeyValue* GetKeyValue(std::string_view keyName) const;
    KeyValue* GetKeyValue(std::string_view keyName) { return const_cast<KeyValue*>(std::as_const(*this).GetKeyValue(keyName)); }
    bool ContainsKey(std::string_view keyName) const { return GetKeyValue(keyName); }
    // The first pattern that the name fits.
    const KeyValue* GetWildcardKeyValue(std::string_view keyName) const;

    static bool IsWildcard(std::string_view keyName) { return keyName.find(WILDCARD_CHARACTER) != keyName.npos; }
    // "Level*" fits what begins so, "*Level" what ends so, and "*Level*" either of them.
    static bool IsKeyWildcardValid(std::string_view wildcard, std::string_view keyName);

    std::string ToText() const;

    ENGINE_RECORD(TableName, SaveKeys)
};

void ReadJson(const JsonSource& source, JsonValue& value);
void WriteScalar(JsonWriter& writer, const JsonValue& value);
// Not for what could only become a JsonValue.
template <std::same_as<JsonValue> T>
void WriteJson(JsonWriter& writer, const T& value)
{
    WriteScalar(writer, value);
}
// Resource files declare names, never values.
void ReadValue(const Source& source, JsonValue& value);
}
