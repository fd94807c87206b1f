#pragma once

#include "core/json/JsonValue.h"

#include <filesystem>

namespace game
{
// Saved values in a file of their own. They change in memory, and Save() puts them on the disk.
class ISaveFile
{
public:
    virtual ~ISaveFile() = default;

    const std::filesystem::path& FilePath() const { return m_FilePath; }
    // Leaves the values alone when there is no file. Throws when there is one and it can't be used.
    virtual void Load() = 0;
    // As a whole or not at all. Throws engine::FileError when that fails; the values stay in memory.
    virtual void Save() = 0;

    bool ContainsKey(std::string_view key) const { return m_Data.ContainsKey(key); }
    // The default for a key that is absent or can't be read as this kind.
    template <class T>
    T Load(std::string_view key, const T& defaultValue) const
    {
        return m_Data.TryGetValue<T>(key).value_or(defaultValue);
    }
    void Save(std::string_view key, JsonValue value)
    {
        const JsonValue* const before = m_Data.Find(key);
        m_IsChanged |= !before || *before != value;
        m_Data[key] = std::move(value);
    }
    void Remove(std::string_view key) { m_IsChanged |= m_Data.Remove(key); }

    const Hashtable& Data() const { return m_Data; }
    // Whether there are values that the disk doesn't have yet.
    bool IsChanged() const { return m_IsChanged; }

protected:
    explicit ISaveFile(std::filesystem::path filePath) : m_FilePath(std::move(filePath)) {}

    std::filesystem::path m_FilePath;
    Hashtable m_Data;
    bool m_IsChanged = false;
};
}
