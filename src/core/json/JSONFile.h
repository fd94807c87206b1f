#pragma once

#include "core/json/JsonValue.h"

#include <filesystem>

namespace game
{
// A JSON document: a module's configuration, a layout, a list of devices. A copy is a document of its own.
class JSONFile
{
public:
    // The member that carries the document's hash, which does not count when documents are compared.
    static constexpr std::string_view HASH_KEY = ":hash";
    // Where packaged documents lie.
    static constexpr std::string_view RESOURCES_FILE_PATH = "Configs/";
    static constexpr std::string_view PACK_DEFINITION_FILE_KEY = "PackDefinition";

    // The packaged document of a configuration: the one for this store and project, else the common one. None without.
    static std::optional<std::string> DefaultPathWithKey(const std::string& key, bool appendPlatform = true);
    static bool CheckResourcesFileExists(const std::string& path);

    // Reads a packaged document, or a file on disk. Without one the values stay as they were.
    void Initialize(const std::string& filePath);
    // References such as &#233; are decoded first. What is not an object leaves no values; an empty text changes nothing.
    void ParseFromString(std::string_view json);
    // Replaces the file once the new one is whole. Throws engine::FileError when that fails.
    void WriteFile(const std::filesystem::path& path) const;
    std::string ToJson(bool sortKeysAlphabetically = false) const;

    Hashtable& Values() { return m_Values; }
    const Hashtable& Values() const { return m_Values; }
    // The name of the configuration: that of its file up to the first underscore.
    const std::string& FileKey() const { return m_FileKey; }
    void SetFileKey(std::string key) { m_FileKey = std::move(key); }

    // `defaultValue` only when there is no such member. One of another kind throws std::invalid_argument; a null text is
    // empty. To have values converted, ask Values().
    std::string GetStringValue(std::string_view key, std::string defaultValue = {}) const;
    // Cut off towards zero.
    int GetIntValue(std::string_view key, int defaultValue = 0) const;
    float GetFloatValue(std::string_view key, float defaultValue = 0) const;
    double GetDoubleValue(std::string_view key, double defaultValue = 0) const;
    bool GetBoolValue(std::string_view key, bool defaultValue = false) const;
    JsonValue GetObjectValue(std::string_view key, JsonValue defaultValue = {}) const;
    std::vector<std::string> GetAllKeys() const;
    bool ContainsKey(std::string_view key) const { return m_Values.ContainsKey(key); }
    std::string GetHash() const { return GetStringValue(HASH_KEY); }

    // Whether both say the same, apart from their hashes.
    bool IsEqualByValue(const JSONFile& other) const;

    // Changes what stands at a path such as "Locations.Ads[0].Priority", keeping its kind. A list on the way means each of its
    // elements. What is not there is not added.
    static void SetNestedValue(std::string_view keyPath, Hashtable& dictionary, const JsonValue& value);

private:
    Hashtable m_Values;
    std::string m_FileKey;
};
}
