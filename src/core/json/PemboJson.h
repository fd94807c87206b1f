#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// Turns JSON text into values and back. Every configuration, layout and saved file passes through here.
struct PemboJson
{
    // Null when the text holds no value at its start, or is broken; see JsonReader for what it forgives.
    static JsonValue jsonDecode(std::string_view json);
    // An empty table when the text is none.
    static Hashtable hashtableFromJson(std::string_view json);
    static std::optional<ArrayList> arrayListFromJson(std::string_view json);
    // Whether the text begins with a value that is whole.
    static bool isValidJson(std::string_view json);

    // Numbers that JSON cannot hold are written as 0, with a warning.
    static std::string jsonEncode(const JsonValue& json, bool humanReadable = false, bool sortKeysAlphabetically = false);
    static std::string toJson(const JsonValue& json, bool sortKeysAlphabetically = false);
    // Breaks the lines of compact JSON text and indents them.
    static std::string jsonFormat(std::string_view json);

    // About the latest decoding.
    static bool lastDecodeSuccessful() { return getLastErrorIndex() == -1; }
    // Where it failed, or -1.
    static int getLastErrorIndex();
    // The text around that place.
    static std::string getLastErrorSnippet();
};
}
